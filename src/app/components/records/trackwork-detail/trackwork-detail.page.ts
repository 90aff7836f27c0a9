/*
 * Prepares the heading of the dialog for one calendar day: the day itself comes from the
 * navigation parameters, and its weekday and date are derived from it once, when the page is
 * created.
 */
import { Component } from '@angular/core';
import { IonHeader, IonTitle, IonToolbar } from '#app/platform/kit';
import { TranslatePipe } from '@ngx-translate/core';
import { BasePage } from '#app/baseClasses/base.page';
import { CloseNavModalButtonComponent } from '#app/components/controls/close-nav-modal-button/close-nav-modal-button.component';
import { type TrackworkCalendarDay } from '#app/model/trackwork-calendar-day';
import { WEEKDAYS } from '#app/util/helpers/dates';
import { Util } from '#app/util/util';
import { TrackworkEntryComponent } from '../trackwork-entry/trackwork-entry.component';

/** All that a horse did on one day, as a dialog. "calendarDay" is the day. */
@Component({
  selector: 'page-trackwork-detail',
  imports: [
    CloseNavModalButtonComponent,
    IonHeader,
    IonTitle,
    IonToolbar,
    TranslatePipe,
    TrackworkEntryComponent,
  ],
  templateUrl: './trackwork-detail.page.html',
  styles: `
    main {
      display: grid;
      gap: var(--space-2);
      max-height: calc(80vh - 4rem);
      padding: var(--space-2);
      overflow-y: auto;
      overscroll-behavior: contain;
    }

    strong {
      color: var(--bad);
    }
  `,
})
export class TrackworkDetailPage extends BasePage {
  /**
   * Must stay the first field, as the two below read it while they are initialised. Opened without
   * a `calendarDay`, the page would fail there.
   */
  protected readonly day = this.navParams.get<TrackworkCalendarDay>('calendarDay')!;
  /**
   * `getDay` gives 0 for Sunday, so this list has to begin with Sunday, unlike the Monday-first
   * `WEEKDAYS` of the calendar.
   */
  protected readonly weekday = WEEKDAYS[this.day.date.getDay()]!;
  protected readonly date = Util.convertDate2DDMMYY(Util.formatDateAsYYYYMMDD(this.day.date));
}
