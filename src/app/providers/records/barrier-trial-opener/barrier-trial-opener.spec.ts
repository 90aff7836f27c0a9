/*
 * Opens one trial twice in the same tick, with the page stack and the dialog controller faked to
 * write what they get into one list. That list must then hold a single opening.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { expect, it } from 'vitest';
import { NavModalController } from '#app/providers/navigation/nav-modal/nav-modal';
import { CustomNavParamService } from '#app/providers/navigation/page-stack/page-navigation';
import { BarrierTrialOpener } from './barrier-trial-opener';

@Component({ template: '' })
class TrialPage {}

it.each([
  ['as a page', false, [{ barrierTrialID: 7 }]],
  ['as a dialog over another one', true, [TrialPage, { barrierTrialID: 7, isModal: true }]],
])('opens a trial %s, and once for two taps', async (_, isOverDialog, expected) => {
  const opened: unknown[] = [];
  const create = async (...[page, params]: unknown[]) => ({
    present: async () => void opened.push(page, params),
  });
  // Records the state alone, so a page leaves one entry, where a dialog leaves two: the page class
  // and its parameters.
  const navigate = async (_: unknown, { state }: { state: unknown }) => !!opened.push(state);
  TestBed.configureTestingModule({
    providers: [
      provideRouter([{ path: 'barrier-trial/:time', loadComponent: async () => TrialPage }]),
      { provide: NavModalController, useValue: { isShowingModal: () => isOverDialog, create } },
      { provide: CustomNavParamService, useValue: { navigate } },
    ],
  });
  const opener = TestBed.inject(BarrierTrialOpener);
  // Both calls start before either has finished; a second opening would add entries and fail the
  // comparison.
  await Promise.all([opener.open({ barrierTrialID: 7 }), opener.open({ barrierTrialID: 7 })]);
  expect(opened).toEqual(expected);
});
