import { expect, it } from 'vitest';
import { CUT_OFF, openRaceCard } from './support/open-race-card';
import { PREPARED_URL } from './support/prepared-device';
import { serverUrl } from './support/server';

/**
 * Put before the database worker's own code: from a message on, the disk is full. A disk taken away would not do: the
 * first refused write, whoever's it is, starts a new worker that can write.
 */
const failingDisk = `
  new BroadcastChannel('disk').onmessage = () => {
    FileSystemSyncAccessHandle.prototype.write = () => { throw new DOMException('simulated', 'QuotaExceededError'); };
  };
`;

it('a mark colours head, strip and race card; one that cannot be stored gives the old colour back', async () => {
  const expectedErrors = [CUT_OFF, /simulated|SqliteError|RaceCardFavPopoverPage/];
  const { page, context, card } = await openRaceCard({ expectedErrors });
  await context.route(/\/worker-\w+\.js$/, async (route) => {
    // Only the device knows who stands behind its address.
    const answer = await route.fetch({ url: route.request().url().replace(PREPARED_URL, serverUrl) });
    await route.fulfill({ response: answer, body: failingDisk + (await answer.text()) });
  });
  await page.reload();
  await card.waitForOdds();
  await card.open(10);
  const row = card.rows.nth(1);
  await row.getByRole('heading').click();

  const top = page.locator('page-in-race-horse-details:not(.ion-page-hidden, .ion-page-invisible)');
  const head = top.locator('ion-header section');
  const choose = async (colour: string) => {
    await head.getByRole('button', { name: 'Mark this horse' }).click();
    await page.getByRole('button', { name: colour }).click();
  };
  await choose('Pink');
  await top.locator('ion-header section.favourite-pink').waitFor();
  await top.locator('in-race-horses-tabs .favourite-pink .chosen').waitFor();

  await page.evaluate(() => new BroadcastChannel('disk').postMessage('fail'));
  await choose('Green');
  await page.getByText('Mark not saved').waitFor();
  await expect.poll(() => head.getAttribute('class')).toContain('favourite-pink');

  // Back would close the colours, which are still on their way out.
  await page.locator('ion-modal').waitFor({ state: 'detached' });
  await page.evaluate(() => history.back());
  await row.locator('.sheet.favourite-pink').waitFor();
});
