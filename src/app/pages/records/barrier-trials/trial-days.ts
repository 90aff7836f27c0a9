import { type DayToChoose } from '#app/components/controls/day-chooser/day-choices';
import { type BarrierTrialDay } from '#app/model/barrier-trial';
import { RaceCourseShort } from '#app/util/enums/course';

export interface TrialDay extends BarrierTrialDay, DayToChoose {}

/** For the chooser. The head of the page names the course; a day does so where another one has the same date. */
export const daysToChoose = (days: readonly BarrierTrialDay[]): TrialDay[] =>
  days.map((day) => {
    const hasTwin = days.some((other) => other !== day && other.TrialDate === day.TrialDate);
    return { ...day, id: idOf(day), notes: hasTwin ? [RaceCourseShort[day.RaceCourse]!] : [] };
  });

export const idOf = ({ TrialDate, RaceCourse }: BarrierTrialDay): string =>
  `${TrialDate.slice(0, 10)} ${RaceCourse}`;
