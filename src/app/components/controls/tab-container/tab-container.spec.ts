/*
 * Tests the base of the tab strips through a small strip with three real tabs, for the items 1, 2
 * and 3. Template handlers and a subscription in `render` write into one list, `heard`, so a test
 * checks what was reported and in which order.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { BramwixTabComponent } from '#app/components/controls/tab-button/tab-button.component';
import { TabContainer } from './tab-container';

@Component({
  selector: 'app-strip',
  imports: [BramwixTabComponent],
  template: `
    @for (race of [1, 2, 3]; track race) {
      <bramwix-tab
        [payload]="race"
        [ishotTrendPage]="isOddsBoard"
        (clickedTab)="changedTab($event)"
        (dbClickedTab)="heard.push('again ' + $event.obj.payload)"
        (clickedHotTrendTab)="heard.push('odds ' + $event.horse)"
      />
    }
  `,
})
class StripComponent extends TabContainer<number> {
  isOddsBoard = false;
  heard: string[] = [];
  /**
   * The base calls these four while its own fields are set up, before the fields of this class
   * exist, so they must not read any.
   */
  getActiveBgColor(): string {
    return '#ffffff';
  }
  getActiveTextColor(): string {
    return '#ffffff';
  }
  getInactiveBgColor(): string {
    return '#ffffff';
  }
  getInactiveTextColor(): string {
    return '#ffffff';
  }
}

it('keeps one tab active, and tells a change from a second tap on the same tab', () => {
  const { strip, tap, active } = render();
  // Index 1 is item 2: the first tap selects it, the second finds it active and gives 'again 2'.
  tap(1);
  tap(1);
  // Silent, as item 2 is active already. Index 7 below has no tab and is ignored too.
  strip.selectTab(2);
  strip.selectTab(2);
  strip.selectTab(7);
  expect(strip.heard).toEqual(['selected 2', 'again 2', 'selected 3']);
  expect(active()).toEqual([3]);
});

it('reports every tap with its item on the odds board', () => {
  const { strip, tap } = render(true);
  // Makes item 1 active first, so the next tap shows that even an active tab reports 'odds 1'
  // here.
  strip.selectTab(0);
  tap(0);
  tap(1);
  expect(strip.heard).toEqual(['selected 1', 'odds 1', 'odds 2']);
});

function render(isOddsBoard = false) {
  const fixture = TestBed.createComponent(StripComponent);
  const strip = fixture.componentInstance;
  strip.isOddsBoard = isOddsBoard;
  strip.selectedTab.subscribe((tab) => strip.heard.push(`selected ${tab.payload}`));
  fixture.detectChanges();
  return {
    strip,
    tap: (index: number) => fixture.nativeElement.querySelectorAll('button')[index].click(),
    active: () => strip.tabs.filter((tab) => tab.active).map((tab) => tab.payload),
  };
}
