/*
 * Lists the same past races three times, once for each view mode, using the Chinese or the English
 * row component as the language demands. The language is polled: ngDoCheck compares it with the
 * last one seen on each change detection pass and rebuilds the records and the horse only when it
 * differs.
 */
import { Component, type DoCheck } from '@angular/core';
import { HorseFormRecordsRaceComponent } from '#app/components/records/past-race-row/past-race-row-chinese.component';
import { HorseFormRecordsRaceEngComponent } from '#app/components/records/past-race-row/past-race-row-english.component';
import { type HorseFormRecord } from '#app/model/horse-form-record';
import { type HorseHeader } from '#app/model/horse-header';
import { Constants } from '#app/util/constants';
import { VIEW_MODE } from '#app/util/enums/index';
import { samplePastRaces } from '../past-races';
import { sampleRaceCard } from '../race-card';

/**
 * isShowDetails relies on VIEW_MODE being numeric, and the headings rely on its reverse mapping
 * from number to name. Index 2 marks the third record as selected in each view.
 */
@Component({
  selector: 'app-past-races-example',
  imports: [HorseFormRecordsRaceComponent, HorseFormRecordsRaceEngComponent],
  template: `
    @for (view of views; track view) {
      <h3>{{ VIEW_MODE[view] }}</h3>
      @for (record of records; track record) {
        @if (isEnglish) {
          <horse-form-records-race-eng
            [horseFormRecord]="record"
            [horseFormRecordViewMode]="view"
            [isShowDetails]="view > 0"
            [isSelected]="$index === 2"
            [horse]="horse"
          />
        } @else {
          <horse-form-records-race
            [horseFormRecord]="record"
            [horseFormRecordViewMode]="view"
            [isShowDetails]="view > 0"
            [isSelected]="$index === 2"
            [horse]="horse"
          />
        }
      }
    }
  `,
})
export class PastRacesExample implements DoCheck {
  protected readonly VIEW_MODE = VIEW_MODE;
  protected readonly views = [VIEW_MODE.SUMMARY, VIEW_MODE.DETAIL, VIEW_MODE.PROFESSION];
  protected records: HorseFormRecord[] = [];
  /**
   * Assigned in ngDoCheck, which Angular runs before it refreshes this component's template.
   */
  protected horse!: HorseHeader;
  protected isEnglish = false;
  private language = '';

  ngDoCheck(): void {
    if (this.language === Constants.LANG_NAME) return;
    this.language = Constants.LANG_NAME;
    this.isEnglish = Constants.isEnglish();
    this.records = samplePastRaces();
    const today = { JockeyWeightDifferent: '-10', LowestRating: 40, HighestRating: 71 };
    // today is spread last so that its values replace those of the second sample runner. Its range
    // of 40 to 71 is the one the sample past races carry.
    this.horse = { ...sampleRaceCard()[1]!, ...today } as HorseHeader;
  }
}
