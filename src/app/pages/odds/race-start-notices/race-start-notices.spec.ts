/*
 * Runs RaceStartNotices against stub providers and records which pages it opens, in order. The
 * tests change what the stubs hold while show() is under way: the note state, the sign-in, the
 * result of the race and a scratched runner. A notice stays open until the test calls its close(),
 * which lets show() go on to the next one.
 */
import { TestBed } from '@angular/core/testing';
import { BehaviorSubject } from 'rxjs';
import { beforeEach, expect, it, vi } from 'vitest';
import { type FinalOddsReply } from '#protocol/odds-replies';
import { DbProvider } from '#app/providers/data/db';
import { LoginProvider } from '#app/providers/lifecycle/login/login';
import { NavModalController } from '#app/providers/navigation/nav-modal/nav-modal';
import { NotesOpener } from '#app/providers/notes/notes-opener/notes-opener';
import { AlertChoices } from '#app/providers/odds/alert-choices/alert-choices';
import { MoveAlerts } from '#app/providers/odds/move-alerts/move-alerts';
import { OddsChangeProvider } from '#app/providers/odds/odds-engine/odds-engine';
import { PoolType } from '#app/util/enums/odds';
import { AllUpHotMoneyNotificationPage } from './huge-bets.page';
import { RaceFinalPopoverPage } from './final-odds.page';
import { RaceStartNotices } from './race-start-notices';

/**
 * Not reset in beforeEach, so a test must leave it at false, or show() would wait in the next one.
 */
const isWriting = new BehaviorSubject(false);
const isSignedIn = vi.fn(() => true);
/**
 * Changed in place: the spread in the provider copies the outer object alone, so the service sees
 * these same arrays.
 */
const races = [{ RaceID: 904, IsOver: 0 }];
const wins = [{ scratched: false }, { scratched: false }];
let opened: { page: unknown; close: () => void }[];

beforeEach(() => {
  opened = [];
  races[0]!.IsOver = 0;
  wins[1]!.scratched = false;
  isSignedIn.mockReturnValue(true);
  const create = async (page: unknown) => {
    let close!: () => void;
    // Resolved by close() alone. The service waits for it before it looks for big bets.
    const closed = new Promise<object>((resolve) => (close = () => resolve({})));
    return { present: async () => opened.push({ page, close }), close, onDidDismiss: () => closed };
  };
  // Runner 2 is wins[1], so scratching that entry drops this pair.
  const pair = { poolType: PoolType.Dividend_Quinella, horseNum1: '1', horseNum2: '2' };
  const odds = {
    races,
    getRaceNumFromID: () => 1,
    racesOdds: [{ oddW: wins }],
    racesOddsKeyRecords: [{ odd: [{ ...pair, betMoney: 900, time: 0 }] }],
    settingsMore2Hr: 0,
  };
  const set = { AllUpAlertFinal: 1, AllUpAlertQMinBetAmount: 0 };
  const choices = { getSigns: async () => ({ oddAlertFinal: true }), getSet: async () => set };
  TestBed.configureTestingModule({
    providers: [
      { provide: DbProvider, useValue: { getRaceFinal: async () => ({}) } },
      { provide: OddsChangeProvider, useValue: { ...odds, getUserOddSettings: () => ({}) } },
      { provide: AlertChoices, useValue: choices },
      { provide: MoveAlerts, useValue: { ring: () => {} } },
      { provide: NavModalController, useValue: { create } },
      { provide: NotesOpener, useValue: { isOpen: isWriting } },
      { provide: LoginProvider, useValue: { isSignedIn } },
    ],
  });
});

const start = () =>
  TestBed.inject(RaceStartNotices).show({ raceId: 904, finalOdds: [{}] } as unknown as FinalOddsReply);
const pages = () => opened.map(({ page }) => page);
/**
 * A timer fires after the queued promise callbacks, so by then the service has gone as far as it
 * can without a new signal.
 */
const settle = () => new Promise((done) => setTimeout(done));

it('waits until a note is written, and opens nothing if the result is in by then', async () => {
  isWriting.next(true);
  void start();
  await settle();
  expect(pages()).toEqual([]);
  isWriting.next(false);
  await vi.waitFor(() => expect(pages()).toEqual([RaceFinalPopoverPage]));

  // Set before the first notice closes, so that the second has to wait for the note too.
  isWriting.next(true);
  opened[0]!.close();
  await settle();
  // The service looks the result up after the wait, so one that comes in during the note still
  // counts.
  races[0]!.IsOver = 1;
  isWriting.next(false);
  await settle();
  expect(pages()).toEqual([RaceFinalPopoverPage]);
});

it.each<[string, { isHere?: boolean; scratched?: boolean }, unknown[]]>([
  ['to a member', {}, [RaceFinalPopoverPage, AllUpHotMoneyNotificationPage]],
  ['to nobody who has signed out', { isHere: false }, [RaceFinalPopoverPage]],
  ['without those on a scratched runner', { scratched: true }, [RaceFinalPopoverPage]],
])('shows the big bets after the final odds %s', async (_, { isHere = true, scratched = false }, shown) => {
  wins[1]!.scratched = scratched;
  void start();
  await vi.waitFor(() => expect(opened).toHaveLength(1));
  // Changed once the first notice is up: any earlier, a sign-out would hold that one back as well.
  isSignedIn.mockReturnValue(isHere);
  opened[0]!.close();
  await settle();
  await settle();
  expect(pages()).toEqual(shown);
});
