import { Directive, inject, Input, type OnChanges } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { RunnerOddsComponent } from '#app/components/odds/runner-odds/runner-odds.component';
import { HorsePriorityIconComponent } from '#app/components/runners/horse-priority-icon/horse-priority-icon.component';
import { describeRunner, type RunnerTexts } from '#app/components/runners/horse-row/runner-texts';
import { LiveRunner } from '#app/components/runners/live-runner';
import { MarkPopover } from '#app/components/runners/mark-popover/open-mark-popover';
import { type HorseHeader } from '#app/model/horse-header';
import { HorseSexType } from '#app/util/enums/index';
import { Util } from '#app/util/util';
import { type Figure, type FigureName, figuresOf } from './horse-figures';

/** What both heads are made of. */
export const HORSE_HEAD_PARTS = [HorsePriorityIconComponent, RunnerOddsComponent, TranslatePipe];

/** Entries have neither draw, weight nor odds yet. */
const FIGURES: Readonly<Record<'full' | 'compact', readonly FigureName[]>> = {
  full: ['draw', 'weight', 'rating', 'body', 'gear'],
  compact: ['rating', 'range'],
};

/** The base of the Chinese and the English head of a horse's page: who it is and how good it is today. */
@Directive()
export abstract class HorseHead extends LiveRunner implements OnChanges {
  private readonly markPopover = inject(MarkPopover);

  /** The page's own record; only the user's mark is changed on it. */
  @Input() horse?: HorseHeader;
  /** Shows the compact layout. */
  @Input() isEntryCard = false;
  /** 1 for a race that was declared void: nobody is scratched from it. Null until it is known. */
  @Input() isRaceVoided: number | null = null;
  /** Letter of the horse's finesse grade, if it has one. */
  @Input() horseGradeIco = '';

  protected texts?: RunnerTexts;
  protected figures: (Figure & { name: FigureName })[] = [];
  protected records: Figure[] = [];
  protected sex = '';

  protected abstract readonly isEnglish: boolean;

  ngOnChanges(): void {
    const { horse } = this;
    if (!horse) return;
    this.texts = describeRunner(horse, this.isEnglish);
    this.sex = HorseSexType[horse.HorseSex ?? -1] ?? '';
    const all = figuresOf(horse, this.isEnglish);
    const names = FIGURES[this.isEntryCard ? 'compact' : 'full'];
    this.figures = names.map((name) => ({ name, ...all[name] }));
    this.records = [all.career, all.distance];
  }

  protected async mark(): Promise<void> {
    await this.markPopover.open(this.horse!);
  }

  /** A class with the colour of a favourite. */
  protected get tint(): string {
    return Util.getFavouriteType(this.horse!) ?? '';
  }

  protected get isScratched(): boolean {
    return this.horse!.Scratched === 1 && !this.isRaceVoided;
  }
}
