/*
 * Shows a table of facts, a short list of buttons and a long virtual list in a low box. The
 * virtual list reports its scrolling through events; the constructor listens for them and writes
 * the start and the current position into the output below, where they can be read by eye or by
 * its test id.
 */
import { Component, ElementRef, ViewChild } from '@angular/core';
import { IconComponent } from '#app/components/controls/icon/icon.component';
import { VirtualListComponent } from '#app/components/controls/virtual-list/virtual-list.component';
import { whileShown } from '#app/providers/navigation/while-shown/while-shown';
import { SayPipe } from '../say.pipe';

@Component({
  selector: 'app-lists-example',
  imports: [IconComponent, SayPipe, VirtualListComponent],
  template: `
    <dl class="ui-card ui-facts">
      @for (fact of facts; track $index) {
        <div>
          <dt>{{ fact.name | say }}</dt>
          <dd>{{ fact.value }}</dd>
        </div>
      }
    </dl>
    <div class="ui-card ui-list">
      @for (setting of settings; track $index) {
        <button type="button">
          {{ setting | say }} <span class="ui-badge">A{{ $index + 1 }}</span> <app-icon name="forward" />
        </button>
      }
    </div>
    <div class="ui-card long" role="region" [attr.aria-label]="settings[0] | say">
      <app-virtual-list [items]="days" [rowHeight]="44">
        <ng-template let-day let-index="index">
          <div class="day">
            <span class="ui-figure">{{ index + 1 }}</span> {{ ['晨操', '晨操', 'Trackwork'] | say }}
            <span class="ui-figure">{{ day }}</span>
          </div>
        </ng-template>
      </app-virtual-list>
    </div>
    <output #scrolled data-testid="scrolled"></output>
  `,
  styles: `
    .ui-card {
      margin-bottom: var(--space-2);
    }
    .long {
      height: 176px;
    }
    .day {
      display: flex;
      align-items: center;
      gap: var(--space-3);
      height: 43px;
      padding: 0 var(--space-3);
      border-bottom: 1px solid var(--line);
    }
    .day :first-child {
      width: 2em;
      color: var(--ink-faint);
    }
    .day :last-child {
      margin-inline-start: auto;
    }
  `,
})
export class ListsExample {
  /**
   * Filled once the view exists, so it is read inside the scroll handler and not in the
   * constructor itself.
   */
  @ViewChild('scrolled') private readonly scrolled!: ElementRef<HTMLElement>;
  private readonly shown = whileShown();

  /**
   * Values are finished strings, shown as they stand; only the names go through the say pipe.
   */
  protected readonly facts = [
    { name: ['評分', '评分', 'Rating'], value: '87' },
    { name: ['排位體重', '排位体重', 'Body weight'], value: '1,142' },
    { name: ['獎金', '奖金', 'Prize money'], value: '$4,120,300' },
    { name: ['上賽', '上赛', 'Last run'], value: '21' },
    { name: ['馬齡', '马龄', 'Age'], value: '5' },
    { name: ['同程', '同程', 'Distance'], value: '8-2-1-1' },
  ] as const;
  protected readonly settings = [
    ['賠率提示', '赔率提示', 'Odds alerts'],
    ['文字大小', '文字大小', 'Text size'],
  ] as const;
  /**
   * 400 rows of 44 pixels come to 17,600, against a box of 176, so nearly all of them lie out of
   * sight. The text runs from 22.00 at day 0 to 27.90 at day 59 and starts again at day 60; as the
   * values repeat, the row number is what tells rows apart.
   */
  protected readonly days = Array.from({ length: 400 }, (_, day) => `${(22 + (day % 60) / 10).toFixed(2)}`);

  constructor() {
    // Shared by the two handlers below: the first stores where a scroll began, the second reads
    // it. Until a start is reported it is 0.
    let from = 0;
    this.shown.on('virtualscroll:scrollStart', ({ startY }: { startY: number }) => (from = startY));
    this.shown.on('virtualscroll:scrolling', ({ scrollTop }: { scrollTop: number }) => {
      // Writes to the element directly, so the text does not wait for change detection and no
      // binding is needed.
      this.scrolled.nativeElement.textContent = `${from} to ${scrollTop}`;
    });
  }
}
