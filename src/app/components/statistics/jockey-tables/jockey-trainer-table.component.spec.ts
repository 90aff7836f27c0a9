/*
 * Clicks through the three period boxes of the table of jockeys and trainers and checks which
 * period each click makes it ask the database for. Storage is a plain map that outlives the
 * clicks, so every step starts from the ticks that the former ones left.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { expect, it, vi } from 'vitest';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { DbProvider } from '#app/providers/data/db';
import { StatQuinellaJockeyTrainerComboComponent } from './jockey-trainer-table.component';

it('counts either the last 300 races or seasons, and always something', async () => {
  const getJockeyTrainerResults = vi.fn(async (_race: number, _period: unknown) => []);
  const stored = new Map<string, unknown>();
  const storage = {
    get: (key: string) => stored.get(key),
    set: (key: string, to: unknown) => stored.set(key, to),
  };
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      { provide: CustomStorageProvider, useValue: storage },
      { provide: DbProvider, useValue: { getJockeyTrainerResults } },
    ],
  });
  const fixture = TestBed.createComponent(StatQuinellaJockeyTrainerComboComponent);
  fixture.componentRef.setInput('raceId', 7);
  fixture.detectChanges();
  const [recent, thisSeason, lastSeason] = fixture.nativeElement.querySelectorAll('[role=checkbox]');
  // The order matters. Clicking the only ticked box changes nothing, as the first and fifth steps
  // show; a season switches the 300 races off, and the 300 races switch both seasons off.
  for (const [box, period] of [
    [recent, 'recent'],
    [lastSeason, { seasonsAgo: [1] }],
    [thisSeason, { seasonsAgo: [0, 1] }],
    [lastSeason, { seasonsAgo: [0] }],
    [thisSeason, { seasonsAgo: [0] }],
    [recent, 'recent'],
  ]) {
    box.click();
    fixture.detectChanges();
    expect(getJockeyTrainerResults).toHaveBeenLastCalledWith(7, period);
  }
});
