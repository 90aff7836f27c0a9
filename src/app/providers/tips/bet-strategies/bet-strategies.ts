import { Injectable } from '@angular/core';
import {
  QQPStrategiesChoice,
  QQPStrategiesChoiceLangKey,
  WPStrategiesChoice,
  WPStrategiesChoiceLangKey,
} from '#app/util/enums/bet-strategies';
import { members } from '#app/util/enums/enum';

/** A way to bet a tip, as a list offers it: the key of its text, and its code. */
export interface StrategyItem {
  label: string;
  value: number;
}

const { None, W, P } = WPStrategiesChoice;
const { Q, QP } = QQPStrategiesChoice;
const WP_ITEMS = itemsOf(members(WPStrategiesChoiceLangKey));
const QQP_ITEMS = itemsOf(members(QQPStrategiesChoiceLangKey));
/** Tips may hold them, but no list offers them. */
const RETIRED: readonly number[] = [QQPStrategiesChoice['1Q5QP'], QQPStrategiesChoice['5Q1QP']];

/** How tips can be bet in a race, by the pools that it has. */
@Injectable({ providedIn: 'root' })
export class HorseBetDataProvider {
  /** The most horses in a pick. */
  readonly MAX_WP_HORSES_COUNT = 6;
  readonly MAX_QQP_SEL_HORSES_COUNT_WITH_BANKER = 5;
  readonly MAX_QQP_SEL_HORSES_COUNT_WITHOUT_BANKER = 6;

  /** What a race without the pool can't offer. */
  readonly NO_P_HIDE_ITEM_LIST = codesOf(WP_ITEMS).filter((code) => this.isStrategyHasP(code));
  readonly NO_Q_HIDE_ITEM_LIST = codesOf(QQP_ITEMS).filter((code) => code !== None);
  readonly NO_QP_HIDE_ITEM_LIST = codesOf(QQP_ITEMS).filter((code) => this.isStrategyHasQP(code));

  getWPStrategy(hasP: boolean): StrategyItem[] {
    return without(hasP ? [] : this.NO_P_HIDE_ITEM_LIST, WP_ITEMS);
  }

  /** Quinella place comes with the quinella: without that pool there is nothing to choose. */
  getQQPStrategy(hasQ: boolean, hasQP: boolean): StrategyItem[] {
    const noQ = hasQ ? [] : this.NO_Q_HIDE_ITEM_LIST;
    const noQP = hasQP ? [] : this.NO_QP_HIDE_ITEM_LIST;
    return without([...RETIRED, ...noQ, ...noQP], QQP_ITEMS);
  }

  isStrategyHasW(wpStrategy: number): boolean {
    return wpStrategy in WPStrategiesChoice && wpStrategy !== None && wpStrategy !== P;
  }

  isStrategyHasP(wpStrategy: number): boolean {
    return wpStrategy in WPStrategiesChoice && wpStrategy !== None && wpStrategy !== W;
  }

  isStrategyHasQ(qqpStrategy: number): boolean {
    return qqpStrategy in QQPStrategiesChoice && qqpStrategy !== None && qqpStrategy !== QP;
  }

  isStrategyHasQP(qqpStrategy: number): boolean {
    return qqpStrategy in QQPStrategiesChoice && qqpStrategy !== None && qqpStrategy !== Q;
  }
}

function itemsOf(labels: readonly { name: string; value: number }[]): StrategyItem[] {
  return labels.map(({ name, value }) => ({ label: name, value }));
}

const codesOf = (items: readonly StrategyItem[]) => items.map(({ value }) => value);

/** A list of the caller's own. */
function without(codes: readonly number[], items: readonly StrategyItem[]): StrategyItem[] {
  return items.filter(({ value }) => !codes.includes(value)).map((item) => ({ ...item }));
}
