/*
 * Puts the state of a football match into words for the user. Both functions look the progress
 * code up in a table of translation keys and ask the given translator for the text; a code without
 * a key gives undefined. getMatchProgress first handles the states that show a kick-off or a
 * minute.
 */
import { MatchProgress } from '#app/util/enums/football';
import { getMatchTime, getWeekday } from './dates';
import type { Translator } from './service-types';

/** A match that was put off has a code of its own after those of `MatchProgress`. */
const POSTPONED = 7;

/**
 * The start and the two halves are missing because getMatchProgress answers them before it looks
 * here.
 */
const PROGRESS_KEYS: Readonly<Record<number, string>> = {
  [MatchProgress.HalfTime]: 'halfTime',
  [MatchProgress.Ended]: 'fullTime',
  [MatchProgress.Started]: 'started',
  [MatchProgress.Voided]: 'voided',
  [POSTPONED]: 'postponed',
};

/**
 * Both halves and the break count as started here, since the status shows no minute.
 */
const STATUS_KEYS: Readonly<Record<number, string>> = {
  [MatchProgress.NotStarted]: 'notStarted',
  [MatchProgress.FirstHalf]: 'started',
  [MatchProgress.HalfTime]: 'started',
  [MatchProgress.SecondHalf]: 'started',
  [MatchProgress.Started]: 'started',
  [MatchProgress.Ended]: 'fullTimeAlready',
  [MatchProgress.Voided]: 'voided',
  [POSTPONED]: 'postponed',
};

/** How far a match is: its kick-off, its minute, or a word. */
export function getMatchProgress(
  iMatchProg: number,
  sStartTime: string,
  iCurrentMin: number,
  translateService: Translator,
): string | undefined {
  if (iMatchProg === MatchProgress.NotStarted) return getMatchTime(sStartTime);
  if (iMatchProg === MatchProgress.FirstHalf) return minute(iCurrentMin, 45, 'firstHalf', translateService);
  if (iMatchProg === MatchProgress.SecondHalf) return minute(iCurrentMin, 90, 'secondHalf', translateService);
  const key = PROGRESS_KEYS[iMatchProg];
  return key && translateService.instant(key);
}

export function getMatchStatus(iMatchProg: number, translateService: Translator): string | undefined {
  const key = STATUS_KEYS[iMatchProg];
  return key && translateService.instant(key);
}

export function getMatchDetailsPageTitle(
  dayOfWeek: number,
  matchNum: number,
  translateService: Translator,
): string {
  const weekday = getWeekday(dayOfWeek, translateService);
  // A match number of 0 or a weekday outside 0 to 6 gives an empty title.
  return matchNum && weekday ? `${translateService.instant('match')} ${weekday} ${matchNum}` : '';
}

/** Minutes past the end of a half are counted by themselves: 45' + 2'. */
function minute(now: number, end: number, halfKey: string, translateService: Translator): string {
  // A minute of -1 stands for no known minute, so the half is named instead.
  if (now === -1) return translateService.instant(halfKey);
  // In the second half, 93 gives 90' + 3'. The last minute itself already takes this form: 45
  // gives 45' + 0'.
  return now >= end ? `${end}' + ${now - end}'` : `${now}'`;
}
