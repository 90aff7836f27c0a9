import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { expect, it } from 'vitest';
import { NavModalController } from '#app/providers/navigation/nav-modal/nav-modal';
import { CustomNavParamService } from '#app/providers/navigation/page-stack/go-to-page';
import { PageOpener } from './page-or-dialog';

@Component({ template: '' })
class RacePage {}

it.each([
  ['as a page', false, [{ raceID: 7 }]],
  ['as a dialog over another one', true, [RacePage, { raceID: 7 }]],
])('opens a page %s, and once for two taps', async (_, isOverDialog, expected) => {
  const opened: unknown[] = [];
  const create = async (...[page, params]: unknown[]) => ({
    // The page arrives as a promise, because `PageOpener` hands over `fetchPage` without waiting
    // for it.
    present: async () => void opened.push(await page, params),
  });
  // `push` returns the new length, so this resolves to true, like a navigation that arrived.
  const navigate = async (_: unknown, { state }: { state: unknown }) => !!opened.push(state);
  TestBed.configureTestingModule({
    providers: [
      provideRouter([{ path: 'results/:time', loadComponent: async () => RacePage }]),
      { provide: NavModalController, useValue: { isShowingModal: () => isOverDialog, create } },
      { provide: CustomNavParamService, useValue: { navigate } },
    ],
  });
  const opener = TestBed.inject(PageOpener);
  // The first call sets `isOpening` before it waits for anything, so the second returns at once.
  // Without that, `opened` would hold each entry twice.
  await Promise.all([opener.open('results', { raceID: 7 }), opener.open('results', { raceID: 7 })]);
  expect(opened).toEqual(expected);
});
