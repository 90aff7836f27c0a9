/*
 * Draws the place of a runner, as a medal where there is an image for it and as text otherwise,
 * and the mark of the user's note beside it.
 */
import { ChangeDetectionStrategy, Component, Input } from '@angular/core';
import { NoteMarkComponent } from '#app/components/notes/note-mark/note-mark.component';
import { type RacingNotesParam } from '#app/model/racing-notes';
import { type RunnerInResult } from '#app/providers/data/racing-data/queries/race-results';
import { Constants } from '#app/util/constants';

/** Where a runner came in, or why it did not, and what the user has noted on its run. */
@Component({
  selector: 'runner-place',
  imports: [NoteMarkComponent],
  template: `
    @let medal = medals[(runner.finishPlace ?? 0) - 1];
    <span data-fits="always" [class.word]="!runner.finishPlace">
      {{ runner.isDeadHeat ? '=' : '' }}
      @if (medal) {
        <img [src]="medal" [alt]="runner.place" />
      } @else {
        {{ runner.place }}
      }
    </span>
    <note-mark [record]="note" />
  `,
  styles: `
    span {
      display: inline-flex;
      align-items: center;
      font-size: var(--text-l);
      font-weight: var(--bold);
    }

    /* "DISQ" */
    .word {
      color: var(--ink-soft);
      font-size: 0.6875rem;
    }

    img {
      width: 1.375rem;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RunnerPlaceComponent {
  /**
   * The medal is found at finishPlace - 1: a winner takes index 0. Without a finishing place the
   * index is -1, which finds nothing, so the text of the place appears in the smaller style for
   * words. Places beyond the images fall back to text as well.
   */
  @Input({ required: true }) runner!: RunnerInResult;
  @Input({ required: true }) note!: RacingNotesParam;
  /**
   * In order of place, the first for the winner.
   */
  protected readonly medals = Constants.raceSmallMedalImages;
}
