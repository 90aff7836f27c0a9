/*
 * Walks one user through a series of consent questions and checks when a question appears and
 * where a lasting consent is kept. The dialog is a stub that presses a button by itself as soon as
 * it is presented, following `answer`. The database is a map plus a count of uploads, while
 * storage on the device is not stubbed. The steps build on each other, so their order matters.
 */
import { TestBed } from '@angular/core/testing';
import { type AlertOptions } from '#app/platform/kit';
import { AlertController } from '#app/providers/base/dialogs/dialogs';
import { provideTranslateService } from '@ngx-translate/core';
import { beforeEach, expect, it } from 'vitest';
import { DbProvider } from '#app/providers/data/db';
import { COPYRIGHT_TYPE, CopyrightManagerProvider } from './copyright-manager';

const { RACE_IMAGE, RACE_FINISH_PHOTO, NOTICE } = COPYRIGHT_TYPE;
let params: Map<string, string>;
let sent: number;
let questions: string[];
/** What the user does with the next question: the ticked boxes, or null for "cancel". */
let answer: string[] | null;

const alertCtrl = {
  create: async ({ header, buttons }: AlertOptions) => {
    let close!: (outcome: { data?: unknown }) => void;
    const closed = new Promise((resolve) => (close = resolve));
    return {
      present: async () => {
        questions.push(header!);
        const [cancel, agree] = buttons as { handler?: (ticked: unknown) => unknown }[];
        // An empty list is truthy and presses "agree" with no box ticked; only null cancels. As in
        // the real dialog, a handler that returns false keeps it open: "agree" does so and closes
        // it through `dismiss`, with the choice as data. Cancel has no handler, so it closes
        // without data.
        if ((answer ? agree : cancel)?.handler?.(answer) !== false) close({});
      },
      dismiss: async (data: unknown) => close({ data }),
      onDidDismiss: () => closed,
    };
  },
};

beforeEach(() => {
  [params, sent, questions] = [new Map(), 0, []];
  const db = {
    getClientParam: async (name: string) => params.get(name) ?? '',
    updateClientParam: async (name: string, value: string) => params.set(name, value),
    updateClientDb2Server: async () => sent++,
  };
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      { provide: AlertController, useValue: alertCtrl },
      { provide: DbProvider, useValue: db },
    ],
  });
});

it('asks again until the user ticks the box, and then only for other kinds', async () => {
  const consent = TestBed.inject(CopyrightManagerProvider);
  const ask = async (type: COPYRIGHT_TYPE, given: string[] | null) => {
    answer = given;
    const before = questions.length;
    // The entries are evaluated in order, so the questions are counted after the answer is in.
    return [await consent.agreeCopyright(type), questions.length > before];
  };
  expect(await ask(RACE_IMAGE, null)).toEqual([false, true]);
  expect(await ask(RACE_IMAGE, [])).toEqual([true, true]);
  expect([params.size, sent]).toEqual([0, 0]);
  expect(await ask(RACE_IMAGE, ['doNotRemindAgain'])).toEqual([true, true]);
  expect([params.size, sent]).toEqual([1, 1]);
  // With null, a question would be cancelled and give false; true shows that none was asked.
  expect(await ask(RACE_IMAGE, null)).toEqual([true, false]);
  expect(await ask(RACE_FINISH_PHOTO, [])).toEqual([true, true]);

  // This one is about the device, not the user.
  expect(await ask(NOTICE, ['doNotRemindAgain'])).toEqual([true, true]);
  expect(await ask(NOTICE, null)).toEqual([true, false]);
  // The notice is remembered in the device's storage, so neither the rows nor the uploads grow.
  expect([params.size, sent]).toEqual([1, 1]);
});
