import { type RaceCardHorse } from './race-card-horse';

type Places<Prefix extends string> = Record<
  `${Prefix}${'FirstPos' | 'SecondPos' | 'ThirdPos' | 'Lose' | 'Race'}Count`,
  number
>;

/**
 * A horse as the head of its page shows it: the row of the race card, with its record. Like that row, it changes in
 * place when odds move or the user marks the horse.
 */
export interface HorseHeader extends RaceCardHorse, Places<'Horse'>, Places<'HorseDistance'> {
  /** "YYYY-MM-DD" */
  RaceDate: string;
  /** A `RaceDistance`. */
  RaceDistance: number;
  RaceTrack: number;
  /** 1 when the horse is shown in its last race, with neither a race nor an entry to come. */
  NoComingRace: number;
  HasRunAbroad: number;
  HorseColour: string | null;
  /** Index into `HorseSexType`. */
  HorseSex: number | null;
  CountryOfOriginAbbv: string | null;
  /** How it came here, as "PPG"; `ImportType` is that of its bonus. */
  HorseImportType: string | null;
  /** Change of the weight to carry since the last race, as "+3" or "+0"; "--" on a horse that has not run. */
  JockeyWeightDifferent: string;
  /** -1 without a rating. */
  HighestRating: number;
  LowestRating: number;
  /** 1 when the user has noted something on one of its runs. */
  HasPriorityNPreferenceReminder: number;
  /** 1 when the notes speak for the horse, 0 when against it; null when nothing is ticked in them. */
  IsPriorityNPreferenceProsReminder: number | null;

  // what the sections say in one line
  /** -1 without an injury. */
  LastInjuryDaysBetween: number;
  /** "1200 - 1600", or empty. */
  PedigreeDistance: string;
}
