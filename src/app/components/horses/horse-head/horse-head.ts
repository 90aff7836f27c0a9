import {
  Directive,
  EventEmitter,
  inject,
  Input,
  type OnChanges,
  Output,
  type SimpleChanges,
  ViewChild,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { AnchoredOverlayComponent } from '#app/components/controls/anchored-overlay/anchored-overlay.component';
import { IconComponent } from '#app/components/controls/icon/icon.component';
import { HorseDetialHeaderZoomingComponent } from '#app/components/horses/enlarged-head/enlarged-head-chinese.component';
import { HorseDetialHeaderZoomingEngComponent } from '#app/components/horses/enlarged-head/enlarged-head-english.component';
import { HorseFigureComponent } from '#app/components/horses/horse-figure/horse-figure.component';
import { type Figure, type FigureName, figuresOf } from '#app/components/horses/horse-figure/horse-figures';
import { HorseDetailsMoreInfoPopoverComponent } from '#app/components/horses/more-facts/more-facts.component';
import { AlertMarkComponent } from '#app/components/notes/alert-mark/alert-mark.component';
import { RunnerOddsComponent } from '#app/components/odds/runner-odds/runner-odds.component';
import { WinPlaceComponent } from '#app/components/odds/win-place/win-place.component';
import { HorsePriorityIconComponent } from '#app/components/runners/priority-mark/priority-mark.component';
import { describeRunner, type RunnerTexts } from '#app/components/runners/horse-row/runner-texts';
import { LiveRunner } from '#app/components/runners/live-runner';
import { MarkPopover } from '#app/components/runners/mark-popover/open-mark-popover';
import { LongPressDirective } from '#app/directives/long-press.directive';
import { type HorseHeader } from '#app/model/horse-header';
import { RacingAlertOpener } from '#app/providers/notes/racing-alert-opener/racing-alert-opener';
import { HorseSexType } from '#app/util/enums/index';
import { Util } from '#app/util/util';

/** What both heads are made of. */
export const HORSE_HEAD_PARTS = [
  AlertMarkComponent,
  AnchoredOverlayComponent,
  HorseDetailsMoreInfoPopoverComponent,
  HorseDetialHeaderZoomingComponent,
  HorseDetialHeaderZoomingEngComponent,
  HorseFigureComponent,
  HorsePriorityIconComponent,
  IconComponent,
  LongPressDirective,
  RunnerOddsComponent,
  TranslatePipe,
  WinPlaceComponent,
];

/** Entries have neither draw, weight nor odds yet. */
const FIGURES: Readonly<Record<'full' | 'compact', readonly FigureName[]>> = {
  full: ['draw', 'weight', 'rating', 'body', 'gear', 'range'],
  compact: ['rating', 'range'],
};

const ALWAYS = 3;

/** The base of the Chinese and the English head of a horse's page: who it is and how good it is today. */
@Directive()
export abstract class HorseHead extends LiveRunner implements OnChanges {
  private readonly markPopover = inject(MarkPopover);
  protected readonly alerts = inject(RacingAlertOpener);

  /** The page's own record; only the user's mark is changed on it. */
  @Input() horse?: HorseHeader;
  /** Shows the compact layout. */
  @Input() isEntryCard = false;
  /** 1 for a race that was declared void: nobody is scratched from it. Null until it is known. */
  @Input() isRaceVoided: number | null = null;
  /** How the race ended for the horse, in the place of its silks. */
  @Input() isResultShown = false;
  /** Letter of the horse's finesse grade, if it has one. */
  @Input() horseGradeIco = '';

  /** What the markets abroad think of the runners. English alone has it beside the odds. */
  @Input() overseasOdds: WinPlaceComponent['overseasOddsAllCopy'] = null;
  /** A tap on the English odds leads to those of the whole race. */
  @Input() hasWayToOdds = false;
  @Output() readonly oddsTapped = new EventEmitter<void>();

  @ViewChild('enlarged') private readonly enlarged?: LiveRunner;

  protected texts?: RunnerTexts;
  /** Those that are always there, then as many as there is room for. */
  protected figures: (Figure & { name: FigureName; fits: 'always' | null })[] = [];
  protected records: Figure[] = [];
  protected sex = '';
  protected isEnlarged = false;
  protected showsMore = false;

  protected abstract readonly isEnglish: boolean;

  ngOnChanges({ horse: change }: SimpleChanges): void {
    const { horse } = this;
    if (change && change.previousValue?.HorseID !== horse?.HorseID) this.isEnlarged = this.showsMore = false;
    if (!horse) return;
    this.texts = describeRunner(horse, this.isEnglish);
    this.sex = HorseSexType[horse.HorseSex ?? -1] ?? '';
    const all = figuresOf(horse);
    const names = FIGURES[this.isEntryCard ? 'compact' : 'full'];
    this.figures = names.map((name, i) => ({ name, ...all[name], fits: i < ALWAYS ? 'always' : null }));
    this.records = [all.career, all.distance];
  }

  /** What is opened over the head is passed over together with it. */
  override ngDoCheck(): void {
    super.ngDoCheck();
    this.enlarged?.ngDoCheck();
  }

  protected async mark(): Promise<void> {
    await this.markPopover.open(this.horse!, null);
  }

  /** As "R2", of an entered horse that stands by for a place in the race. */
  protected get reserve(): string {
    const { StandByOrder: order } = this.horse!;
    return this.isEntryCard && order ? `R${order}` : '';
  }

  /** A class with the colour of a favourite. */
  protected get tint(): string {
    return Util.getFavouriteType(this.horse!) ?? '';
  }

  /** On one of its runs. Entries in English leave the room to the long names. */
  protected get hasNote(): boolean {
    return this.horse!.HasPriorityNPreferenceReminder === 1 && !(this.isEnglish && this.isEntryCard);
  }

  /** A class that tells, in English, whether the notes speak for the horse or against it. */
  protected get notedSide(): string {
    const isForHorse = this.horse!.IsPriorityNPreferenceProsReminder;
    if (!this.isEnglish || !this.hasNote || isForHorse === null) return '';
    return isForHorse ? 'for' : 'against';
  }

  protected get isScratched(): boolean {
    return this.horse!.Scratched === 1 && !this.isRaceVoided;
  }
}
