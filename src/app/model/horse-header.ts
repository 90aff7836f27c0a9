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
  HorseColour: string | null;
  /** Index into `HorseSexType`. */
  HorseSex: number | null;
  CountryOfOriginAbbv: string | null;
  /** Change of the weight to carry, as "+3", or "--". */
  JockeyWeightDifferent: string;
  /** -1 without a rating. */
  HighestRating: number;
  LowestRating: number;
  /** Notes of the user's. */
  HasPriorityNPreferenceReminder: number;
  IsPriorityNPreferenceProsReminder: number;

  // what the sections say in one line
  LastInjuryDaysBetween: number;
  /** "1200 - 1600", or empty. */
  PedigreeDistance: string;
}
