import { ChangeDetectionStrategy, Component, Input, type OnChanges, type SimpleChanges } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { RunnerOddsComponent } from '#app/components/odds/runner-odds/runner-odds.component';
import { LiveRunner } from '#app/components/runners/live-runner';
import { widthOf } from '#app/components/runners/horse-row/runner-texts';
import { RunnerMarksComponent } from '#app/components/runners/runner-marks/runner-marks.component';
import { HorseArticleRaceCardTipsPopoverComponent } from '#app/components/tips/tips-on-runner/tips-on-runner-popover.component';
import { type TipsterPick } from '#app/model/tipster-tips';
import { DrawNumberPipe } from '#app/pipes/draw-number.pipe';
import { Constants } from '#app/util/constants';
import { type FlareIcons } from '#app/util/helpers/overseas-recommendations';
import { Util } from '#app/util/util';

/**
 * A runner that a tipster picked, wherever picks show. A tap opens what else there is of it: people, colours to mark
 * it with, and the way to its page. Odds and marks are those of the host's own record, and change with it.
 */
@Component({
  selector: 'tipster-pick',
  imports: [
    HorseArticleRaceCardTipsPopoverComponent,
    RunnerMarksComponent,
    DrawNumberPipe,
    RunnerOddsComponent,
    TranslatePipe,
  ],
  templateUrl: './tipster-pick.component.html',
  styleUrl: './tipster-pick.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TipsterPickComponent extends LiveRunner implements OnChanges {
  @Input({ required: true }) horse!: TipsterPick;
  @Input({ required: true }) tipsterId!: number;
  /** How the markets abroad see it, see `overseasIcons`. */
  @Input() icons?: Partial<FlareIcons>;
  /** Some want to see the replay first: no medals for them. */
  @Input() isResultShown = true;

  /** How sure the tipster is of the race. Given it, the pick has the marks of the race card, which tell it. */
  @Input() keyRace?: number;

  protected isOpen = false;

  /** The cell is used again for the next race, but what was opened belongs to its horse. */
  ngOnChanges({ horse }: SimpleChanges): void {
    const former = horse?.previousValue as TipsterPick | undefined;
    if (former && former.HorseID !== this.horse.HorseID) this.isOpen = false;
  }

  protected get tint(): string {
    return Util.tintOf(this.horse);
  }

  protected get medal(): string | undefined {
    return this.isResultShown ? Constants.raceSmallMedalImages[(this.horse.FinishPlace ?? 0) - 1] : undefined;
  }

  /** In letters' heights, of what must stay in one line: an English name may go on below after a word. */
  protected get nameLength(): number {
    const { HorseName: name } = this.horse;
    return Constants.isEnglish() ? Math.max(...name.split(' ').map(widthOf)) : name.length;
  }

  protected get peopleLength(): number {
    const { JockeyName, TrainerName } = this.horse;
    return `${JockeyName ?? ''}${TrainerName}`.length;
  }
}
