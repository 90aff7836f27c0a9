/*
 * Builds the three columns that tables about jockeys share: win rate, place rate, and the places
 * won out of all starts. Each column brings its own list of sort keys, and the caller's `open` is
 * attached to the last one alone.
 */
import { percent } from '#app/components/statistics/statistics-table/percent';
import { type StatColumn } from '#app/components/statistics/statistics-table/runner-table';
import { type JockeyRecord } from '#app/providers/data/racing-data/queries/jockey-statistics';

/**
 * Follows either rate in its order, so jockeys with equal rates are told apart by firsts, then
 * seconds, then thirds.
 */
const PLACES = ['-FirstPosCount', '-SecondPosCount', '-ThirdPosCount'];

/** What every table about jockeys says of them. A tap on the places may open the races behind them. */
export const jockeyColumns = <Row extends JockeyRecord>(open?: (row: Row) => void): StatColumn<Row>[] => [
  {
    head: 'statWinRate',
    value: ({ WinPercentage }) => percent(WinPercentage),
    order: { name: 'WIN', by: ['-WinPercentage', ...PLACES] },
  },
  {
    head: 'statPlaceRate',
    value: ({ PlacePercentage }) => percent(PlacePercentage),
    order: { name: 'PLACE', by: ['-PlacePercentage', ...PLACES] },
  },
  {
    head: 'statPlacesOfStarts',
    // One first, no second and two thirds in 9 starts read 1-0-2-9. Without starts the value is
    // null rather than a row of zeros.
    value: ({ FirstPosCount, SecondPosCount, ThirdPosCount, RaceCount }) =>
      RaceCount ? [FirstPosCount, SecondPosCount, ThirdPosCount, RaceCount].join('-') : null,
    order: { name: 'FIRST', by: [...PLACES, 'RaceCount'] },
    open,
  },
];
