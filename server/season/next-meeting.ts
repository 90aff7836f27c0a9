import { RACING_TABLES } from '#protocol/schema/index';
import { addDays, dayOf, isRaceDay, MINUTE, wallTime } from './clock';
import { runnerIdOf } from './ids';
import type { DayLog } from './log';
import type { Random } from './random';
import { raceRow, runnerRow } from './rows';
import type { DeclaredRace } from './state';
import type { FileWriter, Messages } from './writer';

/** Entries have ids of their own, far from those of the races that they become. */
const ENTRIES = 1_000_000;

export function nextRaceDay(today: string): string {
  let day = addDays(today, 1);
  while (!isRaceDay(day)) day = addDays(day, 1);
  return day;
}

/**
 * The entry cards of the coming meeting. Its race card, with draws and jockeys, comes out half an hour
 * after today's last race and takes their place.
 */
export function writeNextMeeting(
  random: Random,
  writer: FileWriter,
  messages: Messages,
  log: DayLog,
  races: readonly DeclaredRace[],
  lastRace: number,
): void {
  const due = lastRace + 30 * MINUTE;
  sendFour(writer, races, dayOf(wallTime(lastRace)));
  for (const { race, runners } of races) {
    const entry = ENTRIES + race.id;
    writer.insert(RACING_TABLES.Entry, {
      ID: entry,
      RaceNum: race.number,
      Class: race.classCode,
      RaceClass: race.raceClass,
      Track: race.rail,
      RaceDistance: race.distance.code,
      RaceCourse: race.distance.course,
      RaceDateTime: race.start,
      RaceNameMsgID: messages.id(race.name),
    });
    log.add(due, null, 'raceCard', 'Race', raceRow(race, messages));
    runners.forEach((runner, i) => {
      const card = runnerRow(race, runner);
      writer.insert(RACING_TABLES.EntryHorse, {
        ID: runnerIdOf(entry, i),
        EntryID: entry,
        HorseID: runner.horse.id,
        HorseNum: card['HorseNum'],
        StandByOrder: runner.reserve,
        // Some owners have not found a jockey yet, and one weight is still to be published.
        JockeyID: random.chance(0.15) ? null : runner.jockey + 1,
        TrainerID: runner.horse.trainer + 1,
        Weight: race.number === 2 && i === 1 ? 0 : runner.weight + runner.allowance,
        HorseRating: runner.rating,
        HorseGear: card['HorseGear'],
        Priority: random.chance(0.15) ? 1 : 0,
        Preference: random.weighted([[0, 8], [2, 1], [3, 1], [4, 1]]), // prettier-ignore
        Trump: random.chance(0.05) ? 1 : 0,
        ClassChange: card['ClassChange'],
      });
      log.add(due, null, 'raceCard', 'RaceHorse', card);
    });
  }
  log.addText(due, null, 'raceCard', 'DELETE FROM EntryHorse');
  log.addText(due, null, 'raceCard', 'DELETE FROM Entry');
}

/** One trainer enters four horses in a race, reserves among them: as many lines on a board of the trainers. */
function sendFour(writer: FileWriter, races: readonly DeclaredRace[], today: string): void {
  for (const { runners } of races) {
    const [first, ...others] = [4, 11, -1, -2].map((number) => runners.find((one) => one.number === number));
    if (!first || !others.every((one) => one)) continue;
    const { trainer } = first.horse;
    for (const horse of others.flatMap((one) => one?.horse ?? [])) {
      if (horse.trainer === trainer) continue;
      writer.insert(RACING_TABLES.TrainerChange, {
        HorseID: horse.id,
        ChangeDate: `${today} 00:00:00`,
        FromTrainerID: horse.trainer + 1,
        ToTrainerID: trainer + 1,
      });
      horse.trainer = trainer;
    }
    return;
  }
}
