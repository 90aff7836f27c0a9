/*
 * Shows the finesse table of one race from two sources: the scores come from a loader that belongs
 * to this component instance, the runners and the chosen order from the shared race card state. A
 * new race id starts a load with that id, while the two topics and the retry button start one
 * without it. Nothing is sorted here: a wish for another order goes out through `sorted`.
 */
import {
  Component,
  EventEmitter,
  inject,
  Input,
  type OnChanges,
  Output,
  type SimpleChanges,
} from '@angular/core';
import { NotReadComponent } from '#app/components/controls/not-read/not-read.component';
import { RaceCardFinesseSettingComponent } from '#app/components/tips/comparison-table/comparison-table.component';
import { whileShown } from '#app/providers/navigation/while-shown/while-shown';
import { RaceCardManagerProvider } from '#app/providers/races/race-card-manager/race-card-manager';
import { type OrderByType } from '#app/util/enums/index';
import { ComparisonScoresLoader } from './comparison-scores-loader';

/** The runners side by side. Their scores are read while this view shows, and anew when the database has changed. */
@Component({
  selector: 'race-comparison',
  imports: [NotReadComponent, RaceCardFinesseSettingComponent],
  providers: [ComparisonScoresLoader],
  template: `
    @if (loader.hasFailed) {
      <not-read message="finesseNotRead" (again)="loader.load()" />
    }
    @if (loader.isReady) {
      <race-card-finesse-setting
        [finesseSetting]="loader.scores"
        [raceCardList]="state.raceCardList"
        [sortOrder]="state.selectedOrder"
        [isEnglish]="isEnglish"
        [isResultShown]="isResultShown"
        [hasTips]="hasTips"
        (sortHorseByFinesse)="sorted.emit($event)"
      />
    }
  `,
})
export class RaceComparisonComponent implements OnChanges {
  protected readonly state = inject(RaceCardManagerProvider);
  protected readonly loader = inject(ComparisonScoresLoader);

  @Input({ required: true }) raceId!: number;
  @Input({ required: true }) isEnglish = false;
  @Input({ required: true }) isResultShown = false;

  /** The order of a column was asked for. */
  @Output() readonly sorted = new EventEmitter<OrderByType>();

  constructor() {
    const shown = whileShown();
    for (const topic of ['db:updated', 'dataChanged:finesse'] as const)
      shown.on(topic, () => this.loader.load());
  }

  /**
   * One runner with a grade is enough; an empty list gives false.
   */
  protected get hasTips(): boolean {
    return this.state.raceCardList.some(({ TipsGrade }) => TipsGrade);
  }

  /**
   * Angular calls this before the first render too, so the first load starts here. A change of the
   * other inputs alone, such as the language, reads no scores again.
   */
  ngOnChanges({ raceId }: SimpleChanges): void {
    if (raceId) void this.loader.load(this.raceId);
  }
}
