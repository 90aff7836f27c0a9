/*
 * Checks which taps on a box lead to an upload, and in what order. The real provider of the marks
 * runs on a stubbed database that notes the tag of each upload.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { expect, it } from 'vitest';
import { MarkPopover } from '#app/components/runners/mark-popover/open-mark-popover';
import { type RaceCardHorse } from '#app/model/race-card-horse';
import { DbProvider } from '#app/providers/data/db';
import { partOf } from '#app/providers/data/testing/part-of';
import { HORSE_FAV_TYPE } from '#app/util/enums/index';
import { RaceHorseAlertBoxComponent } from './runner-box.component';

it('uploads at once that a horse is hidden or no longer marked, and a colour with whatever is next', async () => {
  const uploads: string[] = [];
  const db = {
    storeHorsePreferences: async () => {},
    getEntryHorsePreferences: async () => [],
    updateClientDb2Server: async (tag: string) => void uploads.push(tag),
  };
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      { provide: DbProvider, useValue: db },
      { provide: MarkPopover, useValue: {} },
    ],
  }).overrideComponent(RaceHorseAlertBoxComponent, { set: { template: '', imports: [] } });
  // The horse is set straight on the instance and no pass is run, so the texts and bars are not
  // needed here.
  const box = TestBed.createComponent(RaceHorseAlertBoxComponent).componentInstance;
  box.horse = partOf<RaceCardHorse>({ RaceID: 1, HorseID: 7, FavType: HORSE_FAV_TYPE.NORMAL, favColor: -1 });

  // Two colours upload nothing. The first hide then takes the colour away, the second hides the
  // horse, and the last tap brings it back to normal.
  box.setFavHorse();
  box.setFavHorse();
  box.setHideHorse();
  box.setHideHorse();
  box.setFavHorse();
  // The taps return no promise, so the list is polled until it matches.
  await expect
    .poll(() => uploads)
    .toEqual([
      'raceHorseAlertBoxsetHideHorse1',
      'raceHorseAlertBoxsetHideHorse2',
      'raceHorseAlertBoxsetFavHorse1',
    ]);
});
