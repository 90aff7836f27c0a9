import { inject, InjectionToken } from '@angular/core';
import { offer } from './connection/query-families';
import { DbAtStart } from './db-at-start';
import { barrierTrials } from './racing-data/queries/barrier-trials';
import { diagnostics } from './racing-data/queries/diagnostics';
import { dividends } from './racing-data/queries/dividends';
import { finesseAlerts } from './racing-data/queries/pros-and-cons';
import { finesse } from './racing-data/queries/pros-and-cons-scores';
import { formRecords } from './racing-data/queries/form-records';
import { goingRecords } from './racing-data/queries/going-records';
import { horseDetails } from './racing-data/queries/horse-details';
import { horseSummaries } from './racing-data/queries/horse-summaries';
import { jockeyStatistics } from './racing-data/queries/jockey-statistics';
import { jockeysTrainers } from './racing-data/queries/jockeys-trainers';
import { pedigree } from './racing-data/queries/pedigree';
import { pastRaces } from './racing-data/queries/past-races';
import { quinellaPairs } from './racing-data/queries/quinella-pairs';
import { raceAnalyses } from './racing-data/queries/race-analyses';
import { raceHistory } from './racing-data/queries/race-history';
import { raceMedia } from './racing-data/queries/race-media';
import { raceResults } from './racing-data/queries/race-results';
import { raceStatistics } from './racing-data/queries/race-statistics';
import { raceStatus } from './racing-data/queries/race-status';
import { racesAbroad } from './racing-data/queries/races-abroad';
import { statRecords } from './racing-data/queries/stat-records';
import { runnerRecords } from './racing-data/queries/runner-records';
import { speedMaps } from './racing-data/queries/speed-maps';
import { ridesAndEntries } from './racing-data/queries/rides-and-entries';
import { tipsterArticles } from './racing-data/queries/tipster-articles';
import { tipsterProfile } from './racing-data/queries/tipster-profile';
import { tipsterTips } from './racing-data/queries/tipster-tips';
import { tipsterWords } from './racing-data/queries/tipster-words';
import { tipstersOfDay } from './racing-data/queries/tipsters-of-day';
import { trackwork } from './racing-data/queries/trackwork';
import { earlierNotes } from './user-data/queries/earlier-notes';
import { finesseSettings } from './user-data/queries/pros-and-cons-weights';
import { tipsterPreferences } from './user-data/queries/tipster-preferences';
import { userNotes } from './user-data/queries/user-notes';

/** Each family is a file of queries, which opens with the list of what it offers. */
const FAMILIES = [
  // the meeting and its races
  raceStatus,
  raceAnalyses,
  raceStatistics,
  goingRecords,
  jockeyStatistics,
  quinellaPairs,
  statRecords,
  speedMaps,
  tipstersOfDay,

  // races that were run
  pastRaces,
  racesAbroad,
  raceHistory,
  raceResults,
  dividends,
  raceMedia,
  formRecords,
  barrierTrials,

  // horses and people
  horseDetails,
  horseSummaries,
  pedigree,
  finesse,
  finesseAlerts,
  trackwork,
  jockeysTrainers,
  tipsterTips,
  tipsterWords,
  tipsterArticles,
  tipsterProfile,
  ridesAndEntries,
  runnerRecords,

  // the user's own
  tipsterPreferences,
  finesseSettings,
  userNotes,
  earlierNotes,

  // the files themselves
  diagnostics,
];

export const allQueries = () => offer(inject(DbAtStart), FAMILIES);

export type DbProvider = ReturnType<typeof allQueries>;

/**
 * All that screens ask of the databases. It is the object that the app started with, which learns these families with
 * the first screen. What stands around the pages asks `DbAtStart`: it would bring them all into the first file.
 */
export const DbProvider = new InjectionToken<DbProvider>('DbProvider', {
  providedIn: 'root',
  factory: allQueries,
});
