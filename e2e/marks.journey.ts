/*
 * Passes the mark of one horse back and forth between two devices signed in to the same account.
 * Each first has to show what the other left before it changes it. The marks sent are counted from
 * the page, so that a device is left only after its change has gone out.
 */
import { expect, it } from 'vitest';
import { openDevice } from './support/device';
import { countSentMarks, MarkedRunner } from './support/marked-runner';
import { accounts } from './support/server';
import { signIn } from './support/sign-in';

it('a horse marked on the phone is marked after a reload and on the tablet, and the other way round', async () => {
  const account = accounts.registered;
  // What a device asks for while the other one takes the sign-in over stays without an answer.
  const expectedErrors = [/fetching odds/, /401/];
  const phone = await openDevice({ language: 'EN', expectedErrors });
  const sentByPhone = countSentMarks(phone.page);
  const onPhone = new MarkedRunner(phone.page);
  await signIn(phone.page, account);
  await onPhone.show();
  await onPhone.swipe(70);
  await onPhone.see('yellow');
  await expect.poll(sentByPhone).toBeGreaterThan(0);
  await phone.page.reload();
  await onPhone.show();
  await onPhone.see('yellow');

  const tablet = await openDevice({ size: 'tablet', language: 'EN', expectedErrors });
  const sentByTablet = countSentMarks(tablet.page);
  const onTablet = new MarkedRunner(tablet.page);
  await signIn(tablet.page, account);
  await onTablet.show();
  await onTablet.see('yellow');
  await onTablet.swipe(-70);
  await onTablet.see(undefined);
  await onTablet.swipe(-70);
  await onTablet.see('hide');
  // Unmarking and hiding are two changes, so one sent mark would not be enough here.
  await expect.poll(sentByTablet).toBeGreaterThan(1);

  // The tablet's sign-in has ended the phone's, so the notice is closed and the phone signs in
  // again before it can show the tablet's mark.
  await phone.page.getByRole('button', { name: 'OK' }).click();
  await signIn(phone.page, account);
  await onPhone.show();
  await onPhone.see('hide');
});
