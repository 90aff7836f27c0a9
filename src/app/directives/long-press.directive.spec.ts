/*
 * Plays whole touches on a button inside a long-press element, under a fake clock, and checks
 * which of long press, focus and tap come through. A second test looks at what the element holds
 * back from the browser while a pointer is down.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { LongPressDirective } from './long-press.directive';

@Component({
  imports: [LongPressDirective],
  template: `<p (appLongPress)="heard.push('long')"><button (click)="heard.push('tap')"></button></p>`,
})
class HostComponent {
  heard: string[] = [];
}

beforeEach(() => vi.useFakeTimers());
afterEach(() => vi.useRealTimers());

// Each row gives milliseconds held and pixels moved. 600 ms with 3 px passes the 500 ms limit
// within the slack of 10; 30 px ends the wait. A plain tap follows each time, to show that only
// the first lift is swallowed.
it.each([
  ['a tap', 100, 0, ['focus', 'tap', 'focus', 'tap']],
  ['a finger that rests', 600, 3, ['long', 'focus', 'tap']],
  ['a finger that moves on', 600, 30, ['focus', 'tap', 'focus', 'tap']],
])('tells %s from the tap that follows', (_, time, way, expected) => {
  const page = TestBed.createComponent(HostComponent);
  // The listeners that swallow a tap sit on the document, so the events have to pass through it.
  document.body.append(page.nativeElement);
  page.detectChanges();
  const { heard } = page.componentInstance;
  const button = (page.nativeElement as HTMLElement).querySelector('button')!;
  const point = (type: string, clientX = 0) =>
    button.dispatchEvent(new PointerEvent(type, { isPrimary: true, clientX, bubbles: true }));
  const touch = (held: number, moved = 0) => {
    point('pointerdown');
    point('pointermove', moved);
    vi.advanceTimersByTime(held);
    point('pointerup', moved);
    // `dispatchEvent` returns false once a listener has prevented the default, which here stands
    // for a focus that never comes. Without `cancelable` it would always return true.
    if (button.dispatchEvent(new MouseEvent('mousedown', { bubbles: true, cancelable: true })))
      heard.push('focus');
    button.click();
  };
  touch(time, way);
  touch(100);
  expect(heard).toEqual(expected);
});

it('keeps the browser from selecting and from its menu under a finger only', () => {
  const page = TestBed.createComponent(HostComponent);
  page.detectChanges();
  const element = (page.nativeElement as HTMLElement).querySelector('p')!;
  const answers = (pointerType: string) => {
    element.dispatchEvent(new PointerEvent('pointerdown', { isPrimary: true, pointerType }));
    const menu = new MouseEvent('contextmenu', { cancelable: true });
    element.dispatchEvent(menu);
    // Read while the pointer is still down, because lifting it clears the style.
    const { userSelect } = element.style;
    element.dispatchEvent(new PointerEvent('pointerup', { isPrimary: true, pointerType }));
    return [userSelect, menu.defaultPrevented, element.style.userSelect];
  };
  expect(answers('touch')).toEqual(['none', true, '']);
  expect(answers('mouse')).toEqual(['', false, '']);
});
