/*
 * Shows the sample runners in the shared table style, inside a frame that can take keyboard focus
 * so that a wide table can be scrolled without a mouse. The data is fixed, and SayPipe picks the
 * words for the names and jockeys.
 */
import { Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { runners } from '../samples';
import { SayPipe } from '../say.pipe';

/**
 * The row of runner 2 is shown as selected. For the other rows the expression gives null, which
 * makes Angular remove aria-selected instead of writing false. The styles use Sass syntax, so the
 * build must compile inline styles as Sass and be able to find odds-marks.
 */
@Component({
  selector: 'app-runners-example',
  imports: [SayPipe, TranslatePipe],
  template: `
    <div class="ui-card ui-table-frame" tabindex="0" role="region" aria-label="Runners">
      <table class="ui-table">
        <thead>
          <tr>
            <th class="ui-stay">{{ 'horse' | translate }}</th>
            <th>{{ 'jockey' | translate }}</th>
            <th class="ui-figure">{{ ['檔', '档', 'Draw'] | say }}</th>
            <th class="ui-figure">{{ ['負磅', '负磅', 'Wt'] | say }}</th>
            <th class="ui-figure">{{ ['獨贏', '独赢', 'Win'] | say }}</th>
          </tr>
        </thead>
        <tbody>
          @for (runner of runners; track runner.num) {
            <tr [attr.aria-selected]="runner.num === 2 || null">
              <td class="ui-stay">
                <span class="ui-cloth">{{ runner.num }}</span> {{ runner.name | say }}
              </td>
              <td>{{ runner.jockey | say }}</td>
              <td class="ui-figure">{{ runner.draw }}</td>
              <td class="ui-figure">{{ runner.weight }}</td>
              <td class="ui-figure">
                <span [class]="runner.mark">{{ runner.win }}</span>
              </td>
            </tr>
          }
        </tbody>
      </table>
    </div>
  `,
  styles: `
    @use 'odds-marks';

    td:first-child {
      white-space: nowrap;
    }
  `,
})
export class RunnersExample {
  protected readonly runners = runners;
}
