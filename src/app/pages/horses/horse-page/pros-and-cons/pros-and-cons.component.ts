/*
 * Puts a runner's comments, grades and alert blocks on one page and holds the page's place while
 * they load. The inputs pick the horse's grades and the block to open at. In each change detection
 * pass `place.look()` runs before this component's own view is refreshed and `place.keep()` after
 * it, so the two see the page on either side of an update. `BlockPlace` and
 * `FinesseCollectionProvider` are provided here, so each instance of the component has its own
 * pair.
 */
import { NgTemplateOutlet } from '@angular/common';
import {
  type AfterViewChecked,
  Component,
  type DoCheck,
  inject,
  Input,
  type OnChanges,
  Output,
  type SimpleChanges,
  ViewChild,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { type AlertGrades } from '#app/providers/data/racing-data/queries/pros-and-cons-scores';
import { FinesseCollectionProvider } from '#app/providers/tips/pros-and-cons/pros-and-cons';
import { type FinesseCollection } from '#app/model/pros-and-cons';
import { CONS, FINESSE_CATEGORIES, type FinesseCategory } from '#app/util/constants/pros-and-cons-categories';
import { Util } from '#app/util/util';
import { FinesseAlertsComponent } from './alerts/alerts.component';
import { BlockPlace } from './block-place';
import { RunnerCommentsComponent } from './comments/runner-comments.component';

/** What is said of a runner: the tipsters' words, its grades, then each alert that speaks for or against it. */
@Component({
  selector: 'race-horse-alert-records',
  imports: [FinesseAlertsComponent, NgTemplateOutlet, RunnerCommentsComponent, TranslatePipe],
  templateUrl: './pros-and-cons.component.html',
  styleUrl: './pros-and-cons.component.scss',
  providers: [BlockPlace, FinesseCollectionProvider],
})
export class RaceHorseAlertRecordsComponent implements OnChanges, DoCheck, AfterViewChecked {
  @Input({ required: true }) raceId = 0;
  @Input({ required: true }) horseId = 0;
  /** See `RunnerCommentsComponent`. */
  @Input({ required: true }) raceHorseId?: number;
  @Input({ required: true }) raceDate = '';
  /** Of the race's runners, once they are read. */
  @Input({ required: true }) alertGrades: readonly AlertGrades[] = [];
  /** The block to open at: 1 to 5 for the runner, 6 to 10 against it. */
  @Input() selectedFinesseTab = 0;

  /**
   * Static, so it is resolved before the first change detection and `isEmpty` can read it in that
   * very pass. This holds only while the element stands outside any conditional block of the
   * template.
   */
  @ViewChild(RunnerCommentsComponent, { static: true }) private readonly comments!: RunnerCommentsComponent;
  /**
   * Has to be declared before `moved`, whose initialiser reads it.
   */
  private readonly place = inject(BlockPlace);
  /** The page has moved, though nobody has scrolled. */
  @Output() readonly moved = this.place.moved;
  protected readonly collections = inject(FinesseCollectionProvider);

  protected readonly categories = FINESSE_CATEGORIES;
  /**
   * Undefined until `alertGrades` has an entry for this horse.
   */
  protected grades?: AlertGrades;

  ngOnChanges({ horseId, selectedFinesseTab }: SimpleChanges): void {
    // Looked up on every input change, since the horse and the grades may arrive in either order.
    this.grades = this.alertGrades.find(({ HorseID }) => HorseID === this.horseId);
    if (selectedFinesseTab && this.selectedFinesseTab > 0) this.goTo(this.selectedFinesseTab);
    // The first horse is no change of runner, so only a later one makes the place wait.
    if (horseId && !horseId.firstChange) this.place.wait();
  }

  ngDoCheck(): void {
    this.place.look();
  }

  ngAfterViewChecked(): void {
    // The comments are not settled while `raceHorseId` is undefined, so the page doesn't count as
    // loaded before the runner is known.
    const isLoaded = this.comments.isSettled && !this.collections.reading.isLoading;
    this.place.keep(isLoaded);
  }

  /** Of a category's alerts: those for the runner, else those against it. 0 when there are none. */
  protected blockOf({ label, tab }: FinesseCategory): number {
    const { alertCollectionPros, alertCollectionCons } = this.collections;
    const isIn = (collections: readonly FinesseCollection[]) =>
      collections.some((collection) => collection.label === label && collection.alertMsgs.length);
    // Alerts in favour win: a category with tab 2 gives 2 if it has any, and 2 + CONS only if all
    // its messages are against. A collection without messages counts as absent.
    return isIn(alertCollectionPros) ? tab : isIn(alertCollectionCons) ? tab + CONS : 0;
  }

  goTo(block: number): void {
    this.place.goTo(block);
  }

  protected gradeIn({ weight }: FinesseCategory): string {
    // Call it only once `grades` is found; without them the lookup throws.
    return Util.getGradeIcon(this.grades![`Alert${weight}Grade`]);
  }

  protected get isEmpty(): boolean {
    const { comments, collections } = this;
    const { isLoading, error } = collections.reading;
    // Nothing is called empty while alerts are still loading or after they failed, nor before the
    // comments of this very runner have been read.
    return comments.isEmpty && !collections.hasAlertMessages && !isLoading && !error;
  }
}
