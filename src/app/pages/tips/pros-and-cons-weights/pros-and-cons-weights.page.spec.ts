/*
 * Tests what the finesse settings dialog stores when it is closed. `render` builds the page over a
 * fake provider and a fake dialog; the page hands its closing question to that dialog, and the
 * tests ask it through `close`. A test taps a button by its text and reads from `saved` what the
 * last save was given.
 */
import { TestBed } from '@angular/core/testing';
import { provideKit } from '#app/platform/kit';
import { provideTranslateService } from '@ngx-translate/core';
import { expect, it, vi } from 'vitest';
import { type FinesseSetting } from '#app/providers/data/user-data/queries/pros-and-cons-weights';
import { partOf } from '#app/providers/data/testing/part-of';
import { CustomNavParamService } from '#app/providers/navigation/page-stack/go-to-page';
import { OpenModal } from '#app/providers/navigation/nav-modal/open-modal';
import { FinesseSettingsProvider } from '#app/providers/tips/pros-and-cons-weights/pros-and-cons-weights';
import { FINESSE_CATEGORIES } from '#app/util/constants/pros-and-cons-categories';
import { finesseTabs } from '#app/util/enums/pros-and-cons';
import { FinesseSettingsPage } from './pros-and-cons-weights.page';

/** Alert 1 counts double, 2 as it came, 3 is not included. */
async function render() {
  const kind = (AlertID: number, AlertWeight: number, IsIncluded = 1) =>
    partOf<FinesseSetting>({
      AlertID,
      AlertType: 'Pro',
      AlertMsg: `kind ${AlertID}`,
      AlertWeight,
      IsIncluded,
    });
  // Builds fresh objects on each call, as the page writes weights and texts into what it has
  // loaded.
  const load = async () => ({
    ...Object.fromEntries(FINESSE_CATEGORIES.map(({ name }) => [name, { pros: [], cons: [] }])),
    horse: { pros: [kind(1, 2), kind(2, 1), kind(3, 0, 0)], cons: [] },
  });
  const save = vi.fn(async (_settings: readonly FinesseSetting[]) => {});
  let close = async () => true;
  // Takes the page's own callback in place of the first `close`, so that the tests get the answer
  // that a real dialog would be given.
  const dialog = { askBeforeClosing: (mayClose: typeof close) => (close = mayClose) };
  TestBed.configureTestingModule({
    providers: [
      provideKit(),
      provideTranslateService(),
      {
        provide: FinesseSettingsProvider,
        useValue: { loadFinesseSettings: load, saveFinesseSettings: save },
      },
      { provide: OpenModal, useValue: dialog },
      { provide: CustomNavParamService, useValue: { init: () => {}, get: () => finesseTabs.Horse } },
    ],
  });
  const page = TestBed.createComponent(FinesseSettingsPage);
  await page.whenStable();
  page.detectChanges();
  const host = page.nativeElement as HTMLElement;
  const tap = (text: string) => {
    // No translations are provided, so a button shows its key, and the key finds it.
    [...host.querySelectorAll('button')].find(({ textContent }) => textContent.includes(text))!.click();
    page.detectChanges();
  };
  // Undefined until something was saved, as `lastCall` is.
  const saved = () =>
    save.mock.lastCall?.[0].map(({ AlertID, AlertWeight, IsIncluded }) => [AlertID, AlertWeight, IsIncluded]);
  return { page, host, tap, save, saved, close: () => close() };
}

it('stores what the defaults change, alerts that were not included among it, and nothing else', async () => {
  const { tap, save, saved, close } = await render();
  expect(await close()).toBe(true);
  expect(save).not.toHaveBeenCalled();
  tap('finesseDefaults');
  expect(await close()).toBe(true);
  // Alert 1 goes from weight 2 to 1, and alert 3 from 0 and left out to 1 and included; alert 2
  // had 1 and 1 already.
  expect(saved()).toEqual([[1, 1, 1], [3, 1, 1]]); // prettier-ignore
});

it('stays open with all changes when they cannot be stored, and says so', async () => {
  const { page, host, tap, save, saved, close } = await render();
  vi.spyOn(console, 'error').mockImplementation(() => {});
  tap('finesseDefaults');
  // Fails once only: the second `close` reaches the function that succeeds.
  save.mockRejectedValueOnce(new Error('disk full'));
  expect(await close()).toBe(false);
  page.detectChanges();
  expect(host.querySelector('[role=alert]')?.textContent).toContain('oddsAlertNotSaved');
  expect(await close()).toBe(true);
  expect(saved()).toHaveLength(2);
});
