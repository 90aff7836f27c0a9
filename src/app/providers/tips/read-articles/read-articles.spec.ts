/*
 * Follows a series of articles through the record of what was read, with a stubbed server that
 * fails the first time, and compares the calls that reached it.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { WebSocketService } from '#app/services/web-socket.service';
import { ReadArticles } from './read-articles';

it('tells the server once of each race, and again only when it was not heard', async () => {
  const told = vi.fn<(raceDate: string, raceId: number) => Promise<unknown>>().mockResolvedValue({});
  TestBed.configureTestingModule({
    providers: [{ provide: WebSocketService, useValue: { sendLogViewCount: told } }],
  });
  const seen = TestBed.inject(ReadArticles);
  const read = async (raceDate: string, raceId: number, tipsterId: number) => {
    seen.add(raceDate, { raceId, tipsterId });
    // `add` returns before the server has answered. Without this wait, the next article on the
    // same race would find it still under way and tell nothing.
    await vi.waitFor(() => expect(seen['telling'].size).toBe(0));
  };
  told.mockRejectedValueOnce('WebSocketNotReady');
  await read('2026-01-14', 4, 2);
  await read('2026-01-14', 4, 7);
  await read('2026-01-14', 4, 12);
  await read('2026-01-14', 5, 12);
  // Race 4 was told already, but another date begins a new record.
  await read('2026-01-18', 4, 12);
  expect(told.mock.calls).toEqual([
    ['2026-01-14', 4],
    ['2026-01-14', 4],
    ['2026-01-14', 5],
    ['2026-01-18', 4],
  ]);
});
