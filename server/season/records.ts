/*
 * Adds injuries, trainer changes and overseas races for the horses, and alters a few existing runs
 * and trials. The writer's stored rows steer the work: injuries already present are skipped, and
 * the rare figures are set by updates, so races and trials must be written first. A handful of
 * shown horses get fixed cases, then each horse draws its own history from a fork of the random
 * stream. With since given, the same code adds only what is newer.
 */
import { inSql } from '#protocol/placing';
import { RACING_TABLES } from '#protocol/schema/index';
import { addDays } from './clock';
import type { Horse } from './horses';
import { recordIdOf } from './ids';
import type { Random } from './random';
import { CLIP } from './trials';
import type { FileWriter, Messages } from './writer';
import { OWNERS, TRAINERS } from './words/people';
import { COUNTRIES, COUNTRIES_SHORT, INJURIES } from './words/races';
import { ABROAD, GOINGS_ABROAD, RACES_ABROAD, RIDERS, RIVALS } from './words/abroad';

/** Injuries, changes of stable and races abroad. The first horses shown get what every screen must show. */
export function writeRecords(
  random: Random,
  writer: FileWriter,
  messages: Messages,
  horses: readonly Horse[],
  shown: readonly Horse[],
  today: string,
  /** What happened before this day is told already. */
  since = '',
): void {
  /** Whoever runs tonight has passed, but for what befell it since yesterday. */
  const passedOn = (own: Random, date: string) => {
    // Injuries of the last 19 days cannot take the usual two to three weeks to heal. One from 12
    // days ago is passed yesterday, while one from yesterday or today stays open with null.
    if (date > addDays(today, -20)) return date < yesterday ? `${yesterday} 00:00:00` : null;
    // The date is at least 20 days old here, so even 19 days of healing end no later than
    // yesterday, and no exam lies in the future.
    return `${addDays(date, own.int(14, 19))} 00:00:00`;
  };
  const injure = (own: Random, horse: Horse, date: string, index: number) => {
    // The index separates the injuries of one horse: 0 for the drawn one, 10 to 13 for the fixed
    // ones. The same horse and index on a later call give the same id, which the set then catches.
    if (date < since || injuries.has(recordIdOf(horse.id, index))) return;
    writer.insert(RACING_TABLES.HorseInjury, {
      ID: recordIdOf(horse.id, index),
      HorseID: horse.id,
      InjuryDate: `${date} 00:00:00`,
      MsgID: messages.id(own.pick(INJURIES)),
      PassExamDate: passedOn(own, date),
    });
  };
  // The added 1 to length - 1 can never come full circle, so the old trainer differs from the new
  // one. With 10 trainers, index 8 and a draw of 5, 13 % 10 + 1 gives 4, against 9 for the new
  // one.
  const move = (own: Random, horse: Horse, date: string) =>
    writer.insert(RACING_TABLES.TrainerChange, {
      HorseID: horse.id,
      ChangeDate: `${date} 00:00:00`,
      FromTrainerID: ((horse.trainer + own.int(1, TRAINERS.length - 1)) % TRAINERS.length) + 1,
      ToTrainerID: horse.trainer + 1,
    });
  // The closures above read this set and yesterday, so both must be assigned before the first call
  // of injure.
  const injuries = new Set(writer.all('SELECT ID FROM HorseInjury').map((row) => row['ID']));
  const yesterday = addDays(today, -1);
  // Closes injuries left open by an earlier call, by the same rule as passedOn: those dated
  // yesterday or today stay open.
  writer.run('UPDATE HorseInjury SET PassExamDate = ?1 WHERE PassExamDate IS NULL AND InjuryDate < ?1', [
    `${yesterday} 00:00:00`,
  ]);

  const [rich] = shown;
  // One horse for each case: passed yesterday, open since today, open since yesterday, and two
  // healed long ago. Without since, shown must hold at least five horses, because injure reads the
  // id of each.
  [12, 0, 1, 999, 1000].forEach((days, i) => injure(random, shown[i], addDays(today, -days), 10));
  injure(random, rich, addDays(today, -230), 11);
  // A fork leaves the shared stream where it was, so this injury does not shift later draws from
  // random.
  injure(random.fork('old injury'), rich, addDays(today, -1000), 12);
  if (!since) {
    move(random, rich, addDays(today, -31));
    writeRareFigures(writer, rich);
    // The fourth latest placed run, clear of the second and third latest, which writeRareFigures
    // changes. A horse with fewer such runs gives no row and no injury.
    const [run] = writer.all(
      `SELECT DATE(RaceDateTime) AS Day FROM RaceHorse JOIN Race ON Race.ID = RaceID WHERE HorseID = ${rich.id}
        AND ${inSql.hasPlace('FinishPlace')} ORDER BY RaceDateTime DESC LIMIT 1 OFFSET 3`,
    );
    if (run) injure(random.fork('after a race'), rich, String(run['Day']), 13);
  }
  for (const horse of horses) {
    // A fork depends on the seed and the horse's id alone, so no horse's history hangs on how many
    // horses came before it.
    const own = random.fork(horse.id);
    const [injured, moved] = [own.int(60, 900), own.int(90, 900)].map((days) => addDays(horse.arrived, days));
    // The first five shown keep just their fixed injuries; a drawn one could spoil the case they
    // stand for.
    if (own.chance(0.2) && injured < today && !shown.slice(0, 5).includes(horse))
      injure(own, horse, injured, 0);
    // Comes after the injury, since a horse that arrived long ago can still be hurt anew. Its
    // stable change and its races abroad belong to the call that first covered its arrival.
    if (horse.arrived < since) continue;
    if (own.chance(0.1) && moved < today) move(own, horse, moved);
    const races = horse.importType === 1 && own.chance(0.5) ? own.int(1, 4) : 0;
    // Three races take the first shown horse through each value of the lists picked by i % 3, and
    // through the dead heat at i = 1.
    abroad(own, writer, messages, horse, horse === rich ? 3 : races);
  }
}

/** One race before which nobody weighed it, one that it got into as a reserve, and one trial from a draw beyond the twentieth. */
function writeRareFigures(writer: FileWriter, { id }: Horse): void {
  // If the horse has too few runs, the inner query yields NULL, which equals no ID, and nothing is
  // updated.
  writer.run(
    `UPDATE RaceHorse SET HorseWeight = 0 WHERE ID = (SELECT Run.ID FROM RaceHorse Run JOIN Race ON Race.ID = RaceID
      WHERE HorseID = ? AND ${inSql.hasPlace('FinishPlace')} ORDER BY RaceDateTime DESC LIMIT 1 OFFSET 2)`,
    [id],
  );
  writer.run(
    `UPDATE RaceHorse SET IsReplaced = 1 WHERE ID = (SELECT Run.ID FROM RaceHorse Run JOIN Race ON Race.ID = RaceID
      WHERE HorseID = ? AND ${inSql.hasPlace('FinishPlace')} ORDER BY RaceDateTime DESC LIMIT 1 OFFSET 1)`,
    [id],
  );
  writer.run(
    `UPDATE BarrierTrialHorse SET Draw = 21 WHERE ID = (SELECT Run.ID FROM BarrierTrialHorse Run
      JOIN BarrierTrial Trial ON Trial.ID = BarrierTrialID
      WHERE HorseID = ? AND Scratched = 0 ORDER BY TrialDate DESC LIMIT 1 OFFSET 1)`,
    [id],
  );
}

/** All of them lie before the horse came to Hong Kong. */
function abroad(random: Random, writer: FileWriter, messages: Messages, horse: Horse, races: number): void {
  const { courses, currency, rate } = ABROAD[horse.country];
  const country = messages.id(COUNTRIES_SHORT[horse.country]);
  const formerName = `${random.pick(RIVALS).split(' ')[0]} ${random.pick(['Lantern', 'Bramble', 'Notebook', 'Sparrow', 'Marble'])}`;
  for (let i = 0; i < races; i++) {
    const course = random.pick(courses);
    const field = random.int(8, 16);
    // Squaring the draw favours the front: 0.5 in a field of 12 gives 1 + floor(3), fourth place,
    // where an even draw would give seventh.
    const place = Math.min(field, 1 + Math.floor(random.next() ** 2 * field));
    const metres = random.pick([1000, 1200, 1300, 1400, 1600]);
    // The winner's time in hundredths of a second: 1200 metres give 7104, or 71.04 seconds, before
    // the scatter.
    const time = Math.round(metres * 5.92 + random.around(60));
    const isDeadHeat = i === 1;
    // A second place in the dead heat becomes a shared first with no margin. The variable place
    // stays 2, and the prize and the order of names go by it.
    const finishPlace = isDeadHeat && place === 2 ? 1 : place;
    // Hundredths of a length, so third place is 225 behind; at 0.16 each that adds 36 hundredths
    // of a second to the finish time.
    const behind = finishPlace === 1 ? 0 : place * 75;
    const prize = random.int(2, 30) * 5000;
    const obtained = place > 5 ? 0 : Math.round(prize * [0.6, 0.2, 0.1, 0.06, 0.04][place - 1]);
    const rivals = random.shuffled(RIVALS).slice(0, 3);
    // Puts the horse under its former name among the first three. The list is a fresh copy, so
    // RIVALS stays as it is.
    if (place <= 3) rivals[place - 1] = formerName;
    // The newest race lies 60 days before arrival and each further one 28 days earlier, so a
    // fourth falls 144 days before.
    writer.insert(RACING_TABLES.HorseOverseasDetail, {
      ID: recordIdOf(horse.id, i),
      HorseID: horse.id,
      RaceDateTime: `${addDays(horse.arrived, -60 - i * 28)} ${random.int(13, 17)}:10:00`,
      FormerName: formerName,
      FormerTrainer: `${RIDERS[horse.id % RIDERS.length].slice(0, 2)} ${OWNERS[horse.id % OWNERS.length][1].split(' ')[0]}well`,
      FormerCountryID: horse.country + 1,
      FullCountryMsgID: messages.id(COUNTRIES[horse.country]),
      ShortCountryMsgID: country,
      RaceCourseMsgID: messages.id(course),
      RaceNameMsgID: messages.id(random.pick(RACES_ABROAD)),
      RaceGroup: ['-', null, 'G3'][i % 3],
      RaceDistance: metres,
      TrackConditionMsgID: messages.id(random.pick(GOINGS_ABROAD)),
      TotalHorses: field,
      Draw: random.int(1, field),
      Weight: random.int(118, 132),
      WeightHandicap: [2, -3, 0][(random.int(54, 60) + i) % 3],
      Jockey: random.pick(RIDERS),
      HorseGear: [null, 'B/TT', 'H'][i % 3],
      Favourite: place === 1 ? 1 : 0,
      Odds: random.int(18, place === 1 ? 49 : 240),
      FinishPlace: finishPlace,
      DeadheatPlace: isDeadHeat ? 1 : 0,
      LoseLength: behind,
      FinishTime: time + Math.round(behind * 0.16),
      FirstHorseFinishTime: time,
      Finisher1Name: rivals[0],
      Finisher2Name: rivals[1],
      Finisher3Name: rivals[2],
      Finisher1CountryMsgID: country,
      Finisher2CountryMsgID: country,
      Finisher3CountryMsgID: country,
      RewardCurrency: currency,
      TotalReward: prize,
      RewardObtained: obtained,
      RewardObtainedHkd: Math.round(obtained * rate),
      // A clip, a page, and nothing: the three things that can stand here.
      VideoUrl: [CLIP, '/terms', null][i % 3],
    });
  }
}
