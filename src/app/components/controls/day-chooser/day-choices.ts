/** A day that something happened on. */
export interface DayToChoose {
  /** Begins with the date, "2026-01-14"; more follows where a date has more than one such day. */
  id: string;
  /** Translation keys that tell it from the others of its month, what matters most first. */
  notes: readonly string[];
}

/** "2026" is a year and "2026-01" a month of it: the dates of their days begin so. */
type Period = string;

/** What the chooser offers beside a day. All lists begin with the oldest. */
export interface DayChoices<Day> {
  year: Period;
  month: Period;
  years: Period[];
  /** Of the year. */
  months: Period[];
  /** Of the month. */
  days: Day[];
  before?: Day;
  after?: Day;
}

export function choicesBeside<Day extends DayToChoose>(chosen: Day, days: readonly Day[]): DayChoices<Day> {
  const [year, month] = [yearOf(chosen), monthOf(chosen)];
  const position = days.findIndex(({ id }) => id === chosen.id);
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
export const latestIn = <Day extends DayToChoose>(period: Period, days: readonly Day[]) =>
  within(period, days).at(-1);

const yearOf = ({ id }: DayToChoose): Period => id.slice(0, 4);
const monthOf = ({ id }: DayToChoose): Period => id.slice(0, 7);
const within = <Day extends DayToChoose>(period: Period, days: readonly Day[]) =>
  days.filter(({ id }) => id.startsWith(period));
