/*
 * Checks that a race number given by the database is kept, that a failure is not, and that the id
 * -1 gets 1 without a question.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { DbAtStart } from '#app/providers/data/db-at-start';
import { OddsChangeProvider } from '#app/providers/odds/odds-engine/odds-engine';
import { WebSocketService } from '#app/services/web-socket.service';
import { RaceCardManagerProvider } from './race-card-manager';

it('asks the database for a race number once, and again after a failure', async () => {
  const getRaceNumByRaceId = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      { provide: DbAtStart, useValue: { getRaceNumByRaceId } },
      { provide: OddsChangeProvider, useValue: {} },
      { provide: WebSocketService, useValue: {} },
    ],
  });
  const raceCards = TestBed.inject(RaceCardManagerProvider);
  expect(await raceCards.getRaceNumByRaceId(-1)).toBe(1);
  getRaceNumByRaceId.mockRejectedValueOnce('No such Race ID: 9').mockResolvedValue(4);
  await expect(raceCards.getRaceNumByRaceId(9)).rejects.toBe('No such Race ID: 9');
  expect([await raceCards.getRaceNumByRaceId(9), await raceCards.getRaceNumByRaceId(9)]).toEqual([4, 4]);
  // One call failed and one gave 4. The second 4 came from what was kept, which the equal answers
  // alone would not show.
  expect(getRaceNumByRaceId).toHaveBeenCalledTimes(2);
});
