/*
 * Tests `LoadingCtrlProvider` in its two roles: overlays for commands that wait for a reply, and
 * custom progress lines published through `topLoading$`. A fake controller hands out `FakeOverlay`
 * objects and collects them in `overlays`, so a test can compare the visibility of each overlay
 * created, in order of creation.
 */
import { TestBed } from '@angular/core/testing';
import { LoadingController } from '#app/providers/base/dialogs/dialogs';
import { provideTranslateService } from '@ngx-translate/core';
import { beforeEach, expect, it } from 'vitest';
import { Constants } from '#app/util/constants';
import { LoadingCtrlProvider } from './loading-overlay';
import { CUSTOM_LOADING_ID, type CustomLoading } from './loading-queue';

/** Stands in for the UI kit's overlay: says whether it is on screen. */
class FakeOverlay {
  isShown = false;
  /**
   * Has to stand before `closed`: the promise runs its callback at once and puts `resolve` here,
   * which a later initializer would overwrite with the empty function.
   */
  private close = () => {};
  private readonly closed = new Promise<void>((resolve) => (this.close = resolve));
  async present() {
    this.isShown = true;
  }
  async dismiss() {
    this.isShown = false;
    this.close();
  }
  remove() {}
  onDidDismiss() {
    return this.closed;
  }
}

let overlays: FakeOverlay[];
const shown = () => overlays.map(({ isShown }) => isShown);
const HORSES = Constants.LOADING_ENTRY_CARD;
const MENU = Constants.LOADING_GRID_MENU;

beforeEach(() => {
  overlays = [];
  // `push` returns the new length, so the first overlay gives 1 and is read back at index 0.
  const create = async () => overlays[overlays.push(new FakeOverlay()) - 1];
  TestBed.configureTestingModule({
    providers: [provideTranslateService(), { provide: LoadingController, useValue: { create } }],
  });
});

it('shows one overlay at a time, and none for a command of the background', async () => {
  const loading = TestBed.inject(LoadingCtrlProvider);
  await loading.createCmdLoading(Constants.WS_CODE_PING_REQUEST);
  await Promise.all([loading.createCmdLoading(HORSES), loading.createCmdLoading(MENU)]);
  // A single entry shows both that the ping created no overlay and that the two commands share
  // one.
  expect(shown()).toEqual([true]);
  // The horses' command is still waiting, so the reply for the menu must leave the shared overlay
  // up.
  await loading.dismissCmdLoading(MENU);
  expect(shown()).toEqual([true]);
  await loading.dismissCmdLoading(HORSES);
  expect(shown()).toEqual([false]);
});

it('leaves nothing on screen when the reply comes before the overlay, whatever starts meanwhile', async () => {
  const loading = TestBed.inject(LoadingCtrlProvider);
  const first = loading.createCmdLoading(HORSES);
  // Comes before `first` is awaited, so the dismissal can overtake the creation. The overlay may
  // still be created, but must not stay on screen: hence false for it and true for the menu's.
  await loading.dismissCmdLoading(HORSES);
  await Promise.all([first, loading.createCmdLoading(MENU)]);
  expect(shown()).toEqual([false, true]);
});

it('lets the next command have its overlay after one that closed by itself', async () => {
  const loading = TestBed.inject(LoadingCtrlProvider);
  await loading.createCmdLoading(MENU);
  // Closes the overlay directly, not through the provider, which can learn of it only from
  // `onDidDismiss`. The menu's command was never dismissed, yet must not block the next one.
  await overlays[0].dismiss();
  await loading.createCmdLoading(HORSES);
  expect(shown()).toEqual([false, true]);
});

it('draws the newest progress line, the oldest of its owner on request, and none once it is taken back', () => {
  const loading = TestBed.inject(LoadingCtrlProvider);
  const { RACE_CARD_LOADING_PROGRESS } = CUSTOM_LOADING_ID;
  let top: CustomLoading | null = null;
  loading.topLoading$.subscribe((entry) => (top = entry));
  for (const message of ['A', 'B', 'C']) loading.showCustomLoading(RACE_CARD_LOADING_PROGRESS, message);
  expect(top).toMatchObject({ message: 'C', spinner: 'circles', isVisible: true });
  // All three lines share one id: C, the newest, was on top, and this call brings up A, the
  // oldest.
  loading.setTopCustomLoading(RACE_CARD_LOADING_PROGRESS);
  expect(top).toMatchObject({ message: 'A' });
  // One call takes back all three lines of the id; were only the top one removed, another would
  // show instead of null.
  loading.dismissCustomLoading(RACE_CARD_LOADING_PROGRESS);
  expect(top).toBeNull();
});
