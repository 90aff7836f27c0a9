import { ChangeDetectionStrategy, Component, inject, Input, type OnChanges } from '@angular/core';
import { Router } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { AnchoredOverlayComponent } from '#app/components/controls/anchored-overlay/anchored-overlay.component';
import { type HorseFormCalendarDay } from '#app/model/horse-form-calendar';
import { NavModalController } from '#app/providers/navigation/nav-modal/nav-modal';
import { fetchPage } from '#app/providers/navigation/page-files/page-files';
import { CustomNavParamService } from '#app/providers/navigation/page-stack/page-navigation';
import { VIEW_MODE } from '#app/util/enums/screens';
import { HorseFormCalendarPopoverComponent } from './training-day-popover.component';
import { type StripCell, stripWeeks } from './strip-weeks';

const LEGEND = 'trackwork-calendar-info';

/** The days between two runs of a horse, newest first: weeks in rows, as many side by side as there is room for. */
@Component({
  selector: 'horse-form-records-trackwork-calendar',
  imports: [AnchoredOverlayComponent, HorseFormCalendarPopoverComponent, TranslatePipe],
  templateUrl: './training-days.component.html',
  styleUrls: ['./training-days.component.scss', './day-looks.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class HorseFormRecordsTrackworkComponent implements OnChanges {
  @Input({ required: true }) days!: readonly HorseFormCalendarDay[];
  @Input() horseFormRecordViewMode: VIEW_MODE = VIEW_MODE.SUMMARY;
  /** Who rides the horse next: the gallops that this jockey rode stand out. */
  @Input() jockeyName = '';
  /** The way to the explanation of the marks. One strip of a list has it. */
  @Input() showInfoIcon = false;

  private readonly navParams = inject(CustomNavParamService);
  private readonly modals = inject(NavModalController);
  private readonly router = inject(Router);

  protected weeks: StripCell[][] = [];
  protected tapped?: { cell: StripCell; anchor: Element };

  ngOnChanges(): void {
    this.weeks = stripWeeks(this.days, this.horseFormRecordViewMode, this.jockeyName);
  }

  protected open(cell: StripCell, { currentTarget }: Event): void {
    this.tapped = { cell, anchor: currentTarget as Element };
  }

  protected async showLegend(): Promise<void> {
    if (!this.modals.ionNavRef) await this.navParams.navigate([`/${LEGEND}`]);
    else await this.modals.ionNavPush(await fetchPage(this.router, LEGEND));
  }
}
