/*
 * Checks how TableArrangement reads, changes and stores the order of the tables, against a fake
 * database and fake toasts. An order is a text of table ids, the pinned ones before the colon and
 * the others after it. Most care goes to what must not be written: nothing over an unreadable
 * order, and no first order before the server has answered.
 */
import { TestBed } from '@angular/core/testing';
import { provideKit } from '#app/platform/kit';
import { ToastController } from '#app/providers/base/dialogs/dialogs';
import { provideTranslateService } from '@ngx-translate/core';
import { expect, it, vi } from 'vitest';
import { DbProvider } from '#app/providers/data/db';
import { StatComponent } from '#app/util/enums/index';
import { TableArrangement } from './table-arrangement';

const { JockeyDraw, QuinellaJockeyCombo, QuinellaTrainerCombo, SameDistSimple } = StatComponent;

function open(stored: () => Promise<string | null>, exchange = async () => false) {
  const db = {
    isSyncClientDb: false,
    // The outcome of the exchange lands in isSyncClientDb, the flag that keepFirstOrder looks at
    // before it stores anything.
    updateClientDb2Server: async () => void (db.isSyncClientDb = await exchange()),
    // Only the order is ever stored here; the hidden tables read as null, so none is hidden.
    findClientParam: (name: string) => (name.includes('order') ? stored() : Promise.resolve(null)),
    updateClientParam: vi.fn(async (_name: string, _text: string) => true),
  };
  const toasts = { create: vi.fn(async () => ({ present: async () => {} })) };
  TestBed.configureTestingModule({
    providers: [
      provideKit(),
      provideTranslateService(),
      TableArrangement,
      { provide: DbProvider, useValue: db },
      { provide: ToastController, useValue: toasts },
    ],
  });
  return { arrangement: TestBed.inject(TableArrangement), db, toasts };
}

// In the second case table 5 is pinned, so it leaves 4 alone before the colon and goes first after
// it. In the third, x and 99 are dropped and the ids that the text lacks are filled in.
it.each([
  ['pins on top of all', '4,1:0,2,3,5,6,7,8,9,10,11', JockeyDraw, '2,4,1:0,3,5,6,7,8,9,10,11'],
  [
    'puts back below the pinned',
    '5,4:0,1,2,3,6,7,8,9,10,11',
    QuinellaTrainerCombo,
    '4:5,0,1,2,3,6,7,8,9,10,11',
  ],
  ['loses no table that a text forgets', '4:0,x,99', JockeyDraw, '2,4:0,1,3,5,6,7,8,9,10,11'],
])('%s', async (_, stored, table, expected) => {
  const { arrangement, db } = open(async () => stored);
  await arrangement.load();
  await arrangement.changeOrder(table);
  expect(db.updateClientParam.mock.calls[0]![1]).toBe(expected);
});

it('never writes over an order that it could not read', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const { arrangement, db, toasts } = open(() => Promise.reject(new Error('locked')));
  await arrangement.load();
  // The change tries to read once more, fails again and so tells the user instead of writing.
  await arrangement.changeOrder(JockeyDraw);
  expect(db.updateClientParam).not.toHaveBeenCalled();
  expect(toasts.create).toHaveBeenCalled();
});

it.each([
  ['keeps the order of a first visit', true, null, [':0,1,2,3,4,5,6,7,8,9,10,11']],
  ['keeps what another device has chosen meanwhile', true, '4:0,1,2,3,5,6,7,8,9,10,11', []],
  ['stores no order of its own before it knows of the other devices', false, null, []],
])('%s', async (_, isReachable, onServer, expected) => {
  let stored: string | null = null;
  const { arrangement, db } = open(
    async () => stored,
    async () => {
      if (isReachable) stored = onServer;
      return isReachable;
    },
  );
  await arrangement.load();
  // The service does not await keepFirstOrder in load, so a turn of the timer lets it finish
  // before the writes are counted.
  await new Promise((resolve) => setTimeout(resolve));
  expect(db.updateClientParam.mock.calls.map(([, text]) => text)).toEqual(expected);
});

it('shows what comes from another device once it has come', async () => {
  let stored: string | null = null;
  // The assignment is also the answer: a text that is not empty turns into true, an exchange that
  // worked.
  const { arrangement } = open(
    async () => stored,
    async () => !!(stored = '4:0,1,2,3,5,6,7,8,9,10,11'),
  );
  await arrangement.load();
  expect(arrangement.tables![0]).toBe(SameDistSimple);
  await vi.waitFor(() => expect(arrangement.tables![0]).toBe(QuinellaJockeyCombo));
});

it('asks the server once for each visit, though a failed exchange tells of news, too', async () => {
  // Each load in here finds isAsked set already and starts no further exchange. Without that flag
  // the calls would climb until the limit of 9.
  const exchange = vi.fn(async () => {
    // As the page does when it hears of them. An end, should it go on for ever.
    if (exchange.mock.calls.length < 9) void arrangement.load();
    return false;
  });
  const { arrangement } = open(async () => null, exchange);
  await arrangement.load();
  await new Promise((resolve) => setTimeout(resolve));
  expect(exchange).toHaveBeenCalledTimes(1);
});
