/*
 * Checks which view the form records start with, when a choice is stored and sent, and whether the
 * trackwork days show. Each test sets the stored value and the device, builds a new instance with
 * `open()`, and reads from `steps` what was logged, stored and sent.
 */
import { TestBed } from '@angular/core/testing';
import { beforeEach, expect, it } from 'vitest';
import { ResponsiveProvider } from '#app/providers/base/responsive/responsive';
import { DbProvider } from '#app/providers/data/db';
import { UsageTrail } from '#app/providers/navigation/usage-trail/usage-trail';
import { VIEW_MODE } from '#app/util/enums/index';
import { FormRecordsView } from './form-records-view';

const { SUMMARY, DETAIL, PROFESSION } = VIEW_MODE;

let stored: string;
let steps: string[];
let isMobile: boolean;
beforeEach(() => {
  stored = '';
  steps = [];
  isMobile = true;
});

function open(): FormRecordsView {
  const db = {
    getClientParam: async () => stored,
    // Stores one tick late: a caller that did not wait would log "sent" first. Without the `true`,
    // nothing would be sent.
    updateClientParam: async (_: string, value: number) => {
      await Promise.resolve();
      steps.push(`stored ${value}`);
      return true;
    },
    updateClientDb2Server: async () => steps.push('sent'),
  };
  TestBed.configureTestingModule({
    providers: [
      FormRecordsView,
      { provide: DbProvider, useValue: db },
      { provide: UsageTrail, useValue: { add: (...step: unknown[]) => steps.push(step.join(' ')) } },
      { provide: ResponsiveProvider, useValue: { isMobile: () => isMobile } },
    ],
  });
  return TestBed.inject(FormRecordsView);
}

// An empty value needs its own check, since `Number('')` is 0, which is SUMMARY. 7 names no view,
// so the one for the device stays.
it.each([
  ['', true, SUMMARY],
  ['', false, DETAIL],
  ['0', false, SUMMARY],
  ['2', true, PROFESSION],
  ['7', false, DETAIL],
])('starts with %j stored, on a phone: %s', async (value, phone, expected) => {
  stored = value;
  isMobile = phone;
  const view = open();
  await view.load();
  expect(view.viewMode).toBe(expected);
});

it('begins with another view than the stored one, and leaves that as it is', async () => {
  stored = String(SUMMARY);
  const view = open();
  view.begin(DETAIL);
  await view.load();
  expect([view.viewMode, steps]).toEqual([DETAIL, []]);
});

// The read starts first but ends after the choice, and must not bring DETAIL back. The second,
// equal choice adds no steps.
it('sends a choice once it is stored, and keeps it though the former one is read late', async () => {
  stored = String(DETAIL);
  const view = open();
  const reading = view.load();
  await view.changeViewMode(PROFESSION);
  await view.changeViewMode(PROFESSION);
  await reading;
  expect(view.viewMode).toBe(PROFESSION);
  expect(steps).toEqual([`changeviewmode ${PROFESSION}`, `stored ${PROFESSION}`, 'sent']);
});

it.each([
  [SUMMARY, 'phone', true, false],
  [SUMMARY, 'tablet', true, true],
  [SUMMARY, 'tablet', false, false],
  [DETAIL, 'phone', false, true],
])(
  'changes what is in sight by the first tap: view %i, %s, days on top: %s',
  (mode, device, isOnTop, areOpen) => {
    isMobile = device === 'phone';
    const view = open();
    view.begin(mode);
    view.beginsWithDays = isOnTop;
    expect(view.hasOpenDays).toBe(areOpen);
    // Turns round what shows, not the unset `areDaysOpen`: `!undefined` would leave open days
    // open.
    view.toggleDays();
    expect(view.areDaysOpen).toBe(!areOpen);
  },
);
