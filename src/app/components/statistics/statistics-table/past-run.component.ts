import { ChangeDetectionStrategy, Component, inject, Input, type OnChanges } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { FirstThreeComponent } from '#app/components/records/first-three/first-three.component';
import { describePastRace, type PastRace } from '#app/components/records/past-race-row/past-race';
import { MarkupDirective } from '#app/directives/markup.directive';
import { type HorseFormRecord } from '#app/model/horse-form-record';
import { ResultsOpener } from '#app/providers/results/results-opener/results-opener';
import { Constants } from '#app/util/constants';

/** The run behind a runner's figures: when it was, who rode, and where the horse came in. A tap opens its result. */
@Component({
  selector: 'past-run',
  imports: [FirstThreeComponent, MarkupDirective, TranslatePipe],
  templateUrl: './past-run.component.html',
  styleUrl: './past-run.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PastRunComponent implements OnChanges {
  private readonly results = inject(ResultsOpener);

  @Input({ required: true }) record!: HorseFormRecord;

  protected race!: PastRace;
  /** All but the last one. */
  protected sections = '';
  /** Translation key of a pace out of the ordinary, which makes a time better or worse than the horse. */
  protected pace = '';
  /** Which leaves room for more. */
  protected isChinese = false;

  ngOnChanges(): void {
    this.isChinese = !Constants.isEnglish();
    this.race = describePastRace(this.record);
    this.sections = this.race.sections.join(' ');
    this.pace = { red: 'fastPace', blue: 'slowPace', '': '' }[this.record.selfPaceColorDisplayed];
  }

  protected openResult(): void {
    const { RaceID: raceID, HorseID: horseID } = this.record;
    void this.results.open({ raceID, horseID });
  }
}
