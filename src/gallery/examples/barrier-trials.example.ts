/*
 * Draws one past race with the barrier trials beneath it, once in the summary view and once in the
 * detail view, so that the columns of both kinds of row can be compared. The samples are built in
 * ngDoCheck and kept until the app's language changes; both views read the same race and the same
 * trials.
 */
import { Component, type DoCheck } from '@angular/core';
import { HorseFormRecordsBarrierTrialComponent } from '#app/components/records/barrier-trial-rows/barrier-trial-rows.component';
import { HorseFormRecordsRaceComponent } from '#app/components/records/past-race-row/past-race-row-chinese.component';
import { type BarrierTrialRecord } from '#app/model/barrier-trial';
import { type HorseFormRecord } from '#app/model/horse-form-record';
import { Constants } from '#app/util/constants';
import { VIEW_MODE } from '#app/util/enums/index';
import { sampleTrials } from '../barrier-trials';
import { samplePastRaces } from '../past-races';

/** Trials stand among races, in the same columns. */
@Component({
  selector: 'app-barrier-trials-example',
  imports: [HorseFormRecordsBarrierTrialComponent, HorseFormRecordsRaceComponent],
  template: `
    @for (view of views; track view) {
      <h3>{{ VIEW_MODE[view] }}</h3>
      <horse-form-records-race
        [horseFormRecord]="race"
        [horseFormRecordViewMode]="view"
        [isShowDetails]="view > 0"
      />
      <horse-form-records-barrier-trial [barrierTrials]="trials" [isShowDetails]="view > 0" />
    }
  `,
})
export class BarrierTrialsExample implements DoCheck {
  /**
   * A template cannot reach an import, so the enum is held as a field. Looking it up by value
   * gives the heading its name.
   */
  protected readonly VIEW_MODE = VIEW_MODE;
  protected readonly views = [VIEW_MODE.SUMMARY, VIEW_MODE.DETAIL];
  protected race!: HorseFormRecord;
  protected trials: BarrierTrialRecord[] = [];
  private language = '';

  ngDoCheck(): void {
    // This hook runs on every change detection pass. Leaving early keeps the same objects for the
    // rows, instead of handing them new inputs each time.
    if (this.language === Constants.LANG_NAME) return;
    this.language = Constants.LANG_NAME;
    // Takes the second sample, so samplePastRaces has to give at least two.
    this.race = samplePastRaces()[1]!;
    this.trials = sampleTrials();
  }
}
