/*
 * Checks which mark the popover page asks to store for a given mark and tap. The page gets its
 * horse from the navigation parameters while it is constructed, so these are replaced before it is
 * created. The methods are called directly, and no view is drawn.
 */
import { TestBed } from '@angular/core/testing';
import { provideKit } from '#app/platform/kit';
import { provideTranslateService } from '@ngx-translate/core';
import { expect, it } from 'vitest';
import { OpenModal } from '#app/providers/navigation/nav-modal/open-modal';
import { CustomNavParamService } from '#app/providers/navigation/page-stack/go-to-page';
import { HorseMarksProvider } from '#app/providers/runners/horse-marks/horse-marks';
import { FavColor, HORSE_FAV_TYPE } from '#app/util/enums/index';
import { RaceCardFavPopoverPage } from './mark-popover.page';

const { FAV, NORMAL, HIDE } = HORSE_FAV_TYPE;
const { Yellow, Pink, Green, Blue } = FavColor;

type Choice = (page: RaceCardFavPopoverPage) => Promise<void>;

// Each case holds a title, the horse's type and colour, the tap, and the expected calls as [type,
// color]. An empty list means that nothing may be stored at all.
it.each<[string, number[], Choice, number[][]]>([
  ['a normal horse turns yellow', [NORMAL, -1], (page) => page.setColor(Yellow), [[FAV, Yellow]]],
  ['a yellow one tapped yellow loses it', [FAV, Yellow], (page) => page.setColor(Yellow), [[NORMAL, -1]]],
  ['a yellow one turns pink', [FAV, Yellow], (page) => page.setColor(Pink), [[FAV, Pink]]],
  ['a hidden one turns green', [HIDE, -1], (page) => page.setColor(Green), [[FAV, Green]]],
  ['a colour left over does not count', [NORMAL, Green], (page) => page.setColor(Green), [[FAV, Green]]],
  ['a horse without a colour has none to lose', [NORMAL, -1], (page) => page.setColor(-1), []],
  ['a blue one is hidden', [FAV, Blue], (page) => page.toggleHide(), [[HIDE, -1]]],
  ['a hidden one comes back without a mark', [HIDE, -1], (page) => page.toggleHide(), [[NORMAL, -1]]],
])('%s', async (_, [FavType, favColor], choose, expected) => {
  const horse = { RaceID: 1, HorseID: 7, FavType, favColor };
  const stored: number[][] = [];
  // Only logs and leaves the horse as it was, so the result shows the page's own decision. The
  // upload tag is not compared.
  const marks = { set: async (_horses: unknown, type: number, color: number) => stored.push([type, color]) };
  // Returns the horse for every key, so 'hasDetails' counts as true as well.
  const navParams = { init: () => {}, get: () => horse, isKnownPage: () => false };
  TestBed.configureTestingModule({
    providers: [
      provideKit(),
      provideTranslateService(),
      { provide: HorseMarksProvider, useValue: marks },
      { provide: CustomNavParamService, useValue: navParams },
      { provide: OpenModal, useValue: {} },
    ],
  });
  await choose(TestBed.createComponent(RaceCardFavPopoverPage).componentInstance);
  expect(stored).toEqual(expected);
});
