/*
 * Lets two members share one slowed-down phone for four turns, each marking one more runner and
 * signing out at once. Before every turn the change log grows, so there is work going on when the
 * member leaves. A last pass checks that each member has exactly the marks of their own turns.
 */
import { it } from 'vitest';
import { openDevice } from './support/device';
import { MarkedRunner } from './support/marked-runner';
import { accounts, season } from './support/server';
import { CUT_SHORT, signIn, signOut } from './support/sign-in';

/** Takes a slow phone longer than its member stays. */
function lengthenChangeLog(): void {
  // Sets each text to itself: the data stays the same, but the entries still have to be worked
  // through.
  const query = 'UPDATE Message SET EN = EN WHERE ID < 50';
  const entries = Array.from({ length: 20_000 }, () => ({ mode: 0, ordinal: 0, query }));
  season.db.transaction(() => season.append(entries));
}

it('shows two members in turn their own marks on a slow phone, though each leaves in the middle of everything', async () => {
  const { page, context } = await openDevice({ language: 'EN', expectedErrors: [CUT_SHORT] });
  const devTools = await context.newCDPSession(page);
  await devTools.send('Emulation.setCPUThrottlingRate', { rate: 4 });
  const members = [accounts.main, accounts.registered];
  const places = [2, 3, 4, 5];
  const runners = places.map((place) => new MarkedRunner(page, place));
  for (const turn of places.keys()) {
    lengthenChangeLog();
    await signIn(page, members[turn % 2]);
    await runners[0]!.show();
    // In turn 2 the first member is back: runner 0 is yellow from turn 0, runner 1 belongs to the
    // other member, and 2 and 3 are not marked yet.
    for (const [i, runner] of runners.entries())
      await runner.see(i < turn && i % 2 === turn % 2 ? 'yellow' : undefined);
    await runners[turn]!.swipe(70);
    await signOut(page);
  }
  for (const [me, member] of members.entries()) {
    await signIn(page, member);
    await runners[0]!.show();
    for (const [i, runner] of runners.entries()) await runner.see(i % 2 === me ? 'yellow' : undefined);
    await signOut(page);
  }
});
