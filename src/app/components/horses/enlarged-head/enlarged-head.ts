import { Directive, EventEmitter, Input, type OnChanges, Output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '#app/components/controls/icon/icon.component';
import { HorseFigureComponent } from '#app/components/horses/horse-figure/horse-figure.component';
import { type Figure, figuresOf, placesOf } from '#app/components/horses/horse-figure/horse-figures';
import { RunnerOddsComponent } from '#app/components/odds/runner-odds/runner-odds.component';
import { describeRunner } from '#app/components/runners/horse-row/runner-texts';
import { LiveRunner } from '#app/components/runners/live-runner';
import { type HorseHeader } from '#app/model/horse-header';
import { runningStylesOf } from './running-styles';

/** What both panels are made of. */
export const ENLARGED_HEAD_PARTS = [HorseFigureComponent, IconComponent, RunnerOddsComponent, TranslatePipe];

interface Places {
  label: string;
  counts: (number | null)[];
}

/** The base of the Chinese and the English panel: the figures of a horse, large enough for tired eyes. */
@Directive()
export abstract class EnlargedHead extends LiveRunner implements OnChanges {
  /** The page's own record; its odds change in place. */
  @Input({ required: true }) horse!: HorseHeader;
  @Output() readonly closeHeaderPopup = new EventEmitter<void>();

  protected figures: (Figure & { icon?: string })[] = [];
  protected places: Places[] = [];
  protected styles: readonly { icon: string; label: string }[] = [];

  protected abstract readonly isEnglish: boolean;

  ngOnChanges(): void {
    const { horse } = this;
    const { draw, weight, allowance, rating, range, body, gear } = figuresOf(horse);
    const { hasRating, ratingIcon } = describeRunner(horse, this.isEnglish);
    const withTrend = { ...rating, icon: hasRating ? ratingIcon : undefined };
    // Here there is room to say that it weighs the same.
    const isSame = body.unit && horse.HorseWeightDifferent === '+0';
    const weighed = isSame ? { ...body, change: '+0' } : body;
    this.figures = [draw, weight, allowance, withTrend, range, weighed, gear];
    this.styles = runningStylesOf(horse);
    const career = { label: 'pastSeasonResult', counts: placesOf(horse, 'Horse') };
    const distance = { label: 'sameRaceDistance', counts: placesOf(horse, 'HorseDistance') };
    this.places = this.isEnglish ? [distance, career] : [career, distance];
  }
}
