/*
 * Drives the marker with real clicks against a database that only logs, and checks the picker's
 * position by itself. A tap changes the row that the test holds, so each test can compare three
 * things: the item shown as pressed, the fields of the row, and what went to the store. The
 * buttons are addressed by index: 0 to 5 are the colours, 6 is the hidden eye.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { expect, it } from 'vitest';
import { DbProvider } from '#app/providers/data/db';
import {
  type MarkedHorse,
  type MarkSummary,
  summaryOf,
} from '#app/providers/runners/horse-marks/horse-marks';
import { HORSE_FAV_TYPE } from '#app/util/enums/index';
import { placePicker } from './place-colour-picker';
import { HorseFavComponent } from './mark-button.component';

function render(horse: MarkedHorse | MarkSummary, inputs: Record<string, unknown>) {
  const stored: unknown[] = [];
  const db = {
    // One horse is logged as [type, color], several as [count, type, color], so that a mark for
    // many shows up as a single entry.
    storeHorsePreferences: async (horses: MarkedHorse[], type: number, color: number) =>
      void stored.push(horses.length > 1 ? [horses.length, type, color] : [type, color]),
    getEntryHorsePreferences: async () => [],
    updateClientDb2Server: async () => {},
  };
  TestBed.configureTestingModule({
    providers: [provideTranslateService(), { provide: DbProvider, useValue: db }],
  });
  const marker = TestBed.createComponent(HorseFavComponent);
  for (const [name, value] of Object.entries({ horse, ...inputs })) marker.componentRef.setInput(name, value);
  marker.detectChanges();
  const items = () => [...(marker.nativeElement as HTMLElement).querySelectorAll('button')];
  const tap = async (item: number) => {
    items()[item]!.click();
    // The click hands no promise back, so the fixture has to settle before the view is drawn
    // again; otherwise the old mark would be read.
    await marker.whenStable();
    marker.detectChanges();
  };
  // Index of the first pressed item, or -1 when none is pressed.
  const chosen = () => items().findIndex((item) => item.getAttribute('aria-pressed') === 'true');
  return { stored, tap, chosen };
}

it.each([{ inPopover: true }, { isOneline: true, favColor: 0 }])(
  'with %o, yellow, yellow again and yellow once more give yellow, none and yellow',
  async (layout) => {
    const horse: MarkedHorse = { RaceID: 1, HorseID: 7, FavType: 1, favColor: -1 };
    const { stored, tap, chosen } = render(horse, layout);
    const seen: unknown[] = [];
    for (let i = 0; i < 3; i++) {
      await tap(0);
      seen.push([chosen(), horse.FavType, horse.favColor]);
    }
    expect(seen).toEqual([
      [0, 0, 0],
      [-1, 1, -1],
      [0, 0, 0],
    ]);
    // The second entry is [1, 0], not [1, -1]: taking a colour away still passes the tapped colour
    // on to the store, while the row itself ends at -1.
    expect(stored).toEqual([
      [0, 0],
      [1, 0],
      [0, 0],
    ]);
  },
);

it('hides a favourite without its colour, and shows it again', async () => {
  const horse: MarkedHorse = { RaceID: 1, HorseID: 7, FavType: 0, favColor: 5 };
  const { stored, tap, chosen } = render(horse, { inPopover: true });
  await tap(6);
  expect([chosen(), horse.FavType, horse.favColor]).toEqual([6, 2, -1]);
  await tap(6);
  expect(stored).toEqual([
    [2, -1],
    [1, -1],
  ]);
});

it('marks all runners of a jockey alike, in one store', async () => {
  const { FAV, NORMAL, HIDE } = HORSE_FAV_TYPE;
  const marks = [{ FavType: FAV, favColor: 2 }, { FavType: NORMAL }, { FavType: HIDE }];
  // The index serves as HorseID, which gives the three runners the ids 0, 1 and 2.
  const runners: MarkedHorse[] = marks.map((mark, HorseID) => ({ RaceID: 1, HorseID, ...mark }));
  const { stored, tap, chosen } = render(summaryOf(runners), {
    isOneline: true,
    favAllPopupDetails: runners,
  });
  // They differ, so no colour is theirs.
  expect(chosen()).toBe(-1);
  const seen: unknown[] = [];
  // Colour 2 twice, then the eye twice: the first tap of each pair sets the mark on all three, the
  // second takes it away. This works only if the summary is renewed after every store, since the
  // next tap is judged by it.
  for (const item of [2, 2, 6, 6]) {
    await tap(item);
    seen.push([chosen(), ...runners.map((row) => [row.FavType, row.favColor].join())]);
  }
  expect(seen).toEqual([
    [2, '0,2', '0,2', '0,2'],
    [-1, '1,-1', '1,-1', '1,-1'],
    [6, '2,-1', '2,-1', '2,-1'],
    [-1, '1,-1', '1,-1', '1,-1'],
  ]);
  expect(stored.length).toBe(4);
  expect(stored[0]).toEqual([3, 0, 2]);
});

const phone = { width: 390, height: 844 };
// On this phone a marker counts as about 16.96 wide. At left 200 its middle is 208.48, which puts
// the picker at 126.48. At top 700 the picker would end near 879, past the limit of 839, so it
// goes above. At left 360 it is held at 221, and the pointer moves to 141.48 to stay on the
// marker.
it.each([
  ['below the marker', { top: 300, left: 200 }, { left: 126.5, top: 317 }, { left: 76, isTop: true }],
  ['above it at the foot', { top: 700, left: 200 }, { left: 126.5, top: 555 }, { left: 76, isTop: false }],
  ['inside the window', { top: 300, left: 360 }, { left: 221, top: 317 }, { left: 141.5, isTop: true }],
])('opens the picker %s', (_, marker, position, pointerPos) => {
  const place = placePicker(marker, phone, true);
  // To the nearest half, so 126.48 is compared as 126.5.
  const round = (value: number) => Math.round(value * 2) / 2;
  expect({ left: round(place.position.left), top: round(place.position.top) }).toEqual(position);
  expect({ ...place.pointerPos, left: round(place.pointerPos.left) }).toEqual(pointerPos);
});
