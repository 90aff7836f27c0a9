/*
 * Shows rows that can be swiped, with an action at either end and a button for the row itself
 * between them. Whichever of the three is pressed writes a short text to last, and the output
 * element below shows it, which proves that the press arrived.
 */
import { Component } from '@angular/core';
import { IconComponent } from '#app/components/controls/icon/icon.component';
import { SwipeRowComponent } from '#app/components/controls/swipe-row/swipe-row.component';
import { runners } from '../samples';
import { SayPipe } from '../say.pipe';

@Component({
  selector: 'app-swipe-example',
  imports: [IconComponent, SayPipe, SwipeRowComponent],
  template: `
    <div class="ui-card">
      @for (runner of runners; track runner.num) {
        <app-swipe-row>
          <button slot="start" type="button" (click)="last = 'favourite ' + runner.num">
            <app-icon name="check" />{{ ['心水', '心水', 'Favourite'] | say }}
          </button>
          <button class="row" type="button" (click)="last = 'opened ' + runner.num">
            <span class="ui-cloth">{{ runner.num }}</span>
            {{ runner.name | say }}
            <span class="ui-figure">{{ runner.win }}</span>
          </button>
          <button slot="end" class="hide" type="button" (click)="last = 'hidden ' + runner.num">
            <app-icon name="eye-off" />{{ ['隱藏', '隐藏', 'Hide'] | say }}
          </button>
        </app-swipe-row>
      }
    </div>
    <output>{{ last }}</output>
  `,
  styles: `
    .ui-card {
      overflow: hidden;
    }
    .row {
      display: flex;
      align-items: center;
      gap: var(--space-2);
      width: 100%;
      min-height: var(--row);
      padding: 0 var(--space-3);
      border: 0;
      border-bottom: 1px solid var(--line);
      background: none;
      text-align: start;
    }
    .ui-figure {
      margin-inline-start: auto;
    }
    .hide {
      --action: var(--ink-soft);
    }
  `,
})
export class SwipeExample {
  /**
   * slice copies the array, so the shared list keeps its length; the runner objects are the same
   * ones.
   */
  protected readonly runners = runners.slice(0, 3);
  /**
   * Holds just the latest press from any row: hiding the runner with num 2 gives 'hidden 2' and
   * replaces what stood there.
   */
  protected last = '';
}
