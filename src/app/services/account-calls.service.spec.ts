/*
 * Checks what the account calls put on the wire and how refusals come back, with Angular's test
 * backend in place of the network. A test starts a call, picks up the waiting request by the end
 * of its address, then flushes an answer and looks at the promise. The calls send their request
 * synchronously, so it can be picked up without waiting.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { beforeEach, expect, it } from 'vitest';
import { ACCOUNT_CALLS } from '#protocol/accounts';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { Constants } from '#app/util/constants';
import { RestService } from './account-calls.service';

let service: RestService;
let http: HttpTestingController;

beforeEach(() => {
  const storage = { get: () => null };
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideHttpClientTesting(),
      { provide: CustomStorageProvider, useValue: storage },
    ],
  });
  service = TestBed.inject(RestService);
  http = TestBed.inject(HttpTestingController);
});

const request = (path: string) => http.expectOne(({ url }) => url.endsWith(path));

it('tells a refused sign-in with the code that the server gave', async () => {
  const refused = { result: false, code: '2' };
  const login = service.login('85255500001', 'secret_1', true);
  const call = request(ACCOUNT_CALLS.logon.path);
  // The service turns the body into text itself, so it has to be parsed here.
  const { UserProfile, ...rest } = JSON.parse(call.request.body).BackendEvent;
  expect(UserProfile).toMatchObject({ mobileNumber: '85255500001', password: 'secret_1', code: '1' });
  expect(rest).toEqual({ command: Constants.WS_CODE_GET_USER_REQUEST, seq: 1 });
  call.flush(JSON.stringify(refused));
  // The answer has status 200; result: false alone makes login reject.
  await expect(login).rejects.toEqual({ raw: refused, message: 'Login Error', code: '2' });
});

it('rejects an error status with the body that the screens read', async () => {
  const code = service.reqSMSCode('85255500001', 'mobile', 'EN');
  const body = '{"code":"300006","returnInfo":"45"}';
  request(ACCOUNT_CALLS.requestCode.path).flush(body, { status: 429, statusText: 'too soon' });
  await expect(code).rejects.toEqual({ status: 429, _body: body });
});

it('keeps the secret out of addresses', async () => {
  const info = service.getClientDbDownloadInfo('4 2', 's&cret', 7);
  // The space in the id becomes a plus sign, and since the address has to end with the version, a
  // secret added after it would fail the match.
  const call = request('downloadClientDb?userId=4+2&version=7');
  expect(call.request.headers.get('x-web-secret')).toBe('s&cret');
  call.flush('{"result":true}');
  expect(await info).toEqual({ result: true });
});
