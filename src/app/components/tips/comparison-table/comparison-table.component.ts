import { Component, EventEmitter, Input, type OnChanges, Output, type SimpleChanges } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { type RaceCardHorse } from '#app/model/race-card-horse';
import { type FinesseScoreTable } from '#app/providers/data/racing-data/queries/pros-and-cons-scores';
import { FINESSE_CATEGORIES, type FinesseCategory } from '#app/util/constants/pros-and-cons-categories';
import { OrderByType } from '#app/util/enums/index';
import { Util } from '#app/util/util';
import { WeightsButtonComponent } from '#app/components/tips/pros-and-cons-weight/weights-button.component';
import { cellsOf, type FinesseCell } from './comparison-columns';
import { ComparisonLineComponent } from './comparison-line.component';

/**
 * Sets the runners of a race side by side: what speaks for and against each, as the finesse alerts have it and the
 * user weighs them. The highest score of each column catches the eye.
 */
@Component({
  selector: 'race-card-finesse-setting',
  imports: [ComparisonLineComponent, WeightsButtonComponent, TranslatePipe],
  templateUrl: './comparison-table.component.html',
  styleUrl: './comparison-table.component.scss',
  host: { '[class.english]': 'isEnglish', '[class.withTips]': 'hasTips' },
})
export class RaceCardFinesseSettingComponent implements OnChanges {
  /** None when it could not be read: the runners and their odds show all the same. */
  @Input({ required: true }) finesseSetting: FinesseScoreTable | null = null;
  /** In the order of the page, which knows nothing of the scores of a column. */
  @Input({ required: true }) raceCardList: readonly RaceCardHorse[] = [];
  @Input() sortOrder: OrderByType = OrderByType.OrderBy_HorseNum;
  @Input() isEnglish = false;
  @Input() isResultShown = false;
  /** Somebody has written about the race: a column tells how many picked each runner. */
  @Input() hasTips = false;

  /** Asks for another order. */
  @Output() readonly sortHorseByFinesse = new EventEmitter<OrderByType>();

  protected readonly columns = FINESSE_CATEGORIES;
  protected readonly OrderByType = OrderByType;
  protected readonly none: readonly FinesseCell[] = [];
  protected horses: readonly RaceCardHorse[] = [];
  /** The user counts some alerts twice. */
  protected hasDoubled = false;
  /** The user lets nothing count there, which is why nobody scores. */
  protected leftOut: readonly FinesseCategory[] = [];
  protected cells = new Map<number, readonly FinesseCell[]>();

  ngOnChanges({ finesseSetting }: SimpleChanges): void {
    if (finesseSetting) this.take(this.finesseSetting);
    this.horses = this.inOrder();
  }

  private take(scores: FinesseScoreTable | null): void {
    this.cells = scores ? cellsOf(scores) : new Map();
    const anyone = scores?.horseFinesseScoresList[0];
    this.leftOut = FINESSE_CATEGORIES.filter(({ include }) => anyone?.[include] === false);
    const styles = [...this.cells.values()].flat().map(({ proStyle, conStyle }) => proStyle + conStyle);
    this.hasDoubled = styles.some((style) => style.includes('doubled'));
  }

  /** A second tap on a column goes back to the numbers. */
  protected sort(order: OrderByType): void {
    this.sortOrder = order === this.sortOrder ? OrderByType.OrderBy_HorseNum : order;
    this.sortHorseByFinesse.emit(this.sortOrder);
  }

  /** That of the page, unless it is by one of the columns: the best come first there, and scratched horses last. */
  private inOrder(): readonly RaceCardHorse[] {
    const { sortOrder, raceCardList } = this;
    const column = FINESSE_CATEGORIES.findIndex(({ order }) => order === sortOrder);
    const isByTips = sortOrder === OrderByType.OrderBy_FinesseScore;
    if (column < 0 && !isByTips) return raceCardList;
    const lines = raceCardList.map((horse) => ({
      horse,
      pro: this.cells.get(horse.HorseID)?.[column]?.pro,
      // 0 is no grade, and 1 the best.
      tips: horse.TipsGrade || null,
    }));
    const keys = ['horse.Scratched', isByTips ? 'tips' : '-pro', 'horse.HorseNum'];
    return Util.sortByKeys(lines, keys).map(({ horse }) => horse);
  }
}
