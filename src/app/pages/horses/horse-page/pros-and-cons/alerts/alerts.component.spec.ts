/*
 * Mounts the alerts of one runner around a single made-up alert and drives them by clicks on the
 * rendered buttons, so picker, storing and folding are checked together. The alert goes in through
 * the faked database, and render hands the same object back, which lets a test watch FavType
 * change on it. A mocked toast controller counts the notices that the user gets.
 */
import { TestBed } from '@angular/core/testing';
import { provideKit } from '#app/platform/kit';
import { ToastController } from '#app/providers/base/dialogs/dialogs';
import { provideTranslateService } from '@ngx-translate/core';
import { expect, it, vi } from 'vitest';
import { type FinesseAlert } from '#app/model/pros-and-cons';
import { DbProvider } from '#app/providers/data/db';
import { FinesseCollectionProvider } from '#app/providers/tips/pros-and-cons/pros-and-cons';
import { AlertGroup, FinesseFavType } from '#app/util/enums/pros-and-cons';
import { FinesseAlertsComponent } from './alerts.component';

const { NORMAL, FAV } = FinesseFavType;

async function render(alert: Partial<FinesseAlert>, db: Partial<DbProvider> = {}) {
  const shown = {
    ...{ AlertID: 1, AlertGroup: AlertGroup.Run, AlertType: 'Pro', AlertMsg: 'Leads', Score: 3, FSWeight: 1 },
    ...{ FavType: NORMAL, subHorseFinesse: [], ...alert },
  } as unknown as FinesseAlert;
  const toasts = { create: vi.fn(async () => ({ present: async () => {} })) };
  TestBed.configureTestingModule({
    providers: [
      provideKit(),
      provideTranslateService(),
      FinesseCollectionProvider,
      { provide: DbProvider, useValue: { getFinesseAlerts: async () => [shown], ...db } },
      { provide: ToastController, useValue: toasts },
    ],
  });
  const fixture = TestBed.createComponent(FinesseAlertsComponent);
  fixture.componentRef.setInput('raceId', 1);
  fixture.componentRef.setInput('horseId', 2);
  // The first pass sets the inputs and so starts the load, whenStable waits for it, and the second
  // pass renders what came.
  const settle = async () => {
    fixture.detectChanges();
    await fixture.whenStable();
    fixture.detectChanges();
  };
  await settle();
  const element = fixture.nativeElement as HTMLElement;
  /** Opens the picker and taps the reaction of that place. */
  const react = async (place: number) => {
    element.querySelector<HTMLElement>('.reaction')!.click();
    await settle();
    document.querySelectorAll<HTMLElement>('[role=menuitemradio]')[place]!.click();
    await settle();
  };
  return { element, alert: shown, toasts, react };
}

it('takes a reaction back with the same tap, and puts the former one back when it cannot be stored', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const updateClientFinesse = vi.fn(async () => {});
  const { alert, toasts, react } = await render({ FavType: FAV }, { updateClientFinesse });
  // Only the next store fails, later ones fall back to the resolving mock. So FAV has to come
  // back, with one notice.
  updateClientFinesse.mockRejectedValueOnce(new Error('full'));
  await react(0);
  expect([alert.FavType, toasts.create.mock.calls.length]).toEqual([FAV, 1]);
  // This place holds the reaction that the alert has already, so NORMAL is stored. The count of
  // notices stays at 1, as storing worked.
  await react(1);
  expect([alert.FavType, toasts.create.mock.calls.length]).toEqual([NORMAL, 1]);
  expect(updateClientFinesse).toHaveBeenLastCalledWith(alert, NORMAL);
});

it('offers a way only where there is something behind the details, and folds up many of them', async () => {
  const detail = (DetailMsg: string | null, PastRaceID: number | null) =>
    ({ DetailMsg, PastRaceID, Action: 0 }) as FinesseAlert;
  // "annulled" merely contains null and is kept, while "null" as a whole word is dropped, and its
  // race 8 with it. Three details remain, more than the two shown at once, so only the first is
  // there until unfolded. Without a past race, "annulled" becomes a paragraph instead of a button.
  const subHorseFinesse = [detail('annulled', null), detail('null', 8), detail('second', 7)];
  const { element } = await render({ ...detail('first', 9), subHorseFinesse });
  const lines = () =>
    [...element.querySelectorAll('.detail')].map((line) => `${line.tagName} ${line.textContent.trim()}`);
  expect(lines()).toEqual(['BUTTON first', 'BUTTON moreDetails']);
  element.querySelector<HTMLElement>('.more')!.click();
  await Promise.resolve();
  TestBed.tick();
  expect(lines()).toEqual(['BUTTON first', 'P annulled', 'BUTTON second', 'BUTTON less']);
});
