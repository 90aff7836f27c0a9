/*
 * Numbers the ways to split a stake, once under long names and once in the short form for a
 * choice. The two lists of each kind run in the same order, so a number picked from one is valid
 * in the other. Moving a name in one list alone would pair a stake with the wrong label.
 */
import { listed, withEnding, type CodeOf } from './enum';

// How a tip is meant to be bet. A name's figures are stakes: 1W3P is one part to win, three for a place.

export const WpStrategy = listed(
  'WPStrategy_None',
  'WPStrategy_Win',
  'WPStrategy_Place',
  'WPStrategy_WinPlace',
  'WPStrategy_Win1Place2',
  'WPStrategy_Win1Place3',
  'WPStrategy_Win1Place5',
  'WPStrategy_Win2Place1',
  'WPStrategy_Win3Place1',
  'WPStrategy_Win5Place1',
);
export type WpStrategy = CodeOf<typeof WpStrategy>;

/**
 * '1W3P' is 5 here, as 'WPStrategy_Win1Place3' is above.
 */
export const WPStrategiesChoice = listed(
  'None',
  'W',
  'P',
  'WP',
  '1W2P',
  '1W3P',
  '1W5P',
  '2W1P',
  '3W1P',
  '5W1P',
);
export type WPStrategiesChoice = CodeOf<typeof WPStrategiesChoice>;

export const WPStrategiesChoiceLangKey = withEnding(WpStrategy, '');

export const QQPStrategy = listed(
  'QQPStrategy_None',
  'QQPStrategy_Q',
  'QQPStrategy_QP',
  'QQPStrategy_QQP',
  'QQPStrategy_Q1QP2',
  'QQPStrategy_Q1QP3',
  'QQPStrategy_Q1QP5',
  'QQPStrategy_Q2QP1',
  'QQPStrategy_Q3QP1',
  'QQPStrategy_Q5QP1',
);
export type QQPStrategy = CodeOf<typeof QQPStrategy>;

export const QQPStrategiesChoice = listed(
  'None',
  'Q',
  'QP',
  'QQP',
  '1Q2QP',
  '1Q3QP',
  '1Q5QP',
  '2Q1QP',
  '3Q1QP',
  '5Q1QP',
);
export type QQPStrategiesChoice = CodeOf<typeof QQPStrategiesChoice>;

export const QQPStrategiesChoiceLangKey = withEnding(QQPStrategy, '');
