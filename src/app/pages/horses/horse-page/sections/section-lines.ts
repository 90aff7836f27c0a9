import { figuresOf, placesOf } from '#app/components/horses/horse-figure/horse-figures';
import { type HorseHeader } from '#app/model/horse-header';
import { type DbProvider } from '#app/providers/data/db';
import { FILTER_MODE, IN_RACE_HORSE_MENU } from '#app/util/enums/index';
import { raceNowDate } from '#app/util/helpers/clock';
import { createDateFromString, getDaysBetween, sinceDay } from '#app/util/helpers/dates';

/** What a section says of a horse in one line: figures, the words that follow them, or stars. */
export interface SectionLine {
  text?: string;
  /** Translation key. */
  key?: string;
  params?: Record<string, unknown>;
  /** Of three. */
  stars?: number;
  /** Translation key of what is new since the horse's last run; a red dot says so. */
  news?: string;
}

type Reader = (
  db: DbProvider,
  horse: HorseHeader,
  isEntryCard: boolean,
) => SectionLine | Promise<SectionLine>;

const NONE: SectionLine = { text: '--' };
const NO_RECORDS: SectionLine = { key: 'noRecords' };

/** Of the section "Pros and cons", which the page knows by itself: the letter of the horse's grade, or empty. */
export const lineOfGrade = (grade: string): SectionLine =>
  grade ? { key: 'gradeInTotal', params: { grade } } : NONE;

type ReadSection = Exclude<IN_RACE_HORSE_MENU, typeof IN_RACE_HORSE_MENU.FINESSE>;

const READERS: Readonly<Record<ReadSection, Reader>> = {
  [IN_RACE_HORSE_MENU.SUMMARY_N_PAST_RESULT]: async (db, { HorseID }) => {
    const places = await db.getInfoForRecentResultTab(HorseID);
    if (places.length) return { text: places.join('/') };
    const trials = await db.getNumberOfTrials(HorseID);
    return trials ? { key: 'numberOfTrials', params: { trials } } : NO_RECORDS;
  },

  [IN_RACE_HORSE_MENU.TRACKWORK_RECORDS]: async (db, horse) => {
    const stars = await db.getInfoForTrackWorkTab(horse.HorseID, horse.RaceID);
    const hasNewTrainer = horse.IsChangeTrainer === 1 && daysToRace(horse) >= 0;
    return { ...(stars < 0 ? NONE : { stars }), news: hasNewTrainer ? 'rowNewTrainer' : undefined };
  },

  [IN_RACE_HORSE_MENU.INJURY_RECORDS]: (_db, horse) => {
    const { LastInjuryDaysBetween: days } = horse;
    if (days < 0) return NO_RECORDS;
    const { figure, label } = sinceDay(days);
    return { text: figure?.toString(), key: label, news: wasHurtSinceLastRun(horse) ? 'vetNews' : undefined };
  },

  [IN_RACE_HORSE_MENU.PARENTS_COMMENTS]: (_db, { PedigreeDistance: distance }) =>
    distance && distance !== '-' ? { text: distance, key: 'meter' } : NONE,

  [IN_RACE_HORSE_MENU.STATISTICS]: (_db, horse, isEntryCard) => ({
    text: `${placesOf(horse, 'Horse').join('-')}${isEntryCard ? '' : '*'}`,
  }),

  [IN_RACE_HORSE_MENU.OVERSEAS_RESULT]: async (db, { HorseID }) => {
    const races = await db.getInfoForOverseasTab(HorseID);
    return races ? { text: (await db.getPlacesAbroad(HorseID)).join('-') } : NO_RECORDS;
  },
};

/** Below 0 for a former race: what was new then is no news any more. */
const daysToRace = ({ RaceDate }: HorseHeader) =>
  getDaysBetween(createDateFromString(RaceDate), raceNowDate());

/** The last run is counted back from the horse's race, an injury from today. */
function wasHurtSinceLastRun(horse: HorseHeader): boolean {
  const days = daysToRace(horse);
  return days >= 0 && horse.LastInjuryDaysBetween + days < (horse.RaceHistory.LastRaceDaysPassed ?? Infinity);
}

/**
 * What the section "Form" is called, and says, while only some of the records are listed. With the same jockey or on the
 * same going, nothing has been counted.
 */
export function filteredForm(
  horse: HorseHeader,
): ReadonlyMap<FILTER_MODE, { name: string; line?: SectionLine }> {
  const { career, distance } = figuresOf(horse);
  return new Map([
    [FILTER_MODE.SAME_DISTANCE, { name: 'SAME_DISTANCE_FILTERED', line: { text: distance.value } }],
    [FILTER_MODE.IN_PLACE, { name: 'IN_PLACE_FILTERED', line: { text: career.value } }],
    [FILTER_MODE.SAME_JOCKEY, { name: 'SAME_JOCKEY' }],
    [FILTER_MODE.GOOD_FIRM_FAST, { name: 'GOOD_FIRM_FAST' }],
    [FILTER_MODE.YIELD_SOFT_SLOW, { name: 'YIELD_SOFT_SLOW' }],
  ]);
}

/** The line of each other section; one that cannot be read leaves the others standing. */
export async function readSectionLines(
  db: DbProvider,
  sections: readonly IN_RACE_HORSE_MENU[],
  horse: HorseHeader,
  isEntryCard: boolean,
): Promise<Map<IN_RACE_HORSE_MENU, SectionLine>> {
  const others = sections.filter((section) => section !== IN_RACE_HORSE_MENU.FINESSE);
  const lines = await Promise.all(
    others.map(async (section): Promise<[IN_RACE_HORSE_MENU, SectionLine]> => {
      try {
        return [section, await READERS[section](db, horse, isEntryCard)];
      } catch (error) {
        console.error('[readSectionLines]', section, error);
        return [section, NONE];
      }
    }),
  );
  return new Map(lines);
}
