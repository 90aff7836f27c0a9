/*
 * Checks which dividend rows are marked when one of the picks was withdrawn, with a stub in place
 * of the database.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { expect, it } from 'vitest';
import { DbProvider } from '#app/providers/data/db';
import { PicksResultComponent } from './picks-result.component';

it('marks what the picks have won, without the one that was withdrawn', async () => {
  const pool = (dividend: number, combinations: string[]) => ({
    dividend,
    dividendList: combinations.map((Combination) => ({ Combination, FormattedAmount: '$25.5' })),
  });
  // Runner 3 is in every pool but scratched, which leaves the picks 12, 7 and 1. So '3' and '3,12'
  // must stay unmarked, while '12', '7' and '7,12' are hits.
  const dividendList = [pool(1, ['3']), pool(2, ['3', '12', '7']), pool(4, ['3,12', '3,7', '7,12'])];
  const getDividends = async () => ({ mainDividends: { dividendList } });
  TestBed.configureTestingModule({
    providers: [provideTranslateService(), { provide: DbProvider, useValue: { getDividends } }],
  });
  const fixture = TestBed.createComponent(PicksResultComponent);
  const horses = [
    { HorseNum: 12, FinishPlace: 2 },
    { HorseNum: 7, FinishPlace: 3 },
    { HorseNum: 1, FinishPlace: 9 },
    { HorseNum: 3, FinishPlace: 24, Scratched: 1 },
  ];
  fixture.componentRef.setInput('tip', { raceId: 1, horses });
  fixture.detectChanges();
  // The dividends come through a promise, so the rows are there only after this wait and a second
  // round of change detection.
  await fixture.whenStable();
  fixture.detectChanges();
  const hits = (fixture.nativeElement as HTMLElement).querySelectorAll('.hit b');
  expect(Array.from(hits, ({ textContent }) => textContent)).toEqual(['12', '7', '7,12']);
});
