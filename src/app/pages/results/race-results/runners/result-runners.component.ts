/*
 * Draws the frame that the views of a result share: the message when reading failed, the hint
 * about notes, and the table head. The rows come from the view itself through ng-content. What is
 * visible follows from two inputs together, the state of the request and whose runners the view
 * holds.
 */
import { Component, EventEmitter, Input, Output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { NotReadComponent } from '#app/components/controls/not-read/not-read.component';
import { HoldToNoteHintComponent } from '#app/components/notes/hold-to-note/hold-to-note-hint.component';
import { type LatestRequest } from '#app/util/latest-request';
import { HEADS } from './heads';
import { type ShownRunners } from './result-view';

/** The table around the runners of a result, with the words above its columns. */
@Component({
  selector: 'result-runners',
  imports: [HoldToNoteHintComponent, NotReadComponent, TranslatePipe],
  template: `
    @if (reading.error) {
      <not-read message="resultNotRead" (again)="again.emit()" />
    }
    @if (shown === 'current') {
      <hold-to-note-hint />
    }
    <table class="{{ shown }}" [hidden]="reading.error && shown !== 'current'">
      <thead class="sticks-below-header">
        <tr data-fits-row>
          @for (head of heads[category].slice(0, columns); track head[0]) {
            <th scope="col" [class]="head[0]">
              <span data-fits>{{ head[1] && (head[1] | translate) }}</span>
            </th>
          }
        </tr>
      </thead>
      <ng-content />
    </table>
  `,
  styleUrl: './result-runners.component.scss',
  host: { '[class.waiting]': "shown === 'none' && !reading.error" },
})
export class ResultRunnersComponent {
  /** Results, sectional times, comments, incident report. */
  @Input({ required: true }) category = 0;
  /** Where not all of them are there. */
  @Input() columns?: number;
  /**
   * Its error brings up the message with the button to try again.
   */
  @Input({ required: true }) reading!: LatestRequest;
  /**
   * After a failed reload of the same race this is still "current", so the table stays below the
   * message. With "former" or "none" an error hides it, lest the rows of another race pass for
   * this one.
   */
  @Input({ required: true }) shown!: ShownRunners;
  @Output() readonly again = new EventEmitter<void>();

  /**
   * Indexed by category, then cut to the first columns; without a number, slice(0, undefined)
   * keeps them all.
   */
  protected readonly heads = HEADS;
}
