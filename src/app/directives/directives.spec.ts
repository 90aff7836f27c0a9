import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideTranslateService, TranslateService } from '@ngx-translate/core';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { DirectivesModule } from './directives.module';

beforeEach(() => vi.useFakeTimers());
afterEach(() => vi.useRealTimers());

function render(template: string) {
  @Component({ selector: 'app-host', imports: [DirectivesModule], template })
  class HostComponent {
    heard: unknown[] = [];
  }
  TestBed.configureTestingModule({ providers: [provideTranslateService({ lang: 'EN' })] });
  const page = TestBed.createComponent(HostComponent);
  page.detectChanges();
  const find = (selector: string): HTMLElement => page.nativeElement.querySelector(selector);
  return { page, find, heard: page.componentInstance.heard };
}

it('tells a burst of clicks once, 500 ms after the last, and keeps it from the parents', () => {
  const { page, find, heard } = render(
    `<div (click)="heard.push('parent')"><button appClickDebounce (debounceClick)="heard.push($event)"></button></div>`,
  );
  const clicks = [1, 2, 3].map((detail) => new MouseEvent('click', { detail, bubbles: true }));
  clicks.forEach((click) => {
    find('button').dispatchEvent(click);
    vi.advanceTimersByTime(100);
  });
  vi.advanceTimersByTime(399);
  expect(heard).toEqual([]);
  vi.advanceTimersByTime(1);
  expect(heard).toEqual([clicks[2]]);

  find('button').click();
  page.destroy();
  vi.advanceTimersByTime(1000);
  expect(heard).toHaveLength(1);
});

it('dims while touched, and is clear again when the touch turns into scrolling', () => {
  const { find } = render('<i touch-feedback></i>');
  const opacities = ['touchstart', 'touchend', 'touchstart', 'touchcancel'].map((type) => {
    find('i').dispatchEvent(new Event(type));
    return find('i').style.opacity;
  });
  expect(opacities).toEqual(['0.75', '1', '0.75', '1']);
});

it('hears taps beside the element, not those inside it', () => {
  const { find, heard } = render(
    `<p></p><div appClickOutside (clickOutside)="heard.push($event.target.nodeName)"><b></b></div>`,
  );
  document.body.append(find('p').parentElement!);
  for (const selector of ['b', 'div', 'p']) {
    find(selector).dispatchEvent(new MouseEvent('pointerdown', { bubbles: true }));
    find(selector).click();
  }
  expect(heard).toEqual(['P']);
});

it('shows the formatting of a dictionary text and its parameters as they read', () => {
  const { page, find } = render(`<p appMarkupKey="raceNum2" [params]="{ raceNum: '<b>3</b>' }"></p>`);
  TestBed.inject(TranslateService).setTranslation('EN', { raceNum2: 'Race <b>{{raceNum}}</b>' });
  page.detectChanges();
  expect(find('p').innerHTML).toBe('Race <b>&lt;b&gt;3&lt;/b&gt;</b>');
});
