import { Component, Input, type OnChanges } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { FINESSE_CATEGORIES } from '#app/util/constants/pros-and-cons-categories';
import { listed } from '#app/util/enums/enum';
import { OrderByType } from '#app/util/enums/index';
import { Util } from '#app/util/util';

/** What a bar stands for. */
export const horseScoreGraphType = listed('Horse', 'JockeyTrainer', 'Workout', 'Race', 'RunStyle');

/** The category of each, in the order of the codes. */
const CATEGORIES = (['horse', 'jockeyTrainer', 'trackwork', 'race', 'run'] as const).map((name) => ({
  label: OrderByType[FINESSE_CATEGORIES.find((category) => category.name === name)!.order]!,
  icon: `./assets/imgs/finesse/ico-finesse-${name}-blue.svg`,
}));

/** The grade of a runner in one category: the better, the higher its bar. */
@Component({
  selector: 'horse-alert-box-score-graph',
  imports: [TranslatePipe],
  template: `
    <span class="bar {{ grade }}">{{ grade || '–' }}</span>
    <img [src]="category.icon" [alt]="category.label | translate" />
  `,
  styleUrl: './score-graph.component.scss',
})
export class HorseAlertBoxScoreGraphComponent implements OnChanges {
  /** A `horseScoreGraphType`. */
  @Input({ required: true }) type: number = horseScoreGraphType.Horse;
  /** An `AlertGrade`. Where no alert speaks for or against the runner it has the middle one; undefined until read. */
  @Input() alertGrade?: number | null;

  grade = '';
  protected category = CATEGORIES[0]!;

  ngOnChanges(): void {
    this.category = CATEGORIES[this.type]!;
    this.grade = this.alertGrade === undefined ? '' : Util.getGradeIcon(this.alertGrade);
  }
}
