import { Component, Input, type OnChanges } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { listed } from '#app/util/enums/enum';
import { Util } from '#app/util/util';

/** What a bar stands for. */
export const horseScoreGraphType = listed('Horse', 'JockeyTrainer', 'Workout', 'Race', 'RunStyle');

/** Translation key and picture of each, in the order of the codes. */
const CATEGORIES = [
  { label: 'OrderBy_FinesseHorse', icon: 'horse' },
  { label: 'OrderBy_FinesseJT', icon: 'jockeyTrainer' },
  { label: 'OrderBy_FinesseTrackwork', icon: 'trackwork' },
  { label: 'OrderBy_FinesseRace', icon: 'race' },
  { label: 'OrderBy_FinesseRun', icon: 'run' },
].map(({ label, icon }) => ({ label, icon: `./assets/imgs/finesse/ico-finesse-${icon}-blue.svg` }));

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
  /** An `AlertGrade`; 0 where no alert speaks for or against the runner: there is nothing to grade. */
  @Input() alertGrade = 0;

  grade = '';
  protected category = CATEGORIES[0]!;

  ngOnChanges(): void {
    this.category = CATEGORIES[this.type]!;
    this.grade = this.alertGrade ? Util.getGradeIcon(this.alertGrade) : '';
  }
}
