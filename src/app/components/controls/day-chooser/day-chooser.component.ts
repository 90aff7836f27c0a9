import { Component, EventEmitter, Input, type OnChanges, Output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '#app/components/controls/icon/icon.component';
import { Month } from '#app/util/enums/calendar';
import { choicesBeside, type DayChoices, type DayToChoose, latestIn } from './day-choices';

/** Year, month and day. Another year leads to its last month, another month to its last day. */
@Component({
  selector: 'day-chooser',
  imports: [IconComponent, TranslatePipe],
  templateUrl: './day-chooser.component.html',
  styleUrl: './day-chooser.component.scss',
})
export class DayChooserComponent<Day extends DayToChoose> implements OnChanges {
  /** All there are, the oldest first. */
  @Input({ required: true }) days!: readonly Day[];
  @Input({ required: true }) chosen!: Day;
  /** A day by its own name. */
  @Output() readonly choose = new EventEmitter<Day>();
  /** The day that another year or month leads to. */
  @Output() readonly chooseLatest = new EventEmitter<Day>();

  protected choices!: DayChoices<Day>;

  ngOnChanges(): void {
    this.choices = choicesBeside(this.chosen, this.days);
  }

  /** Two quick taps on an arrow are two days. */
  protected go(day: Day | undefined, tell = this.choose): void {
    if (!day) return;
    this.chosen = day;
    this.ngOnChanges();
    tell.emit(day);
  }

  protected leap(period: string): void {
    this.go(latestIn(period, this.days), this.chooseLatest);
  }

  protected nameOf(month: string): string {
    return Month[Number(month.slice(5)) - 1]!;
  }

  protected dayOf({ id }: Day): number {
    return Number(id.slice(8, 10));
  }
}
