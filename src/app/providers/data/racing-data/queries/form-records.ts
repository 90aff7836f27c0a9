import { Constants } from '#app/util/constants';
import { PaceColor } from '#app/util/enums/race';
import { Util } from '#app/util/util';
import { bind, type Db } from '#app/providers/data/connection/query';

/**
 * Display texts of one past race of a horse, or of a barrier trial. Times are hundredths of a second, margins
 * hundredths of a length. A race marks a call that it does not have with -1, a trial ends its calls with null.
 */
export const formRecords = (db: Db) => ({
  ...bind(db, { getLoseLength, getClassDisplayed }),
  getLast3RunningPosition,
  getLast3RunningPositionExceptLast,
  getLastRunningPosition,
  getRunOrderList,
  getDisplayRunOrder,
  getDisplayRunOrderExceptLast,
  getDisplayRunOrderExceptLastMobile,
  getDisplayLastRunOrder,
  getFinishTime,
  getSelfFinishTime,
  getSelfLastSectionTime,
  getSelfSectionNum,
  getTimeDiff,
  getPaceColor,
  getJockeyWeightDifferent,
  isNightRace,
  getRecordNumber,
  updateHasDeadHeats,
  setHorseFormRecordDecimal4Tablet,
  /** A runner's fastest run has the texts of a form record. */
  setStatsSameDistDecimal4Tablet: setHorseFormRecordDecimal4Tablet,
  setBarrierTrialDecimal4Tablet,
});

type Words = Pick<Db, 'translator'>;
type Call = 1 | 2 | 3 | 4 | 5 | 6;
type Numbered<Name extends string> = Partial<Record<`${Name}${Call}`, number | null>>;

/** The horse's positions along the way. */
export type RunOrders = Numbered<'RunOrder'>;
/** The times of a race's leader, for each section and up to its end. */
export type LeaderTimes = Numbered<'SectionTime' | 'CumulativeTime'>;
/** The horse's own. */
export type OwnTimes = Numbered<'SelfSectionTime' | 'SelfCumulativeTime'>;

export function getLast3RunningPosition(record: RunOrders): string {
  if (isMissing(record.RunOrder1)) return '-1';
  const last = LATER.find((call) => isMissing(record[`RunOrder${call}`]));
  const end = last === undefined ? 6 : last - 1;
  return positions(record, end - 2, end).join(Constants.SPACE);
}

/** Goes in front of the last position, which screens highlight. Where that is -1, this holds all there are. */
export function getLast3RunningPositionExceptLast(record: RunOrders): string {
  const missing = firstMissing(record);
  if (missing === 1) return '';
  const first = Math.max(1, missing - 3);
  const [before, next] = positions(record, first, missing === 2 ? first : first + 1);
  const start = `${before}${Constants.DOUBLE_SPACE}`;
  return next === undefined ? start : `${start}${next}${Constants.SPACE}`;
}

export function getLastRunningPosition(record: RunOrders): number {
  const missing = firstMissing(record);
  return missing <= 3 ? -1 : Number(positions(record, missing - 1, missing - 1)[0]);
}

/** All positions of a race, as far as they are known. */
export function getRunOrderList(record: RunOrders): string[] {
  return positions(record, 1, firstMissing(record) - 1);
}

export function getDisplayRunOrder(trial: RunOrders): string {
  return positions(trial, 1, lastCall(trial)).join(Constants.SPACE);
}

export function getDisplayRunOrderExceptLast(trial: RunOrders): string {
  return positions(trial, 1, lastCall(trial) - 1)
    .map((position) => `${position}${Constants.SPACE}`)
    .join('');
}

export function getDisplayRunOrderExceptLastMobile(trial: RunOrders): string {
  const before = positions(trial, 1, lastCall(trial) - 1);
  const { SPACE, DOUBLE_SPACE } = Constants;
  return before.map((position, i) => position + (i < before.length - 1 ? DOUBLE_SPACE : SPACE)).join('');
}

export function getDisplayLastRunOrder(trial: RunOrders): string | undefined {
  return positions(trial, 1, lastCall(trial)).at(-1);
}

/** The margin as it is called. May hold markup. */
export function getLoseLength({ translator }: Words, margin: number | string | null | undefined): string {
  const length = Number.parseInt(String(margin), 10);
  if (margin === null || Number.isNaN(Number(margin)) || Number.isNaN(length) || length === 9999) return '';
  return Util.convert2FractionFormat(length, translator, true);
}

/** Of the race: its leader's time. Nothing when the race has no times. */
export function getFinishTime(record: LeaderTimes, isRaw = false): number | string | undefined {
  if (record.SectionTime1 == null) return undefined;
  const time = record[`CumulativeTime${lastSection(record, 'CumulativeTime')}`]!;
  return isRaw ? time : Util.convertTime(time);
}

export function getSelfFinishTime(record: OwnTimes, isRaw = false, is1Decimal = false): number | string {
  if (hasNoOwnTimes(record)) return isRaw ? -1 : '';
  const time = record[`SelfCumulativeTime${lastSection(record, 'SelfCumulativeTime')}`]!;
  return isRaw ? time : Util.convertTime(time, is1Decimal);
}

export function getSelfLastSectionTime(record: OwnTimes): number {
  return hasNoOwnTimes(record) ? -1 : record[`SelfSectionTime${lastSection(record, 'SelfSectionTime')}`]!;
}

export function getSelfSectionNum(record: OwnTimes): number {
  return hasNoOwnTimes(record) ? 0 : lastSection(record, 'SelfSectionTime');
}

export function getTimeDiff(time1: number, time2: number, isShowPlus = true): string {
  if (time1 === -1 || time2 === -1) return '';
  const difference = time1 - time2;
  if (difference >= 0) return `${isShowPlus ? '+' : ''}${Util.convertTime(difference)}`;
  // For times, -1 means that there is none.
  if (difference === -1) return '-0.01';
  return Util.convertTime(difference);
}

/** A style class. */
export function getPaceColor(code: number): '' | 'red' | 'blue' {
  if (code === PaceColor.Fast) return 'red';
  return code === PaceColor.Slow ? 'blue' : '';
}

export function getJockeyWeightDifferent(
  jockeyWeight?: number | null,
  lastJockeyWeight?: number | null,
): string {
  if (jockeyWeight == null || !lastJockeyWeight || jockeyWeight === lastJockeyWeight) return '';
  const difference = jockeyWeight - lastJockeyWeight;
  return difference > 0 ? `+${difference}` : String(difference);
}

export function getClassDisplayed(
  { translator }: Words,
  record: { Class?: number | string | null; RaceClass?: number | string | null },
): string {
  const [code, classNumber] = [Number(record.Class), Number(record.RaceClass)];
  if (code === 12 || (code === 11 && classNumber === 99)) return translator.instant('griffins');
  if (code === 11) return translator.instant('RaceClass_Restricted');
  if (code === 14) return translator.instant('fourYearsOld');
  // International group races come first, the others follow in the same order.
  if (record.Class != null && code <= 5) return `G${(code % 3) + 1}`;
  const name = ['One', 'Two', 'Three', 'Four', 'Five'][classNumber - 1];
  return name
    ? translator.instant(`RaceClass_${name}`)
    : `${record.RaceClass}${translator.instant('RaceClass')}`;
}

/** By the start of the first race. A day without a time is a night meeting on Wednesdays. */
export function isNightRace(firstRace: string): boolean {
  const start = Util.createDateFromString(firstRace);
  if (start.getHours() === 0) return start.getDay() === 3;
  return start.getHours() * 60 + start.getMinutes() >= 18 * 60 + 30;
}

const PLACED = ['First1', 'First2', 'Second1', 'Second2', 'Third1', 'Third2'] as const;

/** How many horses share the first three places. */
export function getRecordNumber(
  race: Partial<Record<`${(typeof PLACED)[number]}HorseID`, number | null>>,
): number {
  return PLACED.filter((place) => Util.isNotNullAndDefined(race[`${place}HorseID`])).length;
}

/** Marks the horses whose last run ended with two horses in third place: their rows are taller. */
export function updateHasDeadHeats(
  horseList: readonly { RaceHistory?: { hasDeadHeats: boolean; Third2HorseID?: number | null } }[],
): void {
  for (const { RaceHistory } of horseList) {
    if (RaceHistory) RaceHistory.hasDeadHeats = RaceHistory.Third2HorseID != null;
  }
}

const RECORD_TEXTS = [
  'selfCumulativeTimeFullDisplayed',
  'selfSectionTimeList',
  'selfFinishTime',
  'cumulativeTimeFullDisplayed',
  'lastSectionTimeDisplayed',
  'finishTime',
] as const;

const TRIAL_TEXTS = [
  'DisplayCumulativeTimeFull',
  'DisplayFirstFinishTime',
  'DisplayLastSectionTime',
  'DisplayFinishTime',
] as const;

/** Tablets read fields of their own, so that the simple view can put shorter texts there. These are the full ones. */
type WithTabletTexts<Name extends string> = Partial<Record<Name | `${Name}Tablet`, unknown>>;

export function setHorseFormRecordDecimal4Tablet(
  record: WithTabletTexts<(typeof RECORD_TEXTS)[number]>,
): void {
  copyForTablet(record, RECORD_TEXTS);
}

export function setBarrierTrialDecimal4Tablet(trial: WithTabletTexts<(typeof TRIAL_TEXTS)[number]>): void {
  copyForTablet(trial, TRIAL_TEXTS);
}

function copyForTablet<Name extends string>(record: WithTabletTexts<Name>, texts: readonly Name[]): void {
  for (const text of texts) record[`${text}Tablet`] = record[text];
}

const LATER = [4, 5, 6] as const;

/** Of a race that has just been run, the positions come one by one. */
const isMissing = (position: unknown) => Number(position ?? -1) === -1;

/** One after the last call that the race has. */
function firstMissing(record: RunOrders): number {
  return ([1, 2, 3, ...LATER] as const).find((call) => isMissing(record[`RunOrder${call}`])) ?? 7;
}

function positions(record: RunOrders, first: number, last: number): string[] {
  return Array.from({ length: Math.max(0, last - first + 1) }, (_, i) =>
    String(record[`RunOrder${(first + i) as Call}`] ?? -1),
  );
}

function lastCall(trial: RunOrders): number {
  return ([4, 3, 2, 1] as const).find((call) => trial[`RunOrder${call}`] != null) ?? 0;
}

/** Races have three to six sections. */
function lastSection<Name extends string>(record: Numbered<Name>, name: Name): Call {
  const missing = LATER.find((section) => record[`${name}${section}`] == null);
  return ((missing ?? 7) - 1) as Call;
}

const hasNoOwnTimes = (record: OwnTimes) => Number(record.SelfSectionTime1 ?? -1) === -1;
