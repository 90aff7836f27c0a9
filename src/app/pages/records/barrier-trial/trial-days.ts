import { type BarrierTrialDay } from '#app/model/barrier-trial';

/** "2026" is a year and "2026-01" a month of it: the dates of their days begin so. */
type Period = string;

/** What the chooser offers beside a day. All lists begin with the oldest. */
export interface TrialDayChoices {
  year: Period;
  month: Period;
  years: Period[];
  /** Of the year. */
  months: Period[];
  /** Of the month. A date with trials at two courses is there twice. */
  days: BarrierTrialDay[];
  before?: BarrierTrialDay;
  after?: BarrierTrialDay;
}

export function choicesBeside(chosen: BarrierTrialDay, days: readonly BarrierTrialDay[]): TrialDayChoices {
  const [year, month] = [yearOf(chosen), monthOf(chosen)];
  const position = days.findIndex((day) => isSameDay(day, chosen));
  return {
    year,
    month,
    years: [...new Set(days.map(yearOf))],
    months: [...new Set(within(year, days).map(monthOf))],
    days: within(month, days),
    before: days[position - 1],
    after: days[position + 1],
  };
}

/** Where a change of year or month leads. */
export const latestIn = (period: Period, days: readonly BarrierTrialDay[]) => within(period, days).at(-1);

export const isSameDay = (one: BarrierTrialDay, other: BarrierTrialDay): boolean =>
  one.TrialDate.slice(0, 10) === other.TrialDate.slice(0, 10) && one.RaceCourse === other.RaceCourse;

const yearOf = ({ TrialDate }: BarrierTrialDay): Period => TrialDate.slice(0, 4);
const monthOf = ({ TrialDate }: BarrierTrialDay): Period => TrialDate.slice(0, 7);
const within = (period: Period, days: readonly BarrierTrialDay[]) =>
  days.filter(({ TrialDate }) => TrialDate.startsWith(period));
