import { ChangeDetectionStrategy, Component, inject, Input, type OnChanges } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { AnchoredOverlayComponent } from '#app/components/controls/anchored-overlay/anchored-overlay.component';
import { type HorseFormCalendarDay } from '#app/model/horse-form-calendar';
import { PageOpener } from '#app/providers/navigation/page-or-dialog/page-or-dialog';
import { VIEW_MODE } from '#app/util/enums/screens';
import { HorseFormCalendarPopoverComponent } from './trackwork-day-popover.component';
import { type StripCell, stripWeeks } from './strip-weeks';

/** The days between two runs of a horse, newest first: weeks in rows, as many side by side as there is room for. */
@Component({
  selector: 'horse-form-records-trackwork-calendar',
  imports: [AnchoredOverlayComponent, HorseFormCalendarPopoverComponent, TranslatePipe],
  templateUrl: './trackwork-strip.component.html',
  styleUrls: ['./trackwork-strip.component.scss', './day-looks.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '[class.withRiders]': 'horseFormRecordViewMode === VIEW_MODE.PROFESSION' },
})
export class HorseFormRecordsTrackworkComponent implements OnChanges {
  @Input({ required: true }) days!: readonly HorseFormCalendarDay[];
  @Input() horseFormRecordViewMode: VIEW_MODE = VIEW_MODE.SUMMARY;
  /** Who rides the horse next: the gallops that this jockey rode stand out. */
  @Input() jockeyName = '';
  /** The way to the explanation of the marks. One strip of a list has it. */
  @Input() showInfoIcon = false;

  private readonly pages = inject(PageOpener);

  protected readonly VIEW_MODE = VIEW_MODE;
  protected weeks: StripCell[][] = [];
  protected tapped?: { cell: StripCell; anchor: Element };

  ngOnChanges(): void {
    this.weeks = stripWeeks(this.days, this.horseFormRecordViewMode, this.jockeyName);
  }

  protected open(cell: StripCell, { currentTarget }: Event): void {
    this.tapped = { cell, anchor: currentTarget as Element };
  }

  protected showLegend(): void {
    void this.pages.open('trackwork-calendar-info', {});
  }
}
