import { listed } from './enum';

/** Month m, from 1, has the number m - 1. */
export const Month = listed(
  'Month_January',
  'Month_February',
  'Month_March',
  'Month_April',
  'Month_May',
  'Month_June',
  'Month_July',
  'Month_August',
  'Month_September',
  'Month_October',
  'Month_November',
  'Month_December',
);

export const WeekDayAbbreivation = listed('Sun', 'Mon', 'Tue', 'Wed', 'Thu', 'Fri', 'Sat');

/** Pattern of time stamps in caches and log lines; the text can be parsed as a date again. */
export const DateFormat = { DateTime: 'YYYY-MM-DD HH:mm:ss' } as const;
