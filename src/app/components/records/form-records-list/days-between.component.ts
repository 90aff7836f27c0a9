import { ChangeDetectionStrategy, Component, Input, type OnChanges } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '#app/components/controls/icon/icon.component';
import { type DayKind, kindOf } from '#app/components/records/training-days/strip-weeks';
import { HorseFormRecordsTrackworkComponent } from '#app/components/records/training-days/training-days.component';
import { type HorseFormCalendarDay } from '#app/model/horse-form-calendar';
import { type VIEW_MODE } from '#app/util/enums/index';

const WEEK = 7;
/** What the line tells of, with its translation keys. */
const TOLD: Partial<Record<DayKind, string>> = {
  gallop: 'Gallop',
  vet: 'calendarVet',
  trainer: 'calendarTrainer',
  scratched: 'calendarScratched',
  void: 'voidShort',
};

/** The days between two runs. Folded, they are a line that opens them, so that the runs stay close together. */
@Component({
  selector: 'days-between',
  imports: [HorseFormRecordsTrackworkComponent, IconComponent, TranslatePipe],
  template: `
    @if (isFolded && !isSilent) {
      <button type="button" data-fits-row [attr.aria-expanded]="isOpen" (click)="isOpen = !isOpen">
        <span data-fits="always">{{ 'daysOnly' | translate: { days: days.length } }}</span>
        @for (kind of told; track kind.label) {
          <span class="{{ kind.name }}" data-fits="always"
            >{{ kind.label | translate }} {{ kind.count }}</span
          >
        }
        <app-icon [name]="isOpen ? 'up' : 'down'" />
      </button>
    }
    @if (isOpen || !isFolded) {
      <horse-form-records-trackwork-calendar
        [days]="days"
        [horseFormRecordViewMode]="viewMode"
        [jockeyName]="jockeyName"
        [showInfoIcon]="hasLegend"
      />
    }
  `,
  styles: `
    button {
      display: flex;
      align-items: center;
      gap: var(--space-3);
      width: 100%;
      min-height: 36px;
      padding: 0 var(--space-3);
      border: 0;
      background: var(--card-sunk);
      color: var(--ink-soft);
      font-size: var(--text-s);
      font-variant-numeric: tabular-nums;
      white-space: nowrap;

      &:active {
        background: var(--pressed);
      }
    }

    .vet,
    .scratched,
    .void {
      color: var(--bad);
    }

    .gallop {
      color: var(--good);
    }

    .trainer {
      color: var(--warn);
    }

    app-icon {
      margin-inline-start: auto;
      color: var(--ink-faint);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DaysBetweenComponent implements OnChanges {
  @Input({ required: true }) days!: readonly HorseFormCalendarDay[];
  @Input({ required: true }) viewMode!: VIEW_MODE;
  /** Who rides the horse next. */
  @Input() jockeyName = '';
  @Input() hasLegend = false;
  @Input() isFolded = false;

  protected isOpen = false;
  /** A short rest without an event: the dates of the runs say it all. */
  protected isSilent = false;
  protected told: { name: DayKind; label: string; count: number }[] = [];

  ngOnChanges(): void {
    if (!this.isFolded) return;
    const kinds = this.days.map(kindOf);
    this.told = (Object.entries(TOLD) as [DayKind, string][])
      .map(([name, label]) => ({ name, label, count: kinds.filter((kind) => kind === name).length }))
      .filter(({ count }) => count);
    this.isSilent = !this.told.length && this.days.length <= WEEK;
  }
}
