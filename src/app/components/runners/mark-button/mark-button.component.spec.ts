import { TestBed } from '@angular/core/testing';
import { LoadingController } from '@ionic/angular';
import { provideTranslateService } from '@ngx-translate/core';
import { expect, it } from 'vitest';
import { DbProvider } from '#app/providers/data/db';
import { type MarkedHorse } from '#app/providers/runners/horse-marks/horse-marks';
import { placePicker } from './place-colour-picker';
import { HorseFavComponent, type MarkSummary, type Ride } from './mark-button.component';

function render(horse: MarkedHorse | MarkSummary, inputs: Record<string, unknown>) {
  const stored: unknown[] = [];
  const db = {
    storeHorsePreferences: async (_: MarkedHorse[], type: number, color: number) =>
      void stored.push([type, color]),
    getEntryHorsePreferences: async () => [],
    updateClientDb2Server: async () => {},
  };
  const waits: unknown[] = [];
  const create = async (options: object) => {
    waits.push(options);
    return { present: async () => {}, dismiss: async () => void waits.push('gone') };
  };
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      { provide: DbProvider, useValue: db },
      { provide: LoadingController, useValue: { create } },
    ],
  });
  const marker = TestBed.createComponent(HorseFavComponent);
  for (const [name, value] of Object.entries({ horse, ...inputs })) marker.componentRef.setInput(name, value);
  marker.detectChanges();
  const items = () => [...(marker.nativeElement as HTMLElement).querySelectorAll('button')];
  const tap = async (item: number) => {
    items()[item]!.click();
    await marker.whenStable();
    marker.detectChanges();
  };
  const chosen = () => items().findIndex((item) => item.getAttribute('aria-pressed') === 'true');
  return { stored, tap, chosen, waits };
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

it('marks all rides of a jockey alike, under a notice that goes by itself', async () => {
  const rides: Ride[] = [7, 8].map((HorseID) => ({ RaceID: 1, HorseID, HORSE_FAV_TYPE: 1, favColor: -1 }));
  const summary: MarkSummary = { FavType: 1, favColor: -1 };
  const { stored, tap, chosen, waits } = render(summary, { inPopover: true, favAllPopupDetails: rides });
  await tap(2);
  expect([chosen(), stored, summary.favColor]).toEqual([2, [[0, 2]], 2]);
  expect(rides.map((ride) => [ride.HORSE_FAV_TYPE, ride.favColor])).toEqual([
    [0, 2],
    [0, 2],
  ]);
  expect(waits).toEqual([{ message: 'Please wait...', duration: 5000 }, 'gone']);
});

const phone = { width: 390, height: 844 };
it.each([
  ['below the marker', { top: 300, left: 200 }, { left: 126.5, top: 317 }, { left: 76, isTop: true }],
  ['above it at the foot', { top: 700, left: 200 }, { left: 126.5, top: 555 }, { left: 76, isTop: false }],
  ['inside the window', { top: 300, left: 360 }, { left: 221, top: 317 }, { left: 141.5, isTop: true }],
])('opens the picker %s', (_, marker, position, pointerPos) => {
  const place = placePicker(marker, phone, true);
  const round = (value: number) => Math.round(value * 2) / 2;
  expect({ left: round(place.position.left), top: round(place.position.top) }).toEqual(position);
  expect({ ...place.pointerPos, left: round(place.pointerPos.left) }).toEqual(pointerPos);
});
