/*
 * Renders WinPlaceComponent through TestBed and reads the result from its DOM: first the mark on
 * the win box and its strips, then the signs for overseas odds. The second group also depends on
 * the installation's lists and the stored user, which are set up before the component is created.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it, onTestFinished } from 'vitest';
import { Odd } from '#app/model/odd';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { setInstallationLists } from '#app/util/constants/run-time-values';
import { WinPlaceComponent } from './win-place.component';

// The last two columns are the class left on the win box and the classes of its strip images. An
// empty string is an image without a mark, whereas an empty list means no images at all, as when
// WinExtra is null.
it.each([
  ['a hot runner', 1, { ColourCode: 1 }, 'favourite', ['', 'favourite']],
  ['a runner without a sharp move', 1, {}, '', ['', '']],
  ['a hot runner that the user has hidden', 2, { ColourCode: 1 }, '', ['', '']],
  ['a runner that the engine does not know', 1, null, '', []],
])('marks %s in its box and on its strips', (_, FavType, WinExtra, mark, dots) => {
  const cell = TestBed.createComponent(WinPlaceComponent);
  const inputs = {
    win: new Odd(35, '3.5', 0),
    winExtra: WinExtra,
    favType: FavType,
    horse: { FavType, WinExtra, PlaceExtra: null },
    isShowGrayBottom: true,
    showForEnglishTabletOnly: true,
  };
  for (const [name, value] of Object.entries(inputs)) cell.componentRef.setInput(name, value);
  cell.detectChanges();
  const [win, place] = (cell.nativeElement as HTMLElement).querySelectorAll('.box');
  // Once "box" is taken away, nothing but the mark may remain, so an unexpected extra class fails
  // too.
  expect(win!.className.replace('box', '').trim()).toBe(mark);
  expect([...win!.querySelectorAll('.strip img')].map((dot) => dot.className)).toEqual(dots);
  // Only win odds were passed in, so the place box has to show the dashes.
  expect([win, place].map((box) => box!.querySelector('.odds')!.textContent.trim())).toEqual(['3.5', '--']);
});

it.each([
  ['nobody', [], 'win place'],
  ['the users of the installation’s list', ['55500001'], 'win-most-recommended place'],
])(
  'shows what markets abroad say at this moment to %s, and leaves a neutral sign plain',
  (_, users, signs) => {
    // Registered before the lists are changed, so they are emptied again even if an expectation
    // fails, and the next case starts without users.
    onTestFinished(() => setInstallationLists({ frequentUsers: [], reportingUsers: [] }));
    setInstallationLists({ frequentUsers: users, reportingUsers: [] });
    // Has to come before createComponent, after which TestBed no longer accepts other providers.
    TestBed.configureTestingModule({
      providers: [{ provide: CustomStorageProvider, useValue: { get: () => '55500001' } }],
    });
    const cell = TestBed.createComponent(WinPlaceComponent);
    cell.componentRef.setInput('horse', { RaceID: 1, HorseNum: 4 });
    const races = [{ raceId: 1, horses: [{ num: 4, Realtime: { w: 0, p: 0 } }] }];
    cell.componentRef.setInput('overseasOddsAllCopy', races);
    cell.detectChanges();
    // The odds engine changes its lists in place.
    races[0]!.horses[0]!.Realtime = { w: 3, p: 1 };
    // The input still holds the same array, so no input change announces the new values; this pass
    // has to find them by reading the list again.
    cell.detectChanges();
    const labels = (cell.nativeElement as HTMLElement).querySelectorAll<HTMLImageElement>('.label');
    // Reduces each image address to its file name without the extension, so that ".../win.svg"
    // becomes "win".
    expect([...labels].map(({ src }) => src.replace(/.*\/(.*)\.svg/, '$1')).join(' ')).toBe(signs);
  },
);
