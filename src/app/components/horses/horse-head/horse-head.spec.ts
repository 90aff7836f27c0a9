/*
 * Runs the Chinese and the English head of a horse's page through the same checks. The first test
 * puts them in a host page and changes the odds inside the horse it already holds; the second
 * creates each head directly and looks at the racing alert and the import type.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { By } from '@angular/platform-browser';
import { provideTranslateService } from '@ngx-translate/core';
import { expect, it, vi } from 'vitest';
import { LongPressDirective } from '#app/directives/long-press.directive';
import { type HorseHeader } from '#app/model/horse-header';
import { Odd } from '#app/model/odd';
import { provideKit } from '#app/platform/kit';
import { DbProvider } from '#app/providers/data/db';
import { RacingAlertOpener } from '#app/providers/notes/racing-alert-opener/racing-alert-opener';
import { HORSE_FAV_TYPE } from '#app/util/enums/index';
import { type HorseHead } from './horse-head';
import { InRaceHorseDetailMenuInfoHeaderComponent } from './horse-head-chinese.component';
import { InRaceHorseDetailHeaderEngComponent } from './horse-head-english.component';

/**
 * The order counts: the second test expects its results Chinese first, then English.
 */
const HEADS = [InRaceHorseDetailMenuInfoHeaderComponent, InRaceHorseDetailHeaderEngComponent];

/** Looked at in each pass, as a page is. */
@Component({
  imports: HEADS,
  template: `
    @if (isEnglish) {
      <in-race-horse-detail-header-eng [horse]="horse" [isRaceVoided]="0" />
    } @else {
      <in-race-horse-detail-menu-info-header [horse]="horse" [isRaceVoided]="0" />
    }
  `,
})
class PageComponent {
  isEnglish = false;
  /**
   * One object for the whole test, so the input of the head never gets a new reference.
   */
  readonly horse = {
    HorseName: '風鈿',
    DateOfBirth: '2020-08-18 00:00:00',
    FavType: HORSE_FAV_TYPE.NORMAL,
    Win: new Odd(35, '3.5', 0),
    Place: new Odd(14, '1.4', 0),
  } as unknown as HorseHeader;
}

it.each([false, true])(
  'follows odds that change in place, also in the panel over it, English: %s',
  (isEnglish) => {
    TestBed.configureTestingModule({
      providers: [provideKit(), provideTranslateService(), { provide: DbProvider, useValue: {} }],
    });
    // The language is set before the first pass, so only the head under test is ever created.
    const page = TestBed.createComponent(PageComponent);
    page.componentInstance.isEnglish = isEnglish;
    const { horse } = page.componentInstance;
    /** Of the head, and of the panel. */
    const odds = () => {
      // Each reading starts with a pass from the page, so an OnPush head shows new odds only if it
      // was marked for it.
      page.detectChanges();
      const cells = ['section :is(runner-odds, win-place .odds)', 'dl.odds runner-odds'];
      // A closed panel has no match and gives `undefined`.
      return cells.map((cell) => document.querySelector(cell)?.textContent.trim());
    };
    expect(odds()).toEqual(['3.5', undefined]);
    const head = page.debugElement.query(By.directive(LongPressDirective));
    // Calls the listener directly, without waiting for a real press.
    head.triggerEventHandler('appLongPress');
    expect(odds()).toEqual(['3.5', '3.5']);
    // Replaces `Win` within the same horse, so `ngOnChanges` does not run again; head and panel
    // must both go from 3.5 to 3.2.
    horse.Win = new Odd(32, '3.2', 0);
    expect(odds()).toEqual(['3.2', '3.2']);
  },
);

it('leads from the order of a reserve among the entries to its racing alert, and names the import type in English', () => {
  const open = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      provideKit(),
      provideTranslateService(),
      { provide: DbProvider, useValue: {} },
      { provide: RacingAlertOpener, useValue: { open } },
    ],
  });
  const horse = { HorseID: 7, HorseNum: -2, StandByOrder: 2, HorseName: '風鈿', HorseImportType: 'PPG' };
  // Both heads share one `open`, so its calls add up across the loop.
  const facts = HEADS.map((head) => {
    const fixture = TestBed.createComponent<HorseHead>(head);
    for (const [name, value] of Object.entries({ horse, isEntryCard: true, isRaceVoided: 0 }))
      fixture.componentRef.setInput(name, value);
    fixture.detectChanges();
    const host = fixture.nativeElement as HTMLElement;
    host.querySelector<HTMLButtonElement>('h2 button')!.click();
    return host.querySelector('.facts')!.textContent.includes('PPG');
  });
  // One call for each head, with the `HorseID` alone.
  expect(open.mock.calls).toEqual([[7], [7]]);
  expect(facts).toEqual([false, true]);
});
