/*
 * Shows the days between two runs as a trackwork calendar, or, when folded, as a button line that
 * sums up the gap and its events. On each input change the entry gives the text of the start date
 * and, when folded, a count of events by kind. Those counts and the length of the gap decide
 * whether the line appears. The button flips isOpen, which brings in the calendar below it.
 */
import { ChangeDetectionStrategy, Component, Input, type OnChanges, type SimpleChanges } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '#app/components/controls/icon/icon.component';
import { type DayKind, kindOf } from '#app/components/records/trackwork-strip/strip-weeks';
import { HorseFormRecordsTrackworkComponent } from '#app/components/records/trackwork-strip/trackwork-strip.component';
import { type VIEW_MODE } from '#app/util/enums/index';
import { Util } from '#app/util/util';
import { type DaysEntry } from './timeline';

/**
 * In days. A folded rest of 7 without a told event gets no line, one of 8 does.
 */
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
        @if (entry.gap) {
          <span data-fits="always">{{ 'daysOnly' | translate: { days: entry.gap } }}</span>
        }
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
        [days]="entry.days"
        [horseFormRecordViewMode]="viewMode"
        [jockeyName]="jockeyName"
        [showInfoIcon]="hasLegend"
      />
    }
    @if (since && !(isFolded && isSilent)) {
      <p data-fits-row>
        <span data-fits="always">{{ 'trackworkSince' | translate: { since } }}</span>
      </p>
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

    p {
      margin: 0;
      padding: var(--space-1) var(--space-3);
      background: var(--card-sunk);
      color: var(--ink-soft);
      font-size: var(--text-s);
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
  @Input({ required: true }) entry!: DaysEntry;
  @Input({ required: true }) viewMode!: VIEW_MODE;
  /** Who rides the horse next. */
  @Input() jockeyName = '';
  @Input() hasLegend = false;
  @Input() isFolded = false;

  protected isOpen = false;
  /** A short rest without an event: the dates of the runs say it all. */
  protected isSilent = false;
  /** The day from which on its trackwork is on record, when the rest began before it. */
  protected since?: string;
  protected told: { name: DayKind; label: string; count: number }[] = [];

  ngOnChanges({ isFolded }: SimpleChanges): void {
    // Only a change of folding closes the calendar; a new entry or view mode leaves it as the
    // reader had it.
    if (isFolded) this.isOpen = false;
    const { days, gap, since } = this.entry;
    // Without a start day the missing value is passed on, and the template leaves the note out.
    this.since = since && Util.convertDate2DDMMYY(since);
    // The template reads told and isSilent only while folded, so older values may stay in them
    // here.
    if (!this.isFolded) return;
    const kinds = days.map(kindOf);
    // The order of TOLD is the order on the line. Kinds that did not occur drop out: two gallop
    // days and one vet day give a 2 for the gallops, then a 1 for the vet.
    this.told = (Object.entries(TOLD) as [DayKind, string][])
      .map(([name, label]) => ({ name, label, count: kinds.filter((kind) => kind === name).length }))
      .filter(({ count }) => count);
    // Needs told from the step above: a single event gives even a short rest its line.
    this.isSilent = !this.told.length && gap <= WEEK;
  }
}
