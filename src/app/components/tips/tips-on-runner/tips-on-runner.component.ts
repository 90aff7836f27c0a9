/*
 * Lists who picks one runner, from the RaceTips of a component above it. Which race that holds is
 * settled by the host's call to open(); without a provider above, the injection fails.
 */
import { Component, inject, Input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { NotReadComponent } from '#app/components/controls/not-read/not-read.component';
import { TipsterLineComponent } from '#app/components/tips/tipster-line/tipster-line.component';
import { type HorsePredictionArticlePopover } from '#app/model/race-analyses';
import { TipsterTextOpener } from '#app/providers/tips/tipster-text-opener/tipster-text-opener';
import { RaceTips } from './race-tips';

/** Who picks a runner, and why. The host provides the `RaceTips`. */
@Component({
  selector: 'tips-on-runner',
  imports: [NotReadComponent, TipsterLineComponent, TranslatePipe],
  templateUrl: './tips-on-runner.component.html',
  styleUrl: './tips-on-runner.component.scss',
})
export class TipsOnRunnerComponent {
  @Input({ required: true }) horseId?: number;
  /** Whose words come first. */
  @Input() tipsterId?: number;

  protected readonly race = inject(RaceTips);
  protected readonly texts = inject(TipsterTextOpener);

  /** From 1, in the tipster's order. */
  protected placeOf({ horses }: HorsePredictionArticlePopover): number {
    // findIndex gives -1 for a runner that is not among the picks, so the third pick yields 2 + 1
    // = 3 and a missing one 0.
    return horses.findIndex(({ HorseID }) => HorseID === this.horseId) + 1;
  }
}
