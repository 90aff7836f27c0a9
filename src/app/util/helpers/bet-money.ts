import { isEnglish } from '#app/util/constants/run-time-values';

/**
 * Bet money comes in three units: live records count thousands of dollars, pool totals ten-thousands, and the cells
 * of the pair grids dollars. Screens show ten-thousands.
 */
const TEN_THOUSANDS = { dollars: 1 / 10_000, thousands: 1 / 10, tenThousands: 1 } as const;
export type MoneyUnit = keyof typeof TEN_THOUSANDS;

/** Text of an amount in ten-thousands: one decimal below 10, none from there. */
export function formatBetMoney(amount: number, unit: MoneyUnit): string {
  const money = amount * TEN_THOUSANDS[unit];
  return money < 10 ? money.toFixed(1) : String(Math.round(money));
}

/** Ten-thousands as the screen's language counts money: in English by thousands. "oddsChangeUnit" follows. */
export function inMoneyOfLanguage(tenThousands: number): number {
  return isEnglish() ? Math.round(tenThousands * 10) : tenThousands;
}

/** Ten-thousands in a pool, to stand before "oddsChangeUnit"; empty while nobody knows. */
export function poolTotalText(tenThousands?: number): string {
  return tenThousands === undefined ? '' : Math.round(inMoneyOfLanguage(tenThousands)).toLocaleString('en');
}
