/*
 * Goes through the app in a WebKit window, where that browser is available: one journey from the
 * card to a past race and a note on it, and one about sound and new tabs, which depend on the
 * user's taps. Functions given to `app.run` work inside the page, so they get what they need as
 * arguments. The helpers below sign in, find a horse and measure the layout at two sizes.
 */
import { expect, it } from 'vitest';
import { DOWNLOADS } from '#protocol/downloads';
import { control } from './support/control';
import { prepare } from './support/fits';
import { findMisfits } from './support/misfits';
import { mostRaced } from './support/notes-editor';
import { racesOfToday, runnerBy, runnersOf } from './support/race-card';
import { accounts, serverUrl } from './support/server';
import { openInWebKit } from './support/webkit/device';
import { hasWebKit } from './support/webkit/driver';
import type { WebKitWindow } from './support/webkit/window';

it.runIf(hasWebKit)('leads from the race card to a past race, to a note on it, and back', async () => {
  const app = await openRaces();
  const horse = await findRunner(app, mostRaced());
  await fitsPhoneAndTablet(app);
  for (const [view, runners] of [
    ['Boxes', 'runner-boxes'],
    ['Simple', 'runner-list'],
  ] as const) {
    await app.tap('race-view-menu button');
    await app.tap('[role=menuitemradio]', view);
    await app.see(`page-race-cards ${runners}`);
    // Whichever view is chosen, its runners must stay above the part that belongs below them.
    expect(await app.run(isAbove, runners, 'below-the-runners')).toBe(true);
  }
  await app.tap('main-header button', 'Odds');
  await app.see('page-odds-hot-trend odds-list .row', horse);
  await fitsPhoneAndTablet(app);
  await app.tap('main-header button', 'Cards');

  await openForm(app, horse);
  await app.see('horse-form-records-race-eng');
  await fitsPhoneAndTablet(app);
  await app.tap('horse-form-records-race-eng .record');
  await app.tap('zooming-popup-eng button', 'Full result');
  await app.see('race-history-result [aria-current]', horse);
  await fitsPhoneAndTablet(app);

  // The layout check before this leaves the window at phone size, so the tablet has to be set
  // again.
  await app.resize('tablet');
  await app.tap('race-history-result [aria-current] note-mark button');
  await app.see('page-edit-racing-notes ion-title', horse);
  await app.write('page-edit-racing-notes textarea', 'Wide all the way');
  await fitsPhoneAndTablet(app);
  await app.tap('page-edit-racing-notes button', 'Save');
  // The same label is expected in the result and in the horse's form, as both show the one note.
  const mark = 'Racing notes, Yellow, words';
  await app.see('race-history-result [aria-current] note-mark button', mark);
  await app.tap('ion-header button', 'Back');
  await app.tap('horse-form-records-race-eng note-mark button', mark);
  const words = () => app.run(() => document.querySelector('textarea')?.value);
  // The note is read from the form this time, having been written from the result.
  await expect.poll(words).toBe('Wide all the way');
  await app.tap('page-edit-racing-notes button', 'Close');
  await app.tap('ion-header button', 'Back');
  await app.see('page-race-cards h3', horse);
});

it.runIf(hasWebKit)('plays on without a new tap, and opens pages in the tap itself', async () => {
  const app = await openRaces();
  // Has to be in place before the first sound, or that one would not be noted.
  await app.run(notePlaying);
  const played = () => app.run(() => (window as unknown as Played).played.join(' '));
  const stream = serverUrl + DOWNLOADS.radioStream;
  await control('radio', stream);
  await app.tap('live-streaming button', 'Play live radio');
  await app.see('live-streaming .playing');
  // Until then it would count for the next sound, too.
  await expect.poll(() => app.run(() => navigator.userActivation.isActive)).toBe(false);
  // The changed address tells the second start from the first in the list of what was played. No
  // tap comes between them.
  await control('radio', `${stream}?moved`);
  await expect.poll(played).toContain('?moved');
  // A page that is just taking all its odds anew does not hear of it.
  const moveOdds = () => control('move', `${racesOfToday().next}`, '6', '4.7', '2.1');
  // Every attempt moves the odds once more before it looks, since a single move may go unheard.
  await expect.poll(() => moveOdds().then(played), { interval: 2000 }).toContain('notification');

  await app.tap('main-header button', 'Menu');
  await app.tap('app-side-menu button', 'User guide');
  // WebKit may block a tab that is not opened within the tap, so its address is the proof that it
  // was.
  expect(await app.openedTab()).toContain(DOWNLOADS.usersGuide);

  const racesAbroad = 'SELECT COUNT(*) FROM HorseOverseasDetail Past WHERE Past.HorseID = Tonight.HorseID';
  // Ranks tonight's runners by their number of races abroad, so that the horse chosen is the one
  // most likely to offer a page about such a race.
  await openForm(app, await findRunner(app, runnerBy(`(${racesAbroad}) DESC`)));
  await app.tap('button', 'Page about the race');
  await app.tap('ion-alert button', 'Agree');
  expect(await app.openedTab()).toContain(DOWNLOADS.terms);
});

/**
 * Signs in through the form and returns once a horse is shown, so callers can tap on the card at
 * once.
 */
async function openRaces(): Promise<WebKitWindow> {
  const app = await openInWebKit();
  await app.write('input[type=tel]', accounts.main.phoneNumber);
  await app.write('input[type=password]', accounts.main.password);
  await app.tap('button', 'Sign in');
  await app.see('page-race-cards h3');
  // It covers what is below. Safari keeps files, and doesn't show it.
  await app.run(() => document.querySelector<HTMLElement>('app-nothing-kept-notice button')?.click());
  return app;
}

/** Shows its race, and returns its name. */
async function findRunner(app: WebKitWindow, { race, runner }: ReturnType<typeof runnerBy>): Promise<string> {
  // Runners are numbered from 1 and the array from 0: runner 3 is at index 2.
  const horse = runnersOf(race)[runner - 1]!;
  await app.tap('main-header .race', `Race ${race}`);
  await app.see('page-race-cards h3', horse);
  return horse;
}

/**
 * Expects the horse's race to be shown already. The tap on the chosen category opens the menu in
 * which 'Form' is found.
 */
async function openForm(app: WebKitWindow, horse: string): Promise<void> {
  await app.tap('page-race-cards h3 button', horse);
  await app.tap('horse-details-category-tabs .chosen');
  await app.tap('[role=menuitemradio]', 'Form');
}

async function fitsPhoneAndTablet(app: WebKitWindow): Promise<void> {
  // The phone comes last, so the journey goes on at that size.
  for (const size of ['tablet', 'phone'] as const) {
    await app.resize(size);
    await app.run(prepare, 100);
    // Soft, so that a misfit on the tablet does not hide one on the phone. The size stands on both
    // sides to be named in the failure.
    expect.soft({ size, misfits: await app.run(findMisfits) }).toEqual({ size, misfits: [] });
    // Undoes the preparation before the next size or step.
    await app.run(prepare, null);
  }
}

/** Runs in the page. */
function isAbove(first: string, second: string): boolean {
  const [one, other] = [first, second].map((name) => document.querySelector(`page-race-cards ${name}`)!);
  return one!.getBoundingClientRect().top < other!.getBoundingClientRect().top;
}

/**
 * The list hangs on the window because separate calls of `app.run` share nothing else.
 */
interface Played {
  played: string[];
}

/** Runs in the page: notes what the browser has agreed to play. */
function notePlaying(): void {
  const played: string[] = ((window as unknown as Played).played = []);
  const { play } = HTMLMediaElement.prototype;
  // A function and not an arrow, as `this` must be the audio or video element. The address is
  // noted after the browser's own play has succeeded; a refusal is passed on to the app and leaves
  // no entry.
  HTMLMediaElement.prototype.play = async function () {
    await play.call(this);
    played.push(this.src);
  };
}
