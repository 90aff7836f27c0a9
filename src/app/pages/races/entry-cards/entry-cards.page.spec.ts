/*
 * Tests how EntryCardsPage copes with answers that come late, out of order or as errors. The stub
 * database holds a card request open until the test answers it by race number, and timeouts are
 * faked, so the test decides when things happen. The open() helper creates and enters the page and
 * returns functions to tap a race, let work settle and read the screen.
 */
import { CUSTOM_ELEMENTS_SCHEMA } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { IonContent, IonHeader, provideKit } from '#app/platform/kit';
import { provideTranslateService, TranslatePipe } from '@ngx-translate/core';
import { beforeEach, expect, it, vi } from 'vitest';
import { TempCustomEventService } from '#app/providers/base/event-bus/event-bus';
import { LoadingCtrlProvider } from '#app/providers/base/loading-overlay/loading-overlay';
import { NotReadComponent } from '#app/components/controls/not-read/not-read.component';
import { DbProvider } from '#app/providers/data/db';
import { DbAtStart } from '#app/providers/data/db-at-start';
import { RaceCardManagerProvider } from '#app/providers/races/race-card-manager/race-card-manager';
import { HorseMarksProvider } from '#app/providers/runners/horse-marks/horse-marks';
import { EntryCardsPage } from './entry-cards.page';

/**
 * How a test ends an open request: with a card of so many horses, or with an error.
 */
interface Answer {
  give(horses?: number): void;
  fail(): void;
}

/**
 * By race number. An entry appears when the page asks for that race, and a second request replaces
 * the first, so let the page settle before answering.
 */
let answers: Record<number, Answer>;
let raceDate: string | null;
const loading = { createCmdLoading: vi.fn(), dismissCmdLoading: vi.fn() };

beforeEach(() => {
  // Promises are left as they are; timeouts alone wait for settle().
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  vi.clearAllMocks();
  answers = {};
  raceDate = '2026-01-18';
  const getEntryCard = (_: string, raceNum: number) =>
    new Promise((resolve, reject) => {
      const give = (horses = 1) =>
        resolve({ RaceID: 100 + raceNum, RaceTitle: `Race ${raceNum}`, HorseList: Array(horses).fill({}) });
      answers[raceNum] = { give, fail: () => reject(new Error('disk')) };
    });
  const db = {
    getLastEntryRaceDate: async () => raceDate,
    // Undoes the numbering of the stub cards: ID 104 is race 4.
    getRaceNumByEntryId: async (id: number) => id - 100,
    getEntryCard,
  };
  TestBed.configureTestingModule({
    providers: [
      provideRouter([]),
      provideKit(),
      provideTranslateService(),
      { provide: DbAtStart, useValue: db },
      { provide: DbProvider, useValue: db },
      { provide: LoadingCtrlProvider, useValue: loading },
      { provide: HorseMarksProvider, useValue: { startReading: () => () => {} } },
      { provide: RaceCardManagerProvider, useValue: {} },
    ],
  });
  const imports = [IonContent, IonHeader, NotReadComponent, TranslatePipe];
  // The schema lets unknown tags such as race-tabs pass as plain elements, on which Angular sets
  // inputs as properties; activeRace() reads one there.
  TestBed.overrideComponent(EntryCardsPage, { set: { imports, schemas: [CUSTOM_ELEMENTS_SCHEMA] } });
  return () => void vi.useRealTimers();
});

async function open() {
  const fixture = TestBed.createComponent(EntryCardsPage);
  const page = fixture.componentInstance;
  vi.spyOn(page, 'resetHeader').mockReturnValue();
  fixture.detectChanges();
  Object.assign(page, { header: {} });
  // Even with a time of 0 this lets pending promises go on, and then renders what they changed.
  const settle = async (time = 0) => {
    await vi.advanceTimersByTimeAsync(time);
    fixture.detectChanges();
  };
  page.ionViewWillEnter();
  await settle();
  const element: HTMLElement = fixture.nativeElement;
  return {
    settle,
    tap: (num: number) => void page.changedRace({ payload: { RaceID: 100 + num } }),
    /** The lines of text below the header. */
    shown: () =>
      [...element.querySelectorAll('h2, strong, p, button')].map((line) => line.textContent!.trim()),
    activeRace: () =>
      (element.querySelector('race-tabs') as unknown as { activeRaceNum: number }).activeRaceNum,
  };
}

it('shows the race that was tapped last, whichever answer comes first', async () => {
  const { activeRace, settle, shown, tap } = await open();
  answers[1]!.give();
  await settle();
  expect([shown(), activeRace()]).toEqual([['Race 1'], 1]);
  tap(2);
  await settle();
  expect(shown()).toEqual([]);
  tap(3);
  await settle();
  answers[3]!.give();
  // Comes after the card of race 3 and must not take its place.
  answers[2]!.give();
  await settle();
  expect([shown(), activeRace()]).toEqual([['Race 3'], 3]);
});

it('empties the list when a race cannot be read, and lets go of the screen', async () => {
  const error = vi.spyOn(console, 'error').mockReturnValue();
  const { activeRace, settle, shown, tap } = await open();
  answers[1]!.give();
  tap(4);
  // Race 4 has no answer yet, and a second of fake time is enough for the loading overlay to be
  // asked for.
  await settle(1000);
  expect(loading.createCmdLoading).toHaveBeenCalledOnce();
  answers[4]!.fail();
  await settle();
  expect(shown()).toEqual(['entriesNotRead', 'loadAgain']);
  expect(activeRace()).toBe(4);
  // The argument must be the one the overlay was created with.
  expect(loading.dismissCmdLoading).toHaveBeenLastCalledWith(loading.createCmdLoading.mock.lastCall![0]);
  error.mockRestore();
});

it('says when entries come out once the race card has taken their place', async () => {
  const { settle, shown } = await open();
  answers[1]!.give();
  await settle();
  // The page learns that there is no date any more when it reads again on db:updated.
  raceDate = null;
  TestBed.inject(TempCustomEventService).publish('db:updated');
  await settle();
  expect(shown()).toEqual(['noEntriesYet', 'entriesComeOut']);
});

it('begins at the first race again in another language', async () => {
  const { settle, shown, tap } = await open();
  tap(4);
  await settle();
  answers[4]!.give();
  await settle();
  TestBed.inject(TempCustomEventService).publish('userSettings:changeLanguage');
  await settle();
  // Answers a new request: the one made on opening was left without an answer and has been
  // replaced.
  answers[1]!.give();
  await settle();
  expect(shown()).toEqual(['Race 1']);
});
