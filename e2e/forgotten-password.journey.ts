/*
 * Sets a new password for one account with a single message, on two devices. The first asks for
 * the message and types its code with two passwords that differ; a tablet then follows the link
 * and finishes. The order matters: the first device tries the same code again at the end and must
 * find it used up.
 */
import { expect, it } from 'vitest';
import { AccountPages, lastMessage } from './support/account-pages';
import { openDevice } from './support/device';
import { MarkedRunner } from './support/marked-runner';
import { forgetfulNumber } from './support/prepared-device';
import { signIn } from './support/sign-in';

it('sets a forgotten password with the code of the message, or by its link', async () => {
  const { page } = await openDevice({ language: 'EN' });
  const accounts = new AccountPages(page);
  await accounts.tap('Forgot password?');
  await accounts.see('Forgot password');
  await accounts.fill('Mobile number', forgetfulNumber);
  await accounts.tap('Submit');
  expect(await accounts.alert()).toContain('We have texted you');

  const { code, link } = await lastMessage(`852${forgetfulNumber}`);
  await accounts.tap('Enter the code and set a new password');
  await accounts.see('Reset password');
  await accounts.fill('Six-digit code', code);
  await accounts.fill('New password (6–10 letters or digits)', 'turf_1200');
  // Differs from the line above on purpose: the refusal leaves the code unused, so the link still
  // works on the tablet.
  await accounts.fill('New password again', 'turf_1400');
  await accounts.tap('Confirm');
  expect(await accounts.alert()).toContain('not the same');
  await accounts.top.getByText('The two passwords are not the same.').waitFor();

  // The same code, on a tablet that opens the link while another member is signed in.
  const { page: tablet } = await openDevice({ size: 'tablet', language: 'EN' });
  await signIn(tablet);
  const runner = new MarkedRunner(tablet, 5);
  await runner.show();
  await runner.swipe(70);
  await runner.see('yellow');
  await tablet.goto(link);
  const linked = new AccountPages(tablet);
  await linked.fill('New password (6–10 letters or digits)', 'turf_1200');
  await linked.fill('New password again', 'turf_1200');
  await linked.tap('Confirm');
  await linked.arriveAtRaces();
  await runner.show();
  // The yellow mark was made by the member who was signed in before. Without it, the tablet has
  // stopped showing that member's marks.
  await runner.see(undefined);

  // Code and first password still stand in the form from the refused attempt, so one field is
  // enough to send the old code again.
  await accounts.fill('New password again', 'turf_1200');
  await accounts.tap('Confirm');
  expect(await accounts.alert()).toContain('That code has expired');
});
