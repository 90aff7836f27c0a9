/*
 * Shows a barrier trial with its going, its times and the days from it to a race. Whenever an
 * input changes, the texts for the template are worked out anew from the trial. The race day is
 * the input if there is one; otherwise the day of the last meeting is fetched once at the start,
 * and the count of days is read from whichever is there.
 */
import { Component, inject, Input, type OnInit, type SimpleChanges } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { describeTrial, type TrialLine } from '#app/components/records/barrier-trial-rows/trial-line';
import { FirstThreeComponent } from '#app/components/records/first-three/first-three.component';
import { MarkupDirective } from '#app/directives/markup.directive';
import { type BarrierTrialRecord } from '#app/model/barrier-trial';
import { type RaceNotesInfo } from '#app/model/racing-notes';
import { DrawNumberPipe } from '#app/pipes/draw-number.pipe';
import { DbProvider } from '#app/providers/data/db';
import { TrackConditionWithoutTrack } from '#app/util/enums/going';
import { RACING_NOTES_KEY_TYPE } from '#app/util/enums/notes';
import { LatestRequest } from '#app/util/latest-request';
import { Util } from '#app/util/util';
import { KindOfNoteComponent } from './kind-of-note.component';
import { RecordBar } from './record-bar';
import { RecordCellComponent } from './record-cell.component';

/** A barrier trial of a horse at the head of the note on it. */
@Component({
  selector: 'barrier-trial-bar',
  imports: [
    FirstThreeComponent,
    MarkupDirective,
    KindOfNoteComponent,
    RecordCellComponent,
    DrawNumberPipe,
    TranslatePipe,
  ],
  templateUrl: './trial-bar.component.html',
  styleUrl: './record-bar.scss',
})
export class BarrierTrialBarComponent extends RecordBar implements OnInit {
  private readonly db = inject(DbProvider);
  protected readonly keyType = RACING_NOTES_KEY_TYPE.TrialResult;
  /**
   * Has no value until ngOnChanges, which Angular runs before the first drawing because the trial
   * is a required input.
   */
  protected line!: TrialLine;
  /** Translation key. */
  protected going = '';
  protected batchTimes = '';
  protected ownTime = '';
  private latestMeeting: string | null = null;
  private readonly meeting = new LatestRequest();

  @Input({ required: true }) barrierTrialView!: BarrierTrialRecord;
  /** "YYYY-MM-DD": the race day that the note looks forward to; without one, that of the latest meeting. */
  @Input() raceDate?: string;

  /**
   * Runs after the first ngOnChanges, so raceDate is already set if the host gave one, and the
   * database is then not asked. A raceDate that comes later still wins, as daysToRace looks at it
   * first.
   */
  ngOnInit(): void {
    if (this.raceDate) return;
    void this.meeting.run(
      () => this.db.getLastRaceDate(),
      (day) => (this.latestMeeting = day),
    );
  }

  /**
   * Also works out the going, where a track condition without an entry becomes 'NotAvailable'.
   */
  override ngOnChanges(changes: SimpleChanges): void {
    super.ngOnChanges(changes);
    const { barrierTrialView: trial } = this;
    this.line = describeTrial(trial);
    this.going = TrackConditionWithoutTrack[trial.TrackCondition] ?? 'NotAvailable';
    this.ownTime = this.timeOf(trial.DisplayFinishTime);
    const [all, last, winner] = [
      trial.DisplayCumulativeTimeFull,
      trial.DisplayLastSectionTime,
      trial.DisplayFirstFinishTime,
    ].map((time) => this.timeOf(time));
    // Empty times drop out, and the winner's time is left out when it equals the first one. For
    // 58.90, 23.10 and 58.40 the text is "58.90 (23.10) 58.40"; if the winner's were 58.90 too,
    // "58.90 (23.10)". The no-break spaces keep it on one line.
    this.batchTimes = [all, last && `(${last})`, winner !== all && winner].filter(Boolean).join('\u00a0');
  }

  /** Below 0 for a trial after the race, not a number while the day isn't known. */
  protected get daysToRace(): number {
    const raceDate = this.raceDate ?? this.latestMeeting ?? '';
    const { createDateFromString: dateOf } = Util;
    return Util.getDaysBetween(dateOf(raceDate), dateOf(this.barrierTrialView.TrialDate));
  }

  /**
   * A distance that is missing or 0 becomes an empty text, while 1200 becomes "1200".
   */
  protected createRaceNotesInfo(): RaceNotesInfo {
    const { barrierTrialView: trial } = this;
    return {
      HorseName: trial.HorseName,
      HorseCode: trial.HorseCode,
      RaceNum: this.translate.instant('batchNo', { batchNo: trial.BatchNo }),
      ClassDisplayed: '',
      DistanceDisplayed: trial.Distance > 0 ? String(trial.Distance) : '',
      DateTimeDisplayed: trial.DisplayTrialDate,
      DateTimeShortDisplayed: trial.DisplayTrialDateMobile,
      // The bar has said it.
      RunCommentsMsg: '--',
      RaceIncidentMsg: '--',
    };
  }
}
