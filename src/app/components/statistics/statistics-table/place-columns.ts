/*
 * Builds the win rate, place rate and places columns for any row with place counts, each with its
 * own order.
 */
import { type PlaceCounts } from '#app/providers/data/racing-data/queries/statistics-row';
import { placesInStarts } from '#app/util/helpers/race-labels';
import { percent } from './percent';
import { type StatColumn } from './runner-table';

/**
 * Breaks ties between equal rates: 2 wins in 4 stand above 1 in 2, though both are 50%.
 */
const PLACES = ['-FirstPosCount', '-SecondPosCount', '-ThirdPosCount'];

/** What tables say of places in so many starts. A tap on the places may open the races behind them. */
export const placeColumns = <Row extends PlaceCounts>(open?: (row: Row) => void): StatColumn<Row>[] => [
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
    // No starts give null. In this order equal places in fewer starts come first.
    value: ({ FirstPosCount, SecondPosCount, ThirdPosCount, RaceCount }) =>
      RaceCount ? placesInStarts([FirstPosCount, SecondPosCount, ThirdPosCount], RaceCount) : null,
    order: { name: 'FIRST', by: [...PLACES, 'RaceCount'] },
    open,
  },
];
