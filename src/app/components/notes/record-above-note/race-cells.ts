import { describePastRace, MISSING, type PastRace } from '#app/components/records/past-race-row/past-race';
import { type HorseFormRecord } from '#app/model/horse-form-record';
import { RemoveHorseCommentHorsePrefixCnPipe } from '#app/pipes/remove-horse-comment-horse-prefix-cn.pipe';
import { placesInStarts } from '#app/util/helpers/race-labels';
import { type ResultCounts } from './result-counts';

export type BarRecord = HorseFormRecord & Partial<ResultCounts>;

/** What the bar says of a past race beyond the texts of the record itself. What is empty is not known. */
export interface RaceCells extends PastRace {
  /** Only of a trial since the last race, or before a first one. */
  daysSinceTrial: string;
  ratingRange: string;
  /** Of the horse, of its last section, and the same of the winner. */
  ownTime: string;
  ownLast: string;
  winnerTime: string;
  winnerLast: string;
  odds: string[];
  lastSeason: string;
  sameDistance: string;
  runComment: string;
  report: string;
}

export function raceCells(record: BarRecord, timeOf: (time: string) => string): RaceCells {
  const race = describePastRace(record);
  const { LowestRating: lowest, HighestRating: highest } = record;
  const { DaysBetweenPreviousRaceDate: lastRace, daysBetweenFirstWorkoutDate: lastTrial } = record;
  const isTrialNews = !lastRace || (lastTrial >= 0 && lastTrial < lastRace);
  const hasRange = record.HorseRating >= 0 && record.DisplayHorseRating !== MISSING && lowest >= 0;
  return {
    ...race,
    daysSinceTrial: isTrialNews ? String(lastTrial < 0 ? MISSING : lastTrial) : '',
    ratingRange: hasRange ? `${lowest}-${highest}` : '',
    ownTime: timeOf(record.selfCumulativeTimeFullDisplayed),
    ownLast: timeOf(race.lastSection),
    winnerTime: timeOf(record.cumulativeTimeFullDisplayed),
    winnerLast: timeOf(record.lastSectionTimeDisplayed),
    odds: record.progressiveOdds.some((odds) => odds !== MISSING) ? record.progressiveOdds : [],
    lastSeason: countsOf(record, 'PastResult'),
    sameDistance: countsOf(record, 'RaceDistance'),
    runComment: known(record.RunCommentsMsg),
    report: prefix.transform(known(record.RaceIncidentMsg), record.RaceDateTime),
  };
}

const prefix = new RemoveHorseCommentHorsePrefixCnPipe();

const known = (text: string) => (text === MISSING ? '' : text);

function countsOf(record: BarRecord, scope: 'PastResult' | 'RaceDistance'): string {
  const places = (['FirstPos', 'SecondPos', 'ThirdPos'] as const).map(
    (place) => record[`${scope}${place}Count`],
  );
  return placesInStarts(places, record[`${scope}RaceCount`]);
}
