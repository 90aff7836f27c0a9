/*
 * Runs commands through the REST road against Angular's test backend, with storage, overlay and
 * alerts replaced by stubs. The tests look at what the request carries, what the caller's promise
 * gives, and what the service tells through its subjects and alerts. Each test gets a new service,
 * so request ids start at 0 and no alert is open.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { AlertController } from '#app/providers/base/dialogs/dialogs';
import { provideTranslateService } from '@ngx-translate/core';
import { beforeEach, expect, it, vi } from 'vitest';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { LoadingCtrlProvider } from '#app/providers/base/loading-overlay/loading-overlay';
import { Constants } from '#app/util/constants';
import { RestServiceV2 } from './commands-over-rest.service';

const ADDRESS = 'http://localhost/rest/command';
const stored: Record<string, unknown> = {
  [Constants.STORAGE_KEY_USER_ID]: 42,
  [Constants.STORAGE_KEY_WEB_SECRET]: 'secret',
};

let service: RestServiceV2;
let http: HttpTestingController;
const createAlert = vi.fn();

beforeEach(() => {
  // onDidDismiss never settles, so an alert once opened stays open for the rest of the test.
  createAlert
    .mockReset()
    .mockResolvedValue({ present: async () => {}, onDidDismiss: () => new Promise(() => {}) });
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideHttpClientTesting(),
      provideTranslateService(),
      { provide: CustomStorageProvider, useValue: { get: (key: string) => stored[key] ?? null } },
      {
        provide: LoadingCtrlProvider,
        useValue: { createCmdLoading: async () => true, dismissCmdLoading: () => {} },
      },
      { provide: AlertController, useValue: { create: createAlert } },
    ],
  });
  service = TestBed.inject(RestServiceV2);
  // Keeps the address independent of build settings and storage.
  vi.spyOn(service, 'getRestBaseUrl').mockReturnValue('http://localhost');
  http = TestBed.inject(HttpTestingController);
});

/**
 * send() waits for the overlay before it posts, so the request turns up a little later; expectOne
 * throws until then and waitFor tries again.
 */
const request = () => vi.waitFor(() => http.expectOne(ADDRESS));

it('carries a command with its sign-in in headers and hands on the reply', async () => {
  const reply = service.getOverseasScore('2026-03-01');
  const call = await request();
  const sent = call.request;
  // Compared as text, so the order of the properties counts too.
  expect(sent.body).toBe(
    `{"clientEvent":{"command":${Constants.WS_CODE_GET_OVERSEAS_SCORE},"seq":1,"reqId":0,"UserProfile":{},"RaceCard":{"raceTime":"2026-03-01"}}}`,
  );
  expect([sent.headers.get('x-user-id'), sent.headers.get('x-web-secret')]).toEqual(['42', 'secret']);
  call.flush({ clientEvent: { OverseasScore: { result: true, frames: [] } } });
  expect(await reply).toEqual({ result: true, frames: [] });
  expect(service.connectionStatusRestSubject.value).toBe(true);
});

it('shows one alert for two refused commands and rejects both', async () => {
  for (const name of ['first', 'second']) {
    const reply = service.getFinalOdds(1);
    // The expectation is attached before the flush, so the rejection is handled from the start.
    const refused = expect(reply).rejects.toMatchObject({ code: name });
    (await request()).flush({ clientEvent: { RaceCard: { result: false, code: name } } });
    await refused;
  }
  expect(createAlert).toHaveBeenCalledTimes(1);
});

it.each([
  [503, false, Constants.CLIENT_ERROR_CODE_WEB_SOCKET_NOT_READY],
  [401, true, Constants.CLIENT_ERROR_CODE_ACCESS_DENIED],
])('is not connected after status %i', async (status, endsSignIn, reason) => {
  const signedOut = vi.fn();
  // Both cases carry the same body; just the 401 hands it on through signedOut$.
  const ForceLogout = { isAccountClosed: true };
  service.signedOut$.subscribe(signedOut);
  // The subject starts as false, so without this step the check below would prove nothing.
  service.connectionStatusRestSubject.next(true);
  const refused = expect(service.getFinalOdds(1)).rejects.toBe(reason);
  (await request()).flush({ clientEvent: { ForceLogout } }, { status, statusText: 'failed' });
  await refused;
  expect(service.connectionStatusRestSubject.value).toBe(false);
  expect(signedOut.mock.calls).toEqual(endsSignIn ? [[ForceLogout]] : []);
});
