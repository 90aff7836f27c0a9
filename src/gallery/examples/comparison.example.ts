/*
 * Shows the comparison table twice over the same horses and scores, first without tips and then
 * with them. The score rows are turned once into the named fields that the table takes, while the
 * horses are read again when the app's language changes. Both tables share one sort order, so
 * sorting in either reorders both.
 */
import { Component, type DoCheck } from '@angular/core';
import { RaceCardFinesseSettingComponent } from '#app/components/tips/comparison-table/comparison-table.component';
import { type RaceCardHorse } from '#app/model/race-card-horse';
import { DbProvider } from '#app/providers/data/db';
import { type FinesseScoreTable } from '#app/providers/data/racing-data/queries/pros-and-cons-scores';
import { HorseMarksProvider } from '#app/providers/runners/horse-marks/horse-marks';
import { Constants } from '#app/util/constants';
import { type OrderByType } from '#app/util/enums/index';
import { noUserFile, sampleRaceCard } from '../race-card';

/** For and against, by category. */
const SCORES = [
  [7, 1, 0, 0, 14, 2, 3, 0, 3, 1],
  [7, 0, 2, 3, 0, 0, 1, 2, 0, 0],
  [0, 3, 5, 0, 12, 10, 3, 0, 2, 3],
  [2, 2, 0, 0, 1, 0, 0, 3, 3, 0],
  [0, 0, 1, 1, 4, 3, 2, 2, 0, 2],
] as const;
/**
 * One name for each pair of columns in SCORES, in the same order; moving a name here gives its
 * scores to another category.
 */
const CATEGORIES = ['Run', 'Trackwork', 'HorseOddRating', 'JockeyTrainer', 'Race'];

/**
 * HorseMarksProvider is listed here so that it is created at this level and receives the
 * DbProvider beside it.
 */
@Component({
  selector: 'app-comparison-example',
  imports: [RaceCardFinesseSettingComponent],
  providers: [HorseMarksProvider, { provide: DbProvider, useValue: noUserFile }],
  template: `
    @for (hasTips of [false, true]; track $index) {
      <race-card-finesse-setting
        class="ui-card"
        [finesseSetting]="scores"
        [raceCardList]="horses"
        [sortOrder]="order"
        [isEnglish]="isEnglish"
        [isResultShown]="hasTips"
        [hasTips]="hasTips"
        (sortHorseByFinesse)="order = $event"
      />
    }
  `,
})
export class ComparisonExample implements DoCheck {
  /**
   * Column j belongs to category j >> 1, with Pro in even columns and Con in odd ones. In the
   * third row, column 4 gives HorseOddRatingPro 12 and column 5 gives HorseOddRatingCon 10. The
   * highest values are written by hand and match the largest Pro in each category, such as 14 for
   * the horse, so they must follow any change to SCORES. The cast turns off type checking for the
   * whole object.
   */
  protected readonly scores = {
    horseFinesseScoresList: SCORES.map((scores, i) => ({
      HorseID: i + 1,
      FinesseSettingWeightHorsePro: i ? 1 : 2,
      ...Object.fromEntries(scores.map((score, j) => [CATEGORIES[j >> 1]! + (j % 2 ? 'Con' : 'Pro'), score])),
    })),
    highestScoreList: {
      runHighestPro: 7,
      trackworkHighestPro: 5,
      horseHighestPro: 14,
      jtHighestPro: 3,
      raceHighestPro: 3,
    },
  } as unknown as FinesseScoreTable;
  protected order: OrderByType = 4;
  protected horses: RaceCardHorse[] = [];
  protected isEnglish = false;
  private language = '';

  ngDoCheck(): void {
    if (this.language === Constants.LANG_NAME) return;
    this.language = Constants.LANG_NAME;
    this.isEnglish = Constants.isEnglish();
    // Rows whose number is zero or less are left out of the comparison.
    this.horses = sampleRaceCard().filter(({ HorseNum }) => HorseNum > 0);
  }
}
