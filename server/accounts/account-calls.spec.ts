/*
 * Drives the account calls of one running server from outside: logon, codes sent to a phone, new
 * passwords and closing an account. The tests share that server, its database and a clock that
 * they push forward by hand, so waits of minutes pass at once. They also build on each other and
 * must run in order: an account made in one is signed in to and closed in a later one, and failed
 * tries count until a success or enough time has gone by. Codes are read from the server's outbox,
 * and a proxy header lets a test speak as several senders.
 */
import { afterAll, beforeAll, expect, it } from 'vitest';
import { ACCOUNT_ERRORS, LoginErrorCode, SIGNED_OUT_CLOSE_CODE } from '#protocol/accounts';
import { CODES } from '#protocol/commands';
import { type RunningServer } from '../start-server';
import { createAccount } from './accounts';
import {
  callAccount,
  command,
  connect,
  PASSWORD,
  PHONE,
  signIn,
  startTestServer,
} from '../testing/test-client';

let running: RunningServer;
/**
 * The server reads this through a closure, so raising it moves the server's clock. It is never set
 * back.
 */
let now = Date.now();
const NEW_PHONE = '85255500099';
const device = { version: '7.4.0', device: 'web' };

const PROXY_HEADER = 'x-forwarded-for';

beforeAll(async () => (running = await startTestServer({ now: () => now, proxyHeader: PROXY_HEADER })));
afterAll(() => running.close());

/**
 * Reads the first message of the outbox, which the tests rely on as the newest, so a code must be
 * picked up before the next one is sent.
 */
const lastCode = () => /\d{6}/.exec(running.server.outbox.read()[0].text)![0];
const lang = 'EN';

it('refuses a logon with its reason and takes a signed-in account over when forced', async () => {
  const { url } = running;
  const logon = (mobileNumber: string, password: string) =>
    callAccount(url, 'logon', { mobileNumber, password, ...device });
  expect(await logon('85212345678', PASSWORD)).toMatchObject({
    result: false,
    code: LoginErrorCode.UserNotExist,
  });
  expect(await logon(PHONE, 'wrong_1')).toMatchObject({
    result: false,
    code: LoginErrorCode.PasswordIncorrect,
  });

  const first = await logon(PHONE, PASSWORD);
  expect(first).toMatchObject({ result: true, restServiceUrl: url, webSocketUrl: url.replace('http', 'ws') });
  expect(await logon(PHONE, PASSWORD)).toMatchObject({ result: false, code: LoginErrorCode.UserLoggedIn });

  const { socket, next } = await connect(first);
  // Listens before the second sign-in, since a close event that came earlier than its listener
  // would be lost and the wait below would never end.
  const closed = new Promise((resolve) => socket.once('close', resolve));
  const second = await signIn(url);
  let told = await next();
  // A race may have started meanwhile.
  while (told.command === CODES.WS_CODE_BROADCAST_FINAL) told = await next();
  expect(told.command).toBe(CODES.WS_CODE_FORCE_LOGOUT);
  expect(await closed).toBe(SIGNED_OUT_CLOSE_CODE);

  // The older device is told again whichever door it tries.
  expect((await (await connect(first)).next()).command).toBe(CODES.WS_CODE_FORCE_LOGOUT);
  expect(await command(first, 'WS_CODE_PING_REQUEST')).toBeUndefined();
  expect(await command(second, 'WS_CODE_PING_REQUEST')).toMatchObject({ result: true });
});

it('lets a sender wait after five wrong passwords, longer each time, until they know the right one', async () => {
  const { url } = running;
  // The first test leaves the account signed in. With `code: '1'` the right password still
  // succeeds; without it the answer would be `UserLoggedIn`.
  const logon = async (password: string) =>
    (await callAccount(url, 'logon', { mobileNumber: PHONE, password, ...device, code: '1' })).code;
  const { PasswordIncorrect, TooManyTries } = LoginErrorCode;

  // All at once: the ones after the fifth must not slip through while the others are compared.
  const burst = await Promise.all(Array.from({ length: 7 }, () => logon('000000')));
  expect(burst.filter((code) => Number(code) === PasswordIncorrect)).toHaveLength(5);
  expect(await logon(PASSWORD)).toBe(TooManyTries);
  // After 30 seconds a try is compared again, but it is wrong and makes the next wait longer: 30
  // seconds later even the right password is refused, and 60 seconds later it is accepted. The
  // refused try in between does not prolong the wait.
  now += 30_000;
  expect(await logon('000000')).toBe(PasswordIncorrect);
  now += 30_000;
  expect(await logon(PASSWORD)).toBe(TooManyTries);
  now += 30_000;
  expect(await logon(PASSWORD)).toBeNull();
  expect(await logon('000000')).toBe(PasswordIncorrect);
});

it('makes an account only for a phone that proved its code', async () => {
  const { url } = running;
  const ask = () => callAccount(url, 'requestCode', { phone: NEW_PHONE, device: 'mobile', lang });
  const create = (token: string) =>
    callAccount(url, 'createAccount', { mobileNumber: NEW_PHONE, password: '000042', token, lang });

  expect(await ask()).toMatchObject({ result: true });
  now += 15_000;
  expect(await ask()).toMatchObject({ status: 429, code: ACCOUNT_ERRORS.codeTooSoon, returnInfo: '15' });
  expect(await create('')).toMatchObject({ result: false, code: ACCOUNT_ERRORS.tokenInvalid });

  const { token } = await callAccount(url, 'verifyCode', { phone: NEW_PHONE, code: lastCode() });
  const { id } = await create(token);
  expect(await signIn(url, NEW_PHONE, '000042')).toMatchObject({ result: true, id });
  // The phone is registered by now, and that is the reason given, not the used token.
  expect(await create(token)).toMatchObject({ result: false, code: ACCOUNT_ERRORS.phoneRegistered });
});

it("keeps a new member's first name for them, and passes over one that somebody bears", async () => {
  const { db } = running.server;
  const { id } = await signIn(running.url);
  // Ids count up by one, and a new member's first name ends in their id. If this account gets 7,
  // the name with 8 is already kept for the next member. Once somebody bears that name, id 8 is
  // skipped and the next account gets 9.
  const next = (await createAccount(db, '85255500101', PASSWORD))! + 1;
  const nickname = `馬迷${next}`;
  const name = () => callAccount(running.url, 'checkNameAvailable', { nickname });
  expect(await name()).toMatchObject({ result: false, code: ACCOUNT_ERRORS.nameTaken });

  db.run('UPDATE Account SET Nickname = ? WHERE ID = ?', nickname, id);
  expect(await createAccount(db, '85255500102', PASSWORD)).toBe(next + 1);
});

it('takes a code for five minutes', async () => {
  const { url } = running;
  await callAccount(url, 'resetPassword', { mobileNumber: PHONE, lang });
  // One second past the five minutes.
  now += 301_000;
  const reply = await callAccount(url, 'verifyCode', { phone: PHONE, code: lastCode() });
  expect(reply).toMatchObject({ code: ACCOUNT_ERRORS.codeExpired });
});

it('lets the owner in whatever a stranger guesses, but not a hundred strangers', async () => {
  const { url } = running;
  const from = (sender: string) => ({ [PROXY_HEADER]: sender });
  const [owner, stranger] = [from('203.0.113.1'), from('203.0.113.2')];
  const logon = async (password: string, headers: Record<string, string>) =>
    (await callAccount(url, 'logon', { mobileNumber: PHONE, password, ...device, code: '1' }, headers)).code;
  const reset = (headers: Record<string, string>) =>
    callAccount(url, 'resetPassword', { mobileNumber: PHONE, lang }, headers);
  const verify = async (code: string, headers: Record<string, string>) =>
    (await callAccount(url, 'verifyCode', { phone: PHONE, code }, headers)).code;
  const { codeWrong, tooManyGuesses } = ACCOUNT_ERRORS;

  for (let i = 0; i < 5; i++) await logon('000000', stranger);
  expect(await logon(PASSWORD, stranger)).toBe(LoginErrorCode.TooManyTries);
  expect(await logon(PASSWORD, owner)).toBeNull();

  expect(await reset(owner)).toMatchObject({ result: true });
  // Picked up before the stranger asks as well: that second request must not spoil the code the
  // owner already holds.
  const code = lastCode();
  expect(await reset(stranger)).toMatchObject({ result: true });
  // The text 'no code' can never match six digits, so each of these is certain to be a wrong
  // guess.
  for (let i = 0; i < 5; i++) expect(await verify('no code', stranger)).toBe(codeWrong);
  expect(await verify(code, stranger)).toBe(tooManyGuesses);
  expect(await verify(code, owner)).toBeNull();

  now += 60_000;
  await reset(owner);
  // Each guess comes from a different sender, so none of them reaches a limit of its own. Together
  // they use up the code, and then even the owner's right entry is refused.
  const guesses = Array.from({ length: 100 }, (_, i) => verify('no code', from(`198.51.100.${i}`)));
  expect(new Set(await Promise.all(guesses))).toEqual(new Set([codeWrong]));
  expect(await verify(lastCode(), owner)).toBe(tooManyGuesses);
});

it('sends a sender thirty codes that nobody enters, and any number to those who do', async () => {
  const { url } = running;
  const ask = (number: number, sender = '203.0.113.3') => {
    const fields = { phone: `85260${number}`, device: 'mobile', lang };
    return callAccount(url, 'requestCode', fields, { [PROXY_HEADER]: sender });
  };
  const enter = (number: number) =>
    callAccount(
      url,
      'verifyCode',
      { phone: `85260${number}`, code: lastCode() },
      { [PROXY_HEADER]: '203.0.113.3' },
    );
  // Forty codes, more than the thirty allowed, pass because each is entered before the next is
  // asked for. The numbers differ, so the pause between two codes to one phone plays no part.
  for (let i = 100; i < 140; i++) {
    expect(await ask(i)).toMatchObject({ result: true });
    expect(await enter(i)).toMatchObject({ result: true });
  }
  const replies = await Promise.all(Array.from({ length: 40 }, (_, i) => ask(200 + i)));
  expect(replies.filter(({ result }) => result)).toHaveLength(30);
  now += 20_000;
  expect(await ask(300)).toMatchObject({ status: 429, code: ACCOUNT_ERRORS.codeTooSoon, returnInfo: '20' });
  expect(await ask(300, '203.0.113.4')).toMatchObject({ result: true });
  // A minute after the burst the sender has room for one more code, not for thirty: 301 is served
  // and 302 is refused.
  now += 40_000;
  expect(await ask(301)).toMatchObject({ result: true });
  expect(await ask(302)).toMatchObject({ result: false });
});

it('lets a sender wait after five wrong codes, longer each time, however many new ones are sent', async () => {
  const { url } = running;
  const phone = '85255500098';
  const send = () => callAccount(url, 'requestCode', { phone, device: 'mobile', lang });
  const verify = async (code: string) => (await callAccount(url, 'verifyCode', { phone, code })).code;
  const { codeWrong, tooManyGuesses } = ACCOUNT_ERRORS;

  // Wrong guesses add up across codes: 3 + 2 makes five and starts the first wait. The sixth, a
  // minute later, is compared again, and so is the seventh, after which the wait is two minutes:
  // refused at 119 seconds, accepted at 120.
  for (const guesses of [3, 2, 1]) {
    expect(await send()).toMatchObject({ result: true });
    for (let i = 0; i < guesses; i++) expect(await verify('no code')).toBe(codeWrong);
    now += 60_000;
  }
  await send();
  expect(await verify('no code')).toBe(codeWrong);
  now += 119_000;
  expect(await verify(lastCode())).toBe(tooManyGuesses);
  now += 1000;
  expect(await verify(lastCode())).toBeNull();

  // The right code has cleared the count. Otherwise this wrong guess would be the eighth and the
  // right one after it would have to wait.
  await send();
  expect(await verify('no code')).toBe(codeWrong);
  expect(await verify(lastCode())).toBeNull();
});

it('sets a forgotten password only with the token of that phone, and ends the old sign-in', async () => {
  const { url } = running;
  const user = await signIn(url);
  now += 60_000;
  await callAccount(url, 'resetPassword', { mobileNumber: PHONE, lang });
  const { token } = await callAccount(url, 'verifyCode', { phone: PHONE, code: lastCode() });
  const set = (mobileNumber: string) =>
    callAccount(url, 'setPassword', { mobileNumber, password: 'changed_1', token });

  // This phone has an account from an earlier test, so the refusal is due to the token alone. It
  // does not use the token up, as the next call succeeds with it.
  expect(await set(NEW_PHONE)).toMatchObject({ result: false, code: ACCOUNT_ERRORS.tokenInvalid });
  expect(await set(PHONE)).toMatchObject({ result: true });
  expect(await command(user, 'WS_CODE_PING_REQUEST')).toBeUndefined();
  expect(await signIn(url, PHONE, 'changed_1')).toMatchObject({ result: true });
});

it('frees the number of a closed account and forgets its owner', async () => {
  const { url } = running;
  // Needs the account and password made by the earlier test with this number.
  const user = await signIn(url, NEW_PHONE, '000042');
  expect(
    await command(user, 'WS_CODE_DISABLE_ACCOUNT_REQUEST', { UserProfile: { id: user.id } }),
  ).toMatchObject({
    result: true,
  });
  expect(await signIn(url, NEW_PHONE, '000042')).toMatchObject({ code: LoginErrorCode.UserNotExist });
  expect(await callAccount(url, 'checkPhoneAvailable', { mobileNumber: NEW_PHONE })).toMatchObject({
    result: true,
  });
});
