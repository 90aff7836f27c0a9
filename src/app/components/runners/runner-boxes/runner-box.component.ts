import { ChangeDetectionStrategy, Component, inject, Input, type OnChanges } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { HorseLinkDirective } from '#app/components/horses/horse-link/horse-link.directive';
import { AlertMarkComponent } from '#app/components/notes/alert-mark/alert-mark.component';
import { OddsLinkDirective } from '#app/components/odds/odds-link/odds-link.directive';
import { RunnerOddsComponent } from '#app/components/odds/runner-odds/runner-odds.component';
import { MarkPopover } from '#app/components/runners/mark-popover/open-mark-popover';
import { HorsePriorityIconComponent } from '#app/components/runners/priority-mark/priority-mark.component';
import { describeRunner, type RunnerTexts } from '#app/components/runners/horse-row/runner-texts';
import { type RowMark, rowMarkOf } from '#app/components/runners/horse-row-frame/swipe-to-mark';
import { LiveRunner } from '#app/components/runners/live-runner';
import { RestOfTapsDirective } from '#app/directives/taps-beside-buttons.directive';
import { type RaceCardHorse } from '#app/model/race-card-horse';
import { type RunnerReaction } from '#app/providers/data/racing-data/queries/pros-and-cons';
import { type AlertGrades } from '#app/providers/data/racing-data/queries/pros-and-cons-scores';
import { type HideTags, HorseMarksProvider } from '#app/providers/runners/horse-marks/horse-marks';
import { Constants } from '#app/util/constants';
import { REACTIONS } from '#app/util/constants/alert-reactions';
import { HORSE_FAV_TYPE } from '#app/util/enums/index';
import { HorseAlertBoxScoreGraphComponent, horseScoreGraphType } from './score-graph.component';

const HIDE_TAGS: HideTags = ['raceHorseAlertBoxsetHideHorse1', 'raceHorseAlertBoxsetHideHorse2'];

/** One horse as a box: how the finesse alerts grade it, its odds, and the user's mark by a tap on either side. */
@Component({
  selector: 'race-horse-alert-box',
  imports: [
    AlertMarkComponent,
    HorseAlertBoxScoreGraphComponent,
    HorseLinkDirective,
    HorsePriorityIconComponent,
    OddsLinkDirective,
    RestOfTapsDirective,
    RunnerOddsComponent,
    TranslatePipe,
  ],
  templateUrl: './runner-box.component.html',
  styleUrl: './runner-box.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RaceHorseAlertBoxComponent extends LiveRunner implements OnChanges {
  private readonly marks = inject(HorseMarksProvider);
  private readonly favPopover = inject(MarkPopover);

  /** The host's own record; only the user's mark is changed on it. */
  @Input({ required: true }) horse?: RaceCardHorse;
  /** Its grades, once they are read; null for a horse that has none, as one that does not run. */
  @Input() grades?: Partial<AlertGrades> | null;
  /** What the user thinks of its alerts. */
  @Input() reactions: readonly RunnerReaction[] = [];
  /** Shows the place of a race that is over instead of the colours. */
  @Input() raceResultsShowHide?: boolean;

  protected readonly REACTIONS = REACTIONS;
  protected texts?: RunnerTexts;
  /** Chinese has the draw in a ring. */
  protected isEnglish = false;
  protected bars: ReturnType<typeof barsOf> = [];

  ngOnChanges(): void {
    this.isEnglish = Constants.isEnglish();
    if (this.horse) this.texts = describeRunner(this.horse, this.isEnglish);
    this.bars = barsOf(this.grades);
  }

  /** The next colour, or back to normal for a hidden horse. Who looks for a colour taps on: no upload for each. */
  setFavHorse(): void {
    this.store(this.marks.nextColor(this.horse!, 'raceHorseAlertBoxsetFavHorse1', null));
  }

  /** A favourite loses its colour, any other horse is hidden. */
  setHideHorse(): void {
    this.store(this.marks.hide(this.horse!, HIDE_TAGS));
  }

  /** All colours at once. */
  async showHorseFavPopover(event: Event): Promise<void> {
    event.stopPropagation();
    await this.favPopover.open(this.horse!);
  }

  protected get mark(): RowMark {
    return rowMarkOf(this.horse!);
  }

  /** A horse that the user has hidden must not catch the eye. */
  protected get isHidden(): boolean {
    return this.horse?.FavType === HORSE_FAV_TYPE.HIDE;
  }

  private store(change: Promise<unknown>): void {
    // The horse has its old mark back by then, and the user has been told.
    change.catch((error) => console.error('[RaceHorseAlertBoxComponent]', error));
  }
}

/** In the order that the categories have everywhere. */
function barsOf(grades?: Partial<AlertGrades> | null): { type: number; grade?: number | null }[] {
  const { RunStyle, Workout, Horse, JockeyTrainer, Race } = horseScoreGraphType;
  const bar = (type: number, grade?: number | null) => ({
    type,
    grade: grades ? (grade ?? null) : undefined,
  });
  return [
    bar(RunStyle, grades?.AlertRunGrade),
    bar(Workout, grades?.AlertTrackworkGrade),
    bar(Horse, grades?.AlertHorseGrade),
    bar(JockeyTrainer, grades?.AlertJockeyTrainerGrade),
    bar(Race, grades?.AlertRaceGrade),
  ];
}
