/*
 * Renders one host component that carries several directives at once and checks what each does to
 * real DOM events. Each test calls `render()` for a host of its own, fires events at its elements,
 * and then reads the host's two lists or the DOM.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideTranslateService, TranslateService } from '@ngx-translate/core';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { DirectivesModule } from './directives.module';

@Component({
  selector: 'app-host',
  imports: [DirectivesModule],
  template: `
    <div id="parent" (click)="heard.push('parent')">
      <button appClickDebounce (debounceClick)="heard.push($event)"></button>
    </div>
    <i touch-feedback></i>
    <div id="menu" appClickOutside (clickOutside)="outside.push($event.target)"><b></b></div>
    <p appMarkupKey="raceNum2" [params]="{ raceNum: '<b>3</b>' }"></p>
  `,
})
class HostComponent {
  /**
   * Takes both the parent's word and the debounced events, so one comparison also shows whether a
   * click got through to the parent.
   */
  heard: unknown[] = [];
  outside: unknown[] = [];
}

// Before `render()`, so that the timers the directives start run on the fake clock.
beforeEach(() => vi.useFakeTimers());
afterEach(() => vi.useRealTimers());

it('tells a burst of clicks once, 500 ms after the last, and keeps it from the parents', () => {
  const { page, find } = render();
  const { heard } = page.componentInstance;
  const clicks = [1, 2, 3].map((detail) => new MouseEvent('click', { detail, bubbles: true }));
  clicks.forEach((click) => {
    find('button').dispatchEvent(click);
    vi.advanceTimersByTime(100);
  });
  // The clicks fall at 0, 100 and 200 ms and the clock stands at 300. 399 more make 699, one short
  // of 200 + 500.
  vi.advanceTimersByTime(399);
  expect(heard).toEqual([]);
  vi.advanceTimersByTime(1);
  expect(heard).toEqual([clicks[2]]);

  // This click is still waiting when the page goes, so the count must stay at one.
  find('button').click();
  page.destroy();
  vi.advanceTimersByTime(1000);
  expect(heard).toHaveLength(1);
});

it('dims while touched, and is clear again when the touch turns into scrolling', () => {
  const { find } = render();
  const opacities = ['touchstart', 'touchend', 'touchstart', 'touchcancel'].map((type) => {
    find('i').dispatchEvent(new Event(type));
    return find('i').style.opacity;
  });
  expect(opacities).toEqual(['0.75', '1', '0.75', '1']);
});

it('hears taps beside the element, not those inside it', () => {
  const { page, find } = render();
  for (const selector of ['b', '#menu', 'p']) {
    find(selector).dispatchEvent(new MouseEvent('pointerdown', { bubbles: true }));
    find(selector).click();
  }
  expect(page.componentInstance.outside).toEqual([find('p')]);
});

it('shows the formatting of a dictionary text and its parameters as they read', () => {
  const { find } = render();
  // The tags from the parameter come out as text, while those of the dictionary stay an element.
  expect(find('p').innerHTML).toBe('Race <b>&lt;b&gt;3&lt;/b&gt;</b>');
});

/**
 * The dictionary is filled before the component exists, so the first change detection already
 * finds the text.
 */
function render() {
  TestBed.configureTestingModule({ providers: [provideTranslateService({ lang: 'EN' })] });
  TestBed.inject(TranslateService).setTranslation('EN', { raceNum2: 'Race <b>{{raceNum}}</b>' });
  const page = TestBed.createComponent(HostComponent);
  page.detectChanges();
  return { page, find: (selector: string): HTMLElement => page.nativeElement.querySelector(selector) };
}
