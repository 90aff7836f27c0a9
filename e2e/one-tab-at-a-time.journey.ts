/*
 * Opens two tabs in one browser context: the later one is told that the app runs elsewhere, takes
 * over on request, and hands back by closing. Another page loses the worker's synchronous file
 * handles and must say that it keeps no data.
 */
import { expect, it } from 'vitest';
import { openDevice } from './support/device';

const ELSEWHERE = 'dialog[open]:has-text("Open in another tab")';

it('works in one tab at a time, and moves to another on request', async () => {
  const { page: first, context } = await openDevice({ language: 'EN' });
  await first.locator('ion-router-outlet ion-content').first().waitFor();
  const second = await context.newPage();
  await second.goto('/');
  await second.locator(ELSEWHERE).waitFor();
  expect(await first.locator(ELSEWHERE).count()).toBe(0);

  await second.getByRole('button', { name: 'Use here' }).click();
  await second.locator(ELSEWHERE).waitFor({ state: 'detached' });
  await first.locator(ELSEWHERE).waitFor();

  await second.close();
  await first.locator(ELSEWHERE).waitFor({ state: 'detached' });
});

it('works from memory where the browser keeps no files, and says so', async () => {
  const { page, context } = await openDevice({ language: 'EN' });
  await context.route('**/worker-*.js', async (route) => {
    const answer = await route.fetch();
    // The deletion stands before the worker's own text, so that it has run before that code can
    // ask for a handle.
    const body = `delete FileSystemFileHandle.prototype.createSyncAccessHandle;${await answer.text()}`;
    await route.fulfill({ response: answer, body });
  });
  await page.reload();
  await page.getByText('does not let the app keep data').waitFor();
});
