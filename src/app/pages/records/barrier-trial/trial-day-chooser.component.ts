import { Component, EventEmitter, Input, type OnChanges, Output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '#app/components/controls/icon/icon.component';
import { type BarrierTrialDay } from '#app/model/barrier-trial';
import { Month } from '#app/util/enums/calendar';
import { RaceCourseShort } from '#app/util/enums/course';
import { choicesBeside, isSameDay, latestIn, type TrialDayChoices } from './trial-days';

/** Year, month and day of the trials. Another year leads to its last month, another month to its last day. */
@Component({
  selector: 'trial-day-chooser',
  imports: [IconComponent, TranslatePipe],
  templateUrl: './trial-day-chooser.component.html',
  styleUrl: './trial-day-chooser.component.scss',
})
export class TrialDayChooserComponent implements OnChanges {
  /** All there are, the oldest first. */
  @Input({ required: true }) days!: readonly BarrierTrialDay[];
  @Input({ required: true }) chosen!: BarrierTrialDay;
  @Output() readonly choose = new EventEmitter<BarrierTrialDay>();

  protected choices!: TrialDayChoices;
  /** As the lists show them. */
  protected options: { day: number; course: string; isChosen: boolean }[] = [];

  ngOnChanges(): void {
    const { days } = (this.choices = choicesBeside(this.chosen, this.days));
    this.options = days.map((day) => ({
      day: Number(day.TrialDate.slice(8, 10)),
      // The head of the page names the course; here it tells two days of one date apart.
      course: days.some((other) => other !== day && other.TrialDate === day.TrialDate)
        ? RaceCourseShort[day.RaceCourse]!
        : '',
      isChosen: isSameDay(day, this.chosen),
    }));
  }

  protected chooseLatestIn(period: string): void {
    this.choose.emit(latestIn(period, this.days));
  }

  protected nameOf(month: string): string {
    return Month[Number(month.slice(5)) - 1]!;
  }
}
