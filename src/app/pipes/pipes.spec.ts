/*
 * Checks the pipes mostly by calling transform on a new instance with plain values. The markup
 * pipe runs in a rendered component instead, as its result counts only once Angular has bound it,
 * and the name pipe needs an injection context for its translate service.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideTranslateService, TranslateService } from '@ngx-translate/core';
import { expect, it } from 'vitest';
import { PipesModule } from './pipes.module';
import { type LastOdds } from '#app/model/last-odds';
import { CustomNumberPipe } from './custom-number.pipe';
import { ExtractRacesOddsPipe } from './extract-races-odds.pipe';
import { RemoveHorseCommentHorsePrefixCnPipe } from './remove-horse-comment-horse-prefix-cn.pipe';
import { SeasonRaceNumPipe } from './season-race-num.pipe';
import { SliceEnNamePipe } from './slice-en-name.pipe';

it('puts formatting on the page and leaves handlers and frames out', () => {
  @Component({ imports: [PipesModule], template: '<p [innerHTML]="text | sanitizeHtml"></p>' })
  class Page {
    text = '<b onclick="x()">3</b> 小時<iframe src="https://x.test"></iframe>';
  }
  const page = TestBed.createComponent(Page);
  page.detectChanges();
  expect(page.nativeElement.querySelector('p').innerHTML).toBe('<b>3</b> 小時');
});

it('shows no season number for a voided race', () => {
  // The flag counts as a number above 0: '1' voids the race, while null becomes 0 and 'no' becomes
  // NaN, which is not above 0, so 412 stays.
  const shown = [1, '1', 0, null, 'no'].map((flag) => new SeasonRaceNumPipe().transform(412, flag));
  expect(shown).toEqual(['--', '--', 412, 412, 412]);
});

it('shortens names in English only', () => {
  TestBed.configureTestingModule({ providers: [provideTranslateService({ lang: 'EN' })] });
  const pipe = TestBed.runInInjectionContext(() => new SliceEnNamePipe());
  expect([pipe.transform('Fastwind', 5), pipe.transform('Ace', 5), pipe.transform(null, 5)]).toEqual([
    'FASTW',
    'ACE',
    null,
  ]);
  // The same instance is used again, which shows that the language is read at each call and not
  // kept from the start.
  TestBed.inject(TranslateService).use('ZH_TW');
  expect(pipe.transform('Fastwind', 5)).toBe('Fastwind');
});

// The name goes with its number and the punctuation after it, as in the second case. It stays when
// 與 follows the bracket, or when it does not open the sentence.
it.each([
  ['「風馳」起步緩慢。', '起步緩慢。'],
  ['「风驰」(7)，转弯时走势外闪。', '转弯时走势外闪。'],
  ['「風馳」與「雷霆」互相碰撞。', '「風馳」與「雷霆」互相碰撞。'],
  ['起步時與「雷霆」碰撞。', '起步時與「雷霆」碰撞。'],
  ['Slow into stride.', 'Slow into stride.'],
  [null, ''],
])('drops the name that a race comment opens with: %s', (message, shown) => {
  expect(new RemoveHorseCommentHorsePrefixCnPipe().transform(message, '2026-09-06')).toBe(shown);
});

// Decimals are cut, not rounded: 10.9 gives 10. Below 10 the value passes as it came, so the text
// 9.50 keeps its last zero.
it.each([
  [9.9, '9.9'],
  [10.9, '10'],
  ['12.5', '12'],
  ['9.50', '9.50'],
])('shows odds of %s in a narrow column as %s', (odds, text) => {
  expect(new CustomNumberPipe().transform(odds)).toBe(text);
});

it("finds one runner's odds among those of all races", () => {
  const third = { odd: 35 } as LastOdds;
  // The gap at the front stands for a race without odds yet, which the search has to step over.
  const races = [undefined, { raceID: 7, oddW: [], oddP: [{}, {}, third] as LastOdds[] }];
  const find = (...asked: [number, 'oddW' | 'oddP' | '', number]) =>
    new ExtractRacesOddsPipe().transform(races, ...asked);
  expect(find(7, 'oddP', 2)).toBe(third);
  // In turn: an unknown race, race id 0, no kind of odds, and a position before the first.
  expect([find(8, 'oddP', 2), find(0, 'oddP', 2), find(7, '', 2), find(7, 'oddP', -1)]).toEqual(
    Array(4).fill(null),
  );
});
