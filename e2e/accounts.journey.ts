/*
 * Walks through sign-in and registration on phone and tablet: a refused password, the checks
 * before a code is sent, the code itself and the password that a new member is given. Each journey
 * opens a device of its own and drives it through `AccountPages`. The two new members have
 * different numbers, 5550 0011 and 5550 0012, so neither journey meets the account or the message
 * of the other.
 */
import { expect, it } from 'vitest';
import { AccountPages, lastMessage } from './support/account-pages';
import { openDevice } from './support/device';
import { accounts as members, now } from './support/server';

const { main, registered } = members;

it.each(['phone', 'tablet'] as const)('leads an empty %s to sign-in and on to the races', async (size) => {
  const { page } = await openDevice({ size, language: 'EN' });
  const accounts = new AccountPages(page);
  // Being in the document is enough here: the entries of a closed list need not be visible.
  await accounts.countries.first().waitFor({ state: 'attached' });
  const countries = (await accounts.countries.allInnerTexts()).map((text) => text.trim());
  expect(countries.length).toBe(26);
  expect([countries[0], countries.at(-1)]).toEqual(['Hong Kong +852', 'Vietnam +84']);
  expect(await accounts.top.getByRole('combobox').inputValue()).toBe('852');

  // The refused attempt must leave the form usable, as the right password follows on the same
  // page.
  await accounts.signIn(main.phoneNumber, 'wrong_1');
  expect(await accounts.alert()).toContain('Could not sign in');
  await accounts.top.getByText('That password is not right.').waitFor();
  await accounts.signIn(main.phoneNumber, main.password);
  await accounts.arriveAtRaces();
});

it('makes a new member on a phone, in the language of their choice', async () => {
  const { page } = await openDevice();
  const accounts = new AccountPages(page);
  await accounts.tap('English');
  await accounts.tap('Register');
  await accounts.see('Registration');
  await accounts.fill('Mobile number', registered.phoneNumber);
  await accounts.tap('Next');
  // The checks answer one at a time: this number is registered already, but the alert speaks of
  // the age until the box is ticked.
  expect(await accounts.alert()).toContain('18 or over');
  await accounts.tick('I am 18 or over');
  await accounts.tap('Next');
  expect(await accounts.alert()).toContain('already registered');
  await accounts.top.getByText('Enter your password').waitFor();
  await accounts.tap('Back');

  await accounts.see('Registration');
  await accounts.fill('Mobile number', '5550 0011');
  // The box is not ticked again here: the tick has to survive the way to sign-in and back.
  await accounts.tap('Next');
  await accounts.top.getByText('+852 5550 0011').waitFor();
  // No other code is sent so soon, but the first one still counts.
  await accounts.tap('Change number');
  await accounts.see('Registration');
  await accounts.tap('Next');
  await accounts.top.getByText('+852 5550 0011').waitFor();
  // The phone closes the app while its owner reads the message.
  await page.reload();
  await accounts.tap('Enter the code and finish registering');
  await accounts.tap('Change number');
  await accounts.see('Registration');
  // The number outlives the reload, as bare digits without the space that was typed. The age box
  // is ticked anew before going on.
  expect(await accounts.top.getByLabel('Mobile number', { exact: true }).inputValue()).toBe('55500011');
  await accounts.tick('I am 18 or over');
  await accounts.tap('Next');
  await accounts.top.getByText('+852 5550 0011').waitFor();
  // Messages are looked up by country code and number together: 852 and 55500011 give 85255500011.
  await accounts.fill('Six-digit code', (await lastMessage('85255500011')).code);
  await accounts.tap('Next');
  const password = await accounts.top.locator('output').innerText();
  expect(password).toMatch(/^\d{6}$/);
  // Whoever has noted it needs no more.
  await page.reload();
  await accounts.signIn('55500011', password);
  await accounts.arriveAtRaces();
});

it('makes a new member on a tablet, after the terms, and sends the code again after a minute', async () => {
  const { page } = await openDevice({ size: 'tablet', language: 'EN' });
  // Starts the page's clock at the server's time, so both agree while the journey can still move
  // the page ahead.
  await page.clock.install({ time: now() });
  // A timer that was set before could no longer be stopped.
  await page.reload();
  const accounts = new AccountPages(page);
  await accounts.tap('Register');
  await accounts.tap('Agree');
  expect(await accounts.alert()).toContain('18 or over');
  await accounts.tick('I am 18 or over');
  await accounts.tap('Agree');
  await accounts.see('Register');

  await accounts.fill('Mobile number', registered.phoneNumber);
  await accounts.tap('Next');
  await accounts.top.getByText('+852 5550 0002 is already registered.').waitFor();
  await accounts.tap('Go to sign-in');
  await accounts.see('Member sign-in');
  // The number typed for registration is carried over to sign-in; polling allows for a field that
  // is filled after the page has appeared.
  await expect.poll(() => accounts.top.getByLabel('Mobile number').inputValue()).toBe(registered.phoneNumber);
  await accounts.tap('Register');
  await accounts.see('Privacy and terms');
  await accounts.tick('I am 18 or over');
  await accounts.tap('Agree');
  await accounts.see('Register');

  await accounts.fill('Mobile number', '55500012');
  await accounts.tap('Next');
  await accounts.top.getByText(/^Send again in \d+ s$/).waitFor();
  // Fires the timers of a whole minute without waiting for it. The exact name below matters, since
  // "Send again in 42 s" would otherwise match too.
  await page.clock.runFor(60_000);
  await accounts.top.getByRole('button', { name: 'Send again', exact: true }).waitFor();

  const { code } = await lastMessage('85255500012');
  // Makes sure that the code is wrong: normally 000000 is sent, but 111111 if the real one happens
  // to be 000000.
  await accounts.fill('Six-digit code', code === '000000' ? '111111' : '000000');
  await accounts.tap('Next');
  expect(await accounts.alert()).toContain('That code is not right');
  // A wrong attempt must not use up the real code.
  await accounts.fill('Six-digit code', code);
  await accounts.tap('Next');
  await expect.poll(() => accounts.top.locator('output').innerText()).toMatch(/^\d{6}$/);
  await accounts.tap('Sign in');
  await accounts.arriveAtRaces();
});
