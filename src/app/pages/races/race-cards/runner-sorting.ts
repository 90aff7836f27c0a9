import { inject, Injectable } from '@angular/core';
import { type RaceCardHorse } from '#app/model/race-card-horse';
import { type RaceCard } from '#app/providers/data/racing-data/queries/race-cards';
import { RaceCardManagerProvider } from '#app/providers/races/race-card-manager/race-card-manager';
import { SessionProvider } from '#app/providers/base/session/session';
import { ShownResults } from '#app/providers/races/shown-results/shown-results';
import { Constants } from '#app/util/constants';
import { OrderByType } from '#app/util/enums/index';
import { Util } from '#app/util/util';

/** A column of the rows. With "-" the highest comes first. */
type SortKey = `${'' | '-'}${keyof RaceCardHorse | `${'Win' | 'Place'}.OddValue`}`;

const KEYS: Partial<Record<OrderByType, readonly SortKey[]>> = {
  [OrderByType.OrderBy_Draw]: ['Scratched', 'Draw', 'HorseNum'],
  [OrderByType.OrderBy_Odds]: ['Scratched', 'Win.OddValue', 'Place.OddValue', 'HorseNum'],
  [OrderByType.OrderBy_Fav]: ['UserFavOrder', 'HorseNum'],
  [OrderByType.OrderBy_RaceResult]: ['FinishPlace', 'HorseNum'],
  [OrderByType.OrderBy_FinesseScore]: ['-FinesseTotalScore', 'HorseNum'],
};

/** Where 0 says that there is no value yet, or none any more. */
const NOT_ZERO: readonly string[] = ['Draw', 'FinishPlace', 'Win.OddValue', 'Place.OddValue'];

/** In which order the runners stand. The choice lasts as long as the meeting, or until the app closes. */
@Injectable()
export class RunnerSorting {
  private readonly state = inject(RaceCardManagerProvider);
  private readonly session = inject(SessionProvider);
  private readonly results = inject(ShownResults);

  setSelectedOrder(order: OrderByType): void {
    this.state.selectedOrder = order;
    this.session.put(Constants.SESSION_KEY_RACE_CARD_ORDER, order);
    if (order !== OrderByType.OrderBy_RaceResult)
      this.session.put(Constants.SESSION_KEY_RACE_CARD_ORDER_PREV, order);
  }

  /** Puts the rows in the order that the user wants for the race on screen. */
  arrange(): void {
    const { raceCard: race, statisticsHorses: runners } = this.state;
    if (!race) return;
    this.state.selectedOrder = this.orderOf(race);
    this.state.raceCardList = this.sort(runners, this.state.selectedOrder);
    this.state.raceCardResultList = race.IsRaceEnded
      ? this.sort(runners, OrderByType.OrderBy_RaceResult)
      : [];
    this.state.numOfRowPerCol = Math.ceil(runners.length / 2);
  }

  /**
   * Whether the rows on screen are these runners, and may stay as they stand. Odds move all the time, and each mark
   * changes the order of the favourites: sorted at every reading, the rows would leave the finger that is about to
   * mark one.
   */
  areInPlace(runners: readonly RaceCardHorse[]): boolean {
    const { raceCardList: rows, selectedOrder } = this.state;
    const isSame = runners.length === rows.length && runners.every((horse) => rows.includes(horse));
    if (selectedOrder === OrderByType.OrderBy_Odds) return isSame && rows.some(({ Win }) => Win);
    return isSame && selectedOrder === OrderByType.OrderBy_Fav;
  }

  /** Until now the rows stood by number for want of odds. */
  takeFirstOdds(): void {
    const { raceCardList: rows, selectedOrder } = this.state;
    if (selectedOrder === OrderByType.OrderBy_Odds) this.state.raceCardList = this.sort(rows, selectedOrder);
  }

  /** The next meeting starts in the usual order. */
  forget(): void {
    this.session.remove(Constants.SESSION_KEY_RACE_CARD_ORDER);
    this.session.remove(Constants.SESSION_KEY_RACE_CARD_ORDER_PREV);
  }

  /** The user's order. Without a result to show, a race cannot stand in the order of it: there the one before holds. */
  orderOf(race: RaceCard): OrderByType {
    const chosen = this.session.get<OrderByType>(Constants.SESSION_KEY_RACE_CARD_ORDER);
    const order = chosen ?? this.state.selectedOrder;
    const hasResult = race.IsRaceEnded && this.results.areShown(this.state.raceDate);
    if (order !== OrderByType.OrderBy_RaceResult || hasResult) return order;
    return this.session.get(Constants.SESSION_KEY_RACE_CARD_ORDER_PREV) ?? OrderByType.OrderBy_HorseNum;
  }

  getOrderByExpression(order: OrderByType): readonly SortKey[] {
    return KEYS[order] ?? ['HorseNum'];
  }

  sort(horses: readonly RaceCardHorse[], order: OrderByType): RaceCardHorse[] {
    const isMissing = (value: unknown, key: string) =>
      key === 'FinesseTotalScore'
        ? value === undefined
        : Util.isNoValue(value) || (value === 0 && NOT_ZERO.includes(key));
    return Util.sortByKeys(horses, this.getOrderByExpression(order), isMissing);
  }
}
