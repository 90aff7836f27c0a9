/*
 * Walks a page's ticked tabs through three steps of a run and compares the views shown, in order,
 * with those expected. Real storage holds the ticks, and the page is played by a variable and two
 * callbacks.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { Constants } from '#app/util/constants';
import { AutomationSettingPages } from '#app/util/enums/index';
import { AutoNavigationProvider } from './auto-navigation';
import { TickedTabs } from './ticked-tabs';

const { Horse, Odds } = AutomationSettingPages;
/**
 * Finesse is 0, so a view must be compared with undefined and not tested for truth.
 */
const VIEWS = { Finesse: 0, Trackwork: 2, Pedigree: 4 };

it.each([
  ['those ticked, and the first again for the next race', ['Finesse', 'Pedigree'], 2, [0, 4, 0, 4]],
  ['the only one, without a move', ['Trackwork'], 2, [2]],
  ['the page as it is when none is ticked', [], 2, []],
  ['nothing of a tab that the page has no more', ['Films', 'Pedigree'], 0, [4]],
])('shows %s', (_, tabs, start, expected) => {
  // The entry for another page comes first, to show that tabs are looked up by page.
  TestBed.inject(CustomStorageProvider).set(Constants.STORAGE_KEY_AUTOMATION_FEATURES, [
    { page: Odds, tabs: ['Trackwork'] },
    { page: Horse, tabs },
  ]);
  const ticked = TestBed.inject(TickedTabs);
  expect(ticked.first(Horse, VIEWS)).toBeUndefined();
  // Any defined value counts as a run under way, so no timer is needed.
  TestBed.inject(AutoNavigationProvider).automationInterval = 1 as never;
  let shown: number = ticked.first(Horse, VIEWS) ?? start;
  const seen = tabs.length ? [shown] : [];
  // With views 0 and 4 ticked, the steps show 4, 0 and 4. A lone tab is already on screen, so
  // nothing is added.
  for (let step = 0; step < 3; step++)
    ticked.showNext(
      Horse,
      VIEWS,
      (view) => view === shown,
      (view) => seen.push((shown = view)),
    );
  expect(seen).toEqual(expected);
});
