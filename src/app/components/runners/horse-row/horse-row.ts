import { DrawingDirective } from '#app/components/controls/drawing/drawing.directive';
import { NgTemplateOutlet } from '@angular/common';
import { Directive, inject, Input, type OnChanges } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { RestOfTapsDirective } from '#app/directives/taps-beside-buttons.directive';
import { type HorseFinesseScores } from '#app/model/pros-and-cons-scores';
import { type RaceCardHorse } from '#app/model/race-card-horse';
import { type RacingNotesParam } from '#app/model/racing-notes';
import { type HorsePageParams } from '#app/providers/horses/horse-opener/horse-opener';
import { HORSE_FAV_TYPE, IN_RACE_HORSE_MENU, OrderByType } from '#app/util/enums/index';
import { HorseLinkDirective } from '#app/components/horses/horse-link/horse-link.directive';
import { AlertMarkComponent } from '#app/components/notes/alert-mark/alert-mark.component';
import { NoteMarkComponent } from '#app/components/notes/note-mark/note-mark.component';
import { noteOnRace } from '#app/components/notes/hold-to-note/noted-records';
import { RacingNotesFieldDirective } from '#app/components/notes/hold-to-note/hold-to-note.directive';
import { HorseFrameComponent } from '#app/components/runners/horse-row-frame/horse-row-frame.component';
import { HorsePriorityIconComponent } from '#app/components/runners/priority-mark/priority-mark.component';
import { MarkPopover } from '#app/components/runners/mark-popover/open-mark-popover';
import { RaceHistoryComponent } from '#app/components/runners/last-run/last-run.component';
import { OddsLinkDirective } from '#app/components/odds/odds-link/odds-link.directive';
import { RunnerOddsComponent } from '#app/components/odds/runner-odds/runner-odds.component';
import { LiveRunner } from '#app/components/runners/live-runner';
import { describeRunner, type RunnerTexts } from './runner-texts';

/** What both rows are made of. */
export const HORSE_ROW_CELLS = [
  DrawingDirective,
  AlertMarkComponent,
  HorseFrameComponent,
  HorseLinkDirective,
  HorsePriorityIconComponent,
  NgTemplateOutlet,
  NoteMarkComponent,
  OddsLinkDirective,
  RaceHistoryComponent,
  RacingNotesFieldDirective,
  RestOfTapsDirective,
  RunnerOddsComponent,
  TranslatePipe,
];

/** The base of the Chinese and the English row: a runner or reserve of a race card, or an entry. */
@Directive()
export abstract class HorseRow extends LiveRunner implements OnChanges {
  private readonly favPopover = inject(MarkPopover);

  /** The host's own record; only the user's mark is changed on it. */
  @Input() horse?: RaceCardHorse;
  @Input() isEntryCard = false;
  /** Adds the body weight, the age and the whole last run. */
  @Input() isDetailed = false;
  @Input() hasDeadHeats = false;
  @Input() selectedOrder?: OrderByType;
  /** Shows or hides the results whatever the order is; unset, they come with the order by result. */
  @Input() raceResultsShowHide?: boolean;

  /** Of the card; the horse's page asks for it. */
  @Input() raceDate?: string;
  @Input() horseScore?: HorseFinesseScores;
  @Input() overseasOddsAllCopy: readonly unknown[] | null = null;

  protected texts?: RunnerTexts;
  protected page: Partial<HorsePageParams> = {};
  /** The same, at what the horse has done. */
  protected form: Partial<HorsePageParams> = {};
  /** Of the run, once its result shows. */
  protected note?: RacingNotesParam;

  protected abstract readonly isEnglish: boolean;

  ngOnChanges(): void {
    if (this.horse) this.texts = describeRunner(this.horse, this.isEnglish);
    this.note = this.isResultShown && this.texts?.result ? noteOnRace(this.horse!) : undefined;
    const { raceDate, isEntryCard } = this;
    this.page = { raceDate, isEntryCard, isInRace: !isEntryCard };
    this.form = { ...this.page, selectedCategory: IN_RACE_HORSE_MENU.SUMMARY_N_PAST_RESULT };
  }

  /** The colours to mark the horse with. */
  protected async showHorseFavPopover(event: Event): Promise<void> {
    event.stopPropagation();
    await this.favPopover.open(this.horse!, this.page);
  }

  /** Chinese wide enough for the long wording of the last run. */
  protected get viewMode(): unknown {
    return this.isEnglish || this.responsive.isMobile() ? null : this.responsive.getCurrentViewport();
  }

  /** A horse that the user has hidden must not catch the eye. */
  protected get isHidden(): boolean {
    return this.horse?.FavType === HORSE_FAV_TYPE.HIDE;
  }

  /** Entries have no odds yet: what they have stands in full. */
  protected get hasMore(): boolean {
    return this.isDetailed || this.isEntryCard;
  }

  protected get isResultShown(): boolean {
    return this.raceResultsShowHide ?? this.selectedOrder === OrderByType.OrderBy_RaceResult;
  }
}
