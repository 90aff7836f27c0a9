import { Component, EventEmitter, Input, Output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { type LatestRequest } from '#app/util/latest-request';
import { HEADS } from './heads';

/** The table around the runners of a result, with the words above its columns. */
@Component({
  selector: 'result-runners',
  imports: [TranslatePipe],
  template: `
    @if (reading.error) {
      <div class="ui-empty" role="alert">
        <p>{{ 'resultNotRead' | translate }}</p>
        <button type="button" class="ui-button" (click)="again.emit()">{{ 'loadAgain' | translate }}</button>
      </div>
    }
    <table [class.former]="!isCurrent">
      <thead class="sticks-below-header">
        <tr data-fits-row>
          @for (head of heads[category]; track head[0]) {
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
})
export class ResultRunnersComponent {
  /** Results, sectional times, comments, incident report. */
  @Input({ required: true }) category = 0;
  @Input({ required: true }) reading!: LatestRequest;
  /** The runners are those of the race that the page names. */
  @Input({ required: true }) isCurrent = false;
  @Output() readonly again = new EventEmitter<void>();

  protected readonly heads = HEADS;
}
