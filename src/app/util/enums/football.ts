/*
 * Numbers football bet types, bet options and match stages by their place in each list, from 0.
 */
import { listed, type CodeOf } from './enum';

export const FbBetType = listed('HAD', 'FHAD', 'HHAD', 'HDC', 'HILO', 'FHILO', 'CHLO', 'HAFU');

/** The pairs are results at half time and full time. */
export const FbBetItemOption = listed(
  'None',
  'Hi',
  'Lo',
  'Home',
  'Draw',
  'Away',
  'HomeHome',
  'HomeDraw',
  'HomeAway',
  'DrawHome',
  'DrawDraw',
  'DrawAway',
  'AwayHome',
  'AwayDraw',
  'AwayAway',
);

/**
 * The numbers do not follow the course of a match: Started is 5, after Ended with 4.
 */
export const MatchProgress = listed(
  'NotStarted',
  'FirstHalf',
  'HalfTime',
  'SecondHalf',
  'Ended',
  'Started',
  'Voided',
);
export type MatchProgress = CodeOf<typeof MatchProgress>;
