import { RACING_TABLES } from '#protocol/schema/index';
import { addDays, isRaceDay, MINUTE } from './clock';
import { declare } from './field';
import type { History } from './history';
import type { Horse } from './horses';
import type { DayLog } from './log';
import { Paddock } from './paddock';
import { planMeeting, planRace } from './programme';
import type { Random } from './random';
import { raceRow, runnerRow } from './rows';
import type { FileWriter, Messages, RowValues } from './writer';

/** Entries have ids of their own, far from those of the races that they become. */
const FIRST_ENTRY = 900_001;

export function nextRaceDay(today: string): string {
  let day = addDays(today, 2);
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
  history: History,
  log: DayLog,
  day: string,
  busy: ReadonlySet<Horse>,
  lastRace: number,
): void {
  const due = lastRace + 30 * MINUTE;
  const meeting = planMeeting(random, day, false);
  const paddock = new Paddock(history.readyOn(day, 5).filter((horse) => !busy.has(horse)));
  let entryHorse = 1;
  let number = 1;
  meeting.starts.forEach((_, index) => {
    const plan = planRace(random, meeting, index, 0, paddock);
    const chosen = paddock.enter(random, plan, 14);
    if (chosen.length < 6) return;

    const race = { ...plan, number: number++, id: history.raceId++ };
    const entry = FIRST_ENTRY + race.number - 1;
    const row = raceRow(race, messages);
    writer.insert(RACING_TABLES.Entry, {
      ID: entry,
      RaceNum: race.number,
      Class: row['Class'],
      RaceClass: row['RaceClass'],
      Track: row['Track'],
      RaceDistance: row['RaceDistance'],
      RaceCourse: row['RaceCourse'],
      RaceDateTime: row['RaceDateTime'],
      RaceNameMsgID: row['RaceNameMsgID'],
    });
    log.add(due, null, 'raceCard', 'Race', row);

    const reserves = chosen.length > 11 ? 2 : 0;
    const runners = declare(random, race, chosen, history.runnerId);
    history.runnerId += runners.length;
    runners.forEach((runner, i) => {
      const reserve = i - (runners.length - reserves) + 1;
      const standBy: RowValues = reserve > 0 ? { HorseNum: -reserve, StandByOrder: reserve } : {};
      const card = { ...runnerRow(race, runner), ...standBy };
      writer.insert(RACING_TABLES.EntryHorse, {
        ID: entryHorse++,
        EntryID: entry,
        HorseID: runner.horse.id,
        HorseNum: card['HorseNum'],
        StandByOrder: card['StandByOrder'],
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
      log.add(due, null, 'raceCard', 'RaceHorse', { ...card, ...(reserve > 0 ? { Draw: null } : {}) });
    });
  });
  log.addText(due, null, 'raceCard', 'DELETE FROM EntryHorse');
  log.addText(due, null, 'raceCard', 'DELETE FROM Entry');
}
