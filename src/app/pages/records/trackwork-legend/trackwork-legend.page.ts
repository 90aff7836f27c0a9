/*
 * Lists marks with their meanings from two fixed tables, the second under a title for the
 * calendar. Nothing is read from the database: the template gets both tables through parts. The
 * page loads a style sheet of the trackwork strip along with its own, so the looks are defined in
 * one place for both.
 */
import { Component, inject } from '@angular/core';
import { IonContent, IonHeader, IonTitle, IonToolbar } from '#app/platform/kit';
import { TranslatePipe } from '@ngx-translate/core';
import { BackButtonComponent } from '#app/components/controls/back-button/back-button.component';
import { CustomNavParamService } from '#app/providers/navigation/page-stack/go-to-page';

/** A mark as it shows, and translation keys of what it says and means. */
interface Mark {
  /**
   * One or more words separated by spaces: a further word marks a variant, as 'gallop pair' does
   * of 'gallop'.
   */
  looks: string;
  /**
   * Empty where a sign stands in its place, so an entry needs one of the two.
   */
  label: string;
  meaning: string;
  /** Shown as it is, in place of the label. */
  sign?: string;
}

/** Of the strips between two runs, and most of them of the calendar, too. */
const MARKS: readonly Mark[] = [
  { looks: 'gallop', label: 'Gallop', meaning: 'legendGallop' },
  { looks: 'gallop pair', label: 'Gallop', meaning: 'legendPair' },
  { looks: 'gallop jockey', label: 'Gallop', meaning: 'legendJockey' },
  { looks: 'gallop trainer-rode', label: 'Gallop', meaning: 'legendTrainerRode' },
  { looks: 'gallop assistant-rode', label: 'Gallop', meaning: 'legendAssistantRode' },
  { looks: 'gallop conghua', label: 'Gallop', meaning: 'legendConghua' },
  { looks: 'work', label: '', sign: '8/1', meaning: 'legendWork' },
  { looks: 'idle', label: '', sign: '8/1', meaning: 'legendIdle' },
  { looks: 'absent', label: '', sign: '8/1', meaning: 'legendAbsent' },
  { looks: 'trial', label: 'trialShort', meaning: 'legendTrial' },
  { looks: 'race', label: 'Race', meaning: 'legendRace' },
  { looks: 'scratched', label: 'calendarScratched', meaning: 'legendScratched' },
  { looks: 'void', label: 'voidShort', meaning: 'legendVoid' },
  { looks: 'vet', label: 'calendarVet', meaning: 'legendVet' },
  { looks: 'gallop hurt', label: 'Gallop', meaning: 'legendHurt' },
  { looks: 'trainer', label: 'calendarTrainer', meaning: 'legendTrainer' },
];

/**
 * The look 'absent' is found in both tables, but with another meaning here, so an entry cannot be
 * told by its look alone.
 */
const OF_CALENDAR: readonly Mark[] = [
  { looks: 'idle coming', label: 'nextRaceDay', meaning: 'legendNextRaceDay' },
  { looks: 'idle foul', label: 'calendarFoul', meaning: 'legendFoul' },
  { looks: 'idle more', label: '', sign: '…', meaning: 'legendMore' },
  { looks: 'absent', label: '', sign: '8/1', meaning: 'legendAway' },
];

/** What the marks of a horse's trackwork mean. */
@Component({
  selector: 'page-trackwork-calendar-info',
  imports: [BackButtonComponent, IonContent, IonHeader, IonTitle, IonToolbar, TranslatePipe],
  templateUrl: './trackwork-legend.page.html',
  styleUrls: ['./trackwork-legend.page.scss', '../../../components/records/trackwork-strip/day-looks.scss'],
})
export class TrackworkCalendarInfoPage {
  /**
   * The first part has no title, so the template has to allow for its absence.
   */
  protected readonly parts = [{ marks: MARKS }, { title: 'legendOfCalendar', marks: OF_CALENDAR }];

  constructor() {
    inject(CustomNavParamService).init();
  }
}
