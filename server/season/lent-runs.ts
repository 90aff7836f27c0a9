import { inSql } from '#protocol/placing';
import { addDays } from './clock';
import { DISTANCES } from './courses';
import type { Horse } from './horses';
import type { FileWriter } from './writer';

const FINISHED = inSql.hasPlace('FinishPlace');

/** What a horse's past races may look like, each as a condition on a runner and its race, the rarest first. */
const RACES = [
  // three level for first
  `FinishPlace = 1 AND 2 < (SELECT SUM(FinishPlace = 1) FROM RaceHorse o WHERE o.RaceID = Race.ID)`,
  `Censored > 0`,
  // the fourth name among the first three
  `FinishPlace = 3 AND Third2HorseID > 0 AND HorseNum = (SELECT MAX(HorseNum) FROM RaceHorse o WHERE o.RaceID = Race.ID AND FinishPlace = 3)`,
  `FinishPlace = 1 AND First2HorseID > 0`,
  `${inSql.hasStarted('FinishPlace')} AND NOT (${FINISHED})`,
  `SelfSectionTime1 = -1 AND ${FINISHED}`,
  `Scratched = 1 AND Censored = 0`,
  `WinningOdds < Last5MinWinningOdds / 2 AND ${FINISHED}`,
  `WinningOdds BETWEEN Last5MinWinningOdds * 0.6 AND Last5MinWinningOdds * 0.79 AND ${FINISHED}`,
  `FinishPlace = 2 AND LoseLength <= 25 AND RaceHorseFastestLastSection = 1`,
  `SectionTime6 > 0 AND ${FINISHED}`,
  `TrackCondition = 6 AND ${FINISHED}`,
  `RaceCourse = 0 AND TIME(RaceDateTime) > '18' AND ${FINISHED}`,
  `FinishPlace = 3 AND Third2HorseID IS NULL`,
];

/** The same of barrier trials. */
const TRIALS = [
  'VideoUrl IS NOT NULL',
  'RaceCourse = 2',
  'Scratched = 1',
  '1 < (SELECT COUNT(*) FROM BarrierTrialHorse o WHERE o.BarrierTrialID = Trial.ID AND o.FinishPlace = Run.FinishPlace)',
];

interface Lent {
  ID: number;
  HorseID: number;
  JockeyID: number;
  Scratched: number;
  /** Of the race or of the trial. */
  EventID: number;
  Date: string;
  /** Race number or batch. */
  Number: number;
  RaceCourse: number;
  /** A code in races, metres in trials. */
  Distance: number;
  Censored?: number;
}

/**
 * A season of few meetings has no horse that has seen everything, so one of them takes over what others ran: a past
 * race of every kind, more than a page of them, and some trials. It keeps its own runs, above all the last one, and
 * nobody who runs tonight or at the next meeting loses any.
 */
export function lendRuns(writer: FileWriter, rich: Horse, horses: readonly Horse[], today: string): void {
  const { last = { day: today, raceId: 0 } } = rich;
  const find = (statement: string, date: string) => {
    const taken = rich.outings.flatMap(({ day }) => [-1, 0, 1].map((days) => `'${addDays(day, days)}'`));
    const [run] = writer.all(
      `${statement} AND DATE(${date}) NOT IN (${taken.join()}) AND HorseID NOT IN (SELECT HorseID FROM EntryHorse)
        AND HorseID NOT IN (SELECT HorseID FROM RaceHorse JOIN Race ON Race.ID = RaceID WHERE RaceDateTime > '${today}')
      ORDER BY ${date} DESC LIMIT 1`,
    );
    return run as unknown as Lent | undefined;
  };

  for (const kind of RACES) {
    const run = find(
      `SELECT Run.ID, HorseID, JockeyID, Scratched, RaceID AS EventID, RaceDateTime AS Date, RaceNum AS Number,
        RaceCourse, RaceDistance AS Distance, Censored FROM RaceHorse Run JOIN Race ON Race.ID = RaceID
      WHERE RaceDateTime BETWEEN '${rich.arrived}' AND '${last.day}' AND HorseNum > 0 AND ${kind}`,
      'RaceDateTime',
    );
    if (run) lendRace(writer, run, rich, horses[run.HorseID - 1]);
  }
  for (const kind of TRIALS) {
    const run = find(
      `SELECT Run.ID, HorseID, JockeyID, Scratched, BarrierTrialID AS EventID, TrialDate AS Date, BatchNo AS Number,
        RaceCourse, Distance FROM BarrierTrialHorse Run JOIN BarrierTrial Trial ON Trial.ID = BarrierTrialID
      WHERE TrialDate < '${last.day}' AND ${kind}`,
      'TrialDate',
    );
    if (run) lendTrial(writer, run, rich, horses[run.HorseID - 1]);
  }
  // More gear than a row has room for, some of it new or taken off.
  const gear = "UPDATE RaceHorse SET HorseGear = 'B/TT/H-/XB1/SR-' WHERE HorseID = ? AND RaceID = ?";
  writer.run(gear, [rich.id, last.raceId]);
}

function lendRace(writer: FileWriter, run: Lent, rich: Horse, owner: Horse): void {
  const { ID, EventID: raceId, Date, Number: number, RaceCourse: course, Distance } = run;
  writer.run(
    `UPDATE RaceHorse SET HorseID = ?1, TrainerID = ?2, HorseWeight = ?3, RaceIncidentMsgID = NULL,
      HorseRating = (SELECT HorseRating FROM RaceHorse Own JOIN Race ON Race.ID = Own.RaceID
        WHERE Own.HorseID = ?1 ORDER BY ABS(julianday(RaceDateTime) - julianday(?4)) LIMIT 1)
    WHERE ID = ?5`,
    [rich.id, rich.trainer + 1, rich.bodyWeight + (raceId % 19) - 9, Date, ID],
  );
  for (const place of ['First1', 'First2', 'Second1', 'Second2', 'Third1', 'Third2']) {
    const statement = `UPDATE Race SET ${place}HorseID = ? WHERE ID = ? AND ${place}HorseID = ?`;
    writer.run(statement, [rich.id, raceId, owner.id]);
  }
  owner.outings = owner.outings.filter((outing) => outing.raceId !== raceId);
  const metres = DISTANCES[Distance].metres;
  rich.outings.push({
    ...outingOf(run),
    course,
    metres,
    distance: run.Censored ? undefined : Distance,
    number,
    raceId,
    withdrawn: run.Scratched === 1,
  });
}

function lendTrial(writer: FileWriter, run: Lent, rich: Horse, owner: Horse): void {
  const { ID, EventID: trialId, Number: number, RaceCourse: course, Distance: metres } = run;
  writer.run('UPDATE BarrierTrialHorse SET HorseID = ?, TrainerID = ? WHERE ID = ?', [
    rich.id,
    rich.trainer + 1,
    ID,
  ]);
  owner.outings = owner.outings.filter((outing) => outing.trialId !== trialId);
  rich.outings.push({ ...outingOf(run), course, metres, number, trialId, withdrawn: run.Scratched === 1 });
}

const outingOf = ({ Date, JockeyID }: Lent) => ({ day: Date.slice(0, 10), jockey: JockeyID - 1 });
