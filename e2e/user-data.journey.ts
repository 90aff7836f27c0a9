import { expect, it, onTestFinished, vi } from 'vitest';
import { control } from './support/control';
import { openDevice } from './support/device';
import { countSentMarks, MarkedRunner } from './support/marked-runner';
import { openRaceCard } from './support/open-race-card';
import { pageTime } from './support/page-time';
import { accounts, server } from './support/server';
import { atTheRaces, signIn } from './support/sign-in';

const CUT_OFF = /WebSocket|ERR_|status of 40[14]|fetching odds|clientDbUpload/;

it('brings a mark that was made without a connection to the next device by itself', async () => {
  // Nobody else's journey looks at this runner with this account.
  const account = accounts.registered;
  const phone = await openDevice({ language: 'EN', expectedErrors: [CUT_OFF] });
  const onPhone = new MarkedRunner(phone.page, 3);
  await signIn(phone.page, account);
  await onPhone.show();
  // Refusing comes before breaking: the other way round, the app could connect again in between
  // and send the mark.
  await control('sockets', 'refuse');
  onTestFinished(() => control('sockets', 'resume'));
  await control('sockets', 'break');
  await onPhone.swipe(70);
  await onPhone.see('yellow');
  await phone.page.getByRole('button', { name: 'Menu' }).click();
  const menu = phone.page.locator('ion-menu');
  await menu.getByText('Tap to sync').waitFor();
  await control('sockets', 'resume');
  // The click waits for this text, and nothing has tapped 'Tap to sync' before it, so the mark
  // must have been sent without help.
  await menu.getByText('Synced').click();
  await phone.page.getByText('All your records are saved on the server.').waitFor();

  // Opened after the phone has been told that all is saved, so the tablet cannot ask too early.
  const tablet = await openDevice({ size: 'tablet', language: 'EN' });
  const onTablet = new MarkedRunner(tablet.page, 3);
  await signIn(tablet.page, account);
  await onTablet.show();
  await onTablet.see('yellow');
});

it('keeps what one account has not sent from the next, and gives back what noise in its file has destroyed', async () => {
  const { elsewhere: first, main: second } = accounts;
  const { page, context } = await openDevice({
    language: 'EN',
    // What the races miss in the destroyed file, and the backup of the day without a connection.
    expectedErrors: [CUT_OFF, /not a database|no such table/, /zipClientDb|clientDbUpload/],
  });
  const [sent, unsent] = [new MarkedRunner(page, 2), new MarkedRunner(page, 3)];
  // Without a connection the app asks once more, in an alert whose button has the same name as the
  // one in the menu; hence the search inside ion-alert.
  const signOut = async (isOffline = false) => {
    await page.getByRole('button', { name: 'Menu' }).click();
    await page.getByRole('button', { name: 'Sign out' }).click();
    if (isOffline) await page.locator('ion-alert').getByRole('button', { name: 'Sign out' }).click();
    await page.getByLabel('Mobile number').waitFor();
  };
  const sentMarks = countSentMarks(page);
  await signIn(page, first);
  await sent.show();
  await sent.swipe(70);
  await sent.see('yellow');
  // The first mark must have left before the connection goes, or there would be two unsent marks
  // and none that was sent.
  await expect.poll(sentMarks).toBe(1);
  await context.setOffline(true);
  await unsent.swipe(70);
  await unsent.see('yellow');
  await signOut(true);
  await context.setOffline(false);

  await signIn(page, second);
  await sent.show();
  await sent.see(undefined);
  await unsent.see(undefined);
  await signOut();

  await signIn(page, first);
  await sent.show();
  await sent.see('yellow');
  // This mark was made offline and the sign-out was offline too, so it has outlasted another
  // account's stay on the same device.
  await unsent.see('yellow');

  // Any page of the server's without the app: it holds the files.
  await page.goto('/health');
  // The app that has just closed may still hold them.
  await expect.poll(() => page.evaluate(spoilUserFile)).toBeGreaterThan(0);
  await page.goto('/');
  await page.getByText('They are being restored').waitFor();
  await page.getByRole('button', { name: 'OK' }).click();
  await atTheRaces(page);
  await sent.show();
  await sent.see('yellow');
  await unsent.see('yellow');
});

it('says once that the server cannot store the changes, and again only after it could', async () => {
  const { page } = await openRaceCard({ expectedErrors: [CUT_OFF] });
  // With 1, SQLite refuses to write on this connection while reading goes on; 0 lets it write
  // again. Other connections are not affected, so it has to be set on the server's own.
  const setFull = (isFull: boolean) => server.db.exec(`PRAGMA query_only = ${Number(isFull)}`);
  onTestFinished(() => setFull(false));
  // What the server notes of it.
  const notes = vi.spyOn(console, 'error').mockImplementation(() => {});
  onTestFinished(() => notes.mockRestore());
  const alert = page.locator('ion-alert');
  const ok = alert.getByRole('button', { name: 'OK' });
  const mark = async (place: number) => {
    const runner = new MarkedRunner(page, place);
    await runner.show();
    await runner.swipe(70);
    await runner.see('yellow');
  };

  setFull(true);
  await mark(2);
  // Waits for the alert, so this is also the check that the first failure is told.
  await ok.click();
  // More than one upload tries to take each of them along.
  for (const place of [3, 4]) {
    await mark(place);
    // An alert that should not come cannot be waited for. Counting at once would pass even if one
    // came a moment later.
    await pageTime(page, 5000);
    expect(await alert.count()).toBe(0);
  }
  await page.getByRole('button', { name: 'Menu' }).click();
  // A success has to lie between the two failures, for it is what makes the next warning due
  // again.
  setFull(false);
  await page.locator('ion-menu').getByText('Tap to sync').click();
  await alert.getByText('All your records are saved on the server.').waitFor();
  await ok.click();
  await page.locator('ion-menu').press('Escape');
  setFull(true);
  await mark(5);
  await alert.waitFor();
});

/** Writes over every byte of it, behind the name that the browser's database files begin with. */
async function spoilUserFile(): Promise<number> {
  const NAME_LENGTH = 512;
  const FIRST_BYTE = 4096;
  const folder = await (await navigator.storage.getDirectory()).getDirectoryHandle('databases');
  let spoilt = 0;
  for await (const entry of (await folder.getDirectoryHandle('.opaque')).values()) {
    const handle = entry as FileSystemFileHandle;
    const file = await handle.getFile();
    const name = await file.slice(0, NAME_LENGTH).text();
    // The name is followed by other bytes within the first 512, so its beginning is compared. A
    // file of 4096 bytes or less has nothing behind the header to spoil; one of 12288 gets 8192
    // bytes of noise.
    if (!name.startsWith('/ClientDb.db') || file.size <= FIRST_BYTE) continue;
    // Without keepExistingData the writer starts from an empty file, and the name in front would
    // be lost along with the content.
    const writer = await handle.createWritable({ keepExistingData: true });
    const data = new Uint8Array(file.size - FIRST_BYTE).fill(0xa5);
    await writer.write({ type: 'write', position: FIRST_BYTE, data });
    // What was written reaches the file when the writer is closed.
    await writer.close();
    spoilt++;
  }
  return spoilt;
}
