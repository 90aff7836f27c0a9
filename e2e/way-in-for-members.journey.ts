/*
 * Visits each known address as a signed-in member, expects to land on the race cards, and then
 * waits for the odds to change.
 */
import { expect, it } from 'vitest';
import { ADDRESSES } from './support/addresses';
import { CUT_OFF, openRaces } from './support/open-race-card';
import { RaceCard } from './support/race-card';

it('leads a member from every address to the races, with odds that move', async () => {
  const { page } = await openRaces({ expectedErrors: [CUT_OFF] });
  const card = new RaceCard(page);
  for (const address of ADDRESSES) {
    // Listened for before the visit, as a socket that opens during loading would otherwise be
    // missed.
    const socket = page.waitForEvent('websocket');
    await page.goto(address);
    await card.rows.first().waitFor();
    await socket;
    expect(new URL(page.url()).pathname, address).toBe('/race-cards');
  }
  await card.waitForOdds();
  const odds = async () => (await card.winOdds()).join();
  const first = await odds();
  await expect.poll(odds).not.toBe(first);
});
