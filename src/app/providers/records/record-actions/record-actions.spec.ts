/*
 * Plays films through the real media opener, with its neighbours faked to write into `seen`. The
 * order of that list shows that consent comes before the notice, and the notice before the film or
 * tab.
 */
import { TestBed } from '@angular/core/testing';
import { AlertController } from '#app/providers/base/dialogs/dialogs';
import { provideTranslateService } from '@ngx-translate/core';
import { beforeEach, expect, it } from 'vitest';
import { DbProvider } from '#app/providers/data/db';
import { CopyrightManagerProvider } from '#app/providers/media/copyright-manager/copyright-manager';
import { NavModalController } from '#app/providers/navigation/nav-modal/nav-modal';
import { OutsideOpenerProvider } from '#app/providers/navigation/outside-opener/outside-opener';
import { RecordActions } from './record-actions';

/** All that the user saw, in order. */
let seen: string[];
let agrees: boolean;
/** How the notice is closed: by its button, or beside it. */
let closedBy: string;
let stored: string;

beforeEach(() => {
  [seen, agrees, closedBy, stored] = [[], true, 'play', ''];
  const db = {
    getVideoUrl: () => 'https://films.example/usual.mp4',
    getClientParam: async () => stored,
    // The assignment yields the stored value, so "true" reports success and is what the next
    // `getClientParam` returns: the notice then stays away.
    updateClientParam: async (_: string, value: string) => !!(stored = value),
    updateClientDb2Server: async () => {},
  };
  // Is dismissed at once, with the role that the test has put into `closedBy`.
  const alert = { present: async () => seen.push('notice'), onDidDismiss: async () => ({ role: closedBy }) };
  const agreeCopyright = async () => (seen.push('consent'), agrees);
  const create = async (_: unknown, { address }: { address: string }) => ({
    present: async () => seen.push(address),
  });
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      { provide: DbProvider, useValue: db },
      { provide: AlertController, useValue: { create: async () => alert } },
      { provide: CopyrightManagerProvider, useValue: { agreeCopyright } },
      { provide: NavModalController, useValue: { create } },
      { provide: OutsideOpenerProvider, useValue: { open: (page: string) => !!seen.push(`tab ${page}`) } },
    ],
  });
});

const race = { RaceDateTime: '2026-01-14 20:50:00', RaceNum: 4 };
const play = async (given = {}) => {
  // Each call lists only its own steps, while `stored` carries over from one call to the next.
  seen = [];
  const isOpen = await TestBed.inject(RecordActions).playRace({ ...race, ...given });
  return [isOpen, ...seen];
};

// A refusal ends before the notice, which is therefore still due at the second call. By the third
// it is stored as told, and the race's own `VideoUrl` goes before the usual address.
it('asks first, tells once whose film it is, then plays', async () => {
  agrees = false;
  expect(await play()).toEqual([false, 'consent']);
  agrees = true;
  expect(await play()).toEqual([true, 'consent', 'notice', 'https://films.example/usual.mp4']);
  const VideoUrl = 'https://films.example/other.mp4';
  expect(await play({ VideoUrl })).toEqual([true, 'consent', VideoUrl]);
});

// Any role but "play" makes the notice answer false, and the film's address never reaches the
// dialog.
it('plays nothing when the notice is closed by another way than its button', async () => {
  closedBy = 'backdrop';
  expect(await play()).toEqual([false, 'consent', 'notice']);
});

it('opens a page about a race abroad in a tab, after consent', async () => {
  const page = 'https://races.example/results/7';
  expect(await TestBed.inject(RecordActions).playRaceAbroad(page, '')).toBe(true);
  expect(seen).toEqual(['consent', `tab ${page}`]);
});
