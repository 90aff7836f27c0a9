/*
 * Shows the ground, distance and going of the batch handed in, then its section times, and passes
 * the batch to RecordActions when the film button is pressed. It keeps no state of its own: the
 * times are gathered anew whenever the template asks for them.
 */
import { Component, inject, Input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { type BarrierTrialBatch } from '#app/model/barrier-trial';
import { RecordActions } from '#app/providers/records/record-actions/record-actions';
import { RaceCourse } from '#app/util/enums/course';
import { TrackConditionWithoutTrack } from '#app/util/enums/going';

/** Over which ground a batch went, and how fast; its film. */
@Component({
  selector: 'trial-head',
  imports: [TranslatePipe],
  template: `
    <h2 data-fits-row>
      <span data-fits="always">{{ RaceCourse[barrierTrial.RaceCourse] ?? '' | translate }}</span>
      <span data-fits="always">{{
        (barrierTrial.IsAllWeather ? 'allWeatherFull' : 'turfFull') | translate
      }}</span>
      <span data-fits="always">{{ barrierTrial.Distance }}{{ 'meter' | translate }}</span>
      <span data-fits="always">{{ goings[barrierTrial.TrackCondition] ?? '' | translate }}</span>
    </h2>
    <p data-fits-row [attr.aria-label]="'sectionTimes' | translate">
      @for (time of sections; track $index) {
        <span data-fits="always">{{ $last ? '(' + time + ')' : time }}</span>
      }
    </p>
    <button type="button" class="ui-button" (click)="actions.playTrial(barrierTrial)">
      <img src="./assets/imgs/ico-video-play-white.svg" alt="" />
      {{ 'trialFilm' | translate }}
    </button>
  `,
  styleUrl: './trial-head.component.scss',
})
export class TrialHeadComponent {
  protected readonly actions = inject(RecordActions);

  @Input({ required: true }) barrierTrial!: BarrierTrialBatch;

  /**
   * A template sees only the members of its component, so the enum is handed over as a field.
   */
  protected readonly RaceCourse = RaceCourse;
  protected readonly goings = TrackConditionWithoutTrack;

  /** The last one stands in brackets. */
  protected get sections(): string[] {
    const trial = this.barrierTrial;
    const times = [trial.FormattedSectionTime1, trial.FormattedSectionTime2];
    // A missing time counts as 0. The fourth is looked at only if there is a third, so a third
    // time above 0 with a fourth of 0 gives three entries, and the third one gets the brackets.
    if ((trial.SectionTime3 ?? 0) > 0) {
      times.push(trial.FormattedSectionTime3);
      if ((trial.SectionTime4 ?? 0) > 0) times.push(trial.FormattedSectionTime4);
    }
    return times;
  }
}
