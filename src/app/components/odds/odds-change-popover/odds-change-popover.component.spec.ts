/*
 * Renders the popover against a hand-filled odds engine and checks the text it shows. `line` makes
 * an engine record and `open` sets up the engine, creates the popover and hands back the race
 * together with a `texts` reader. The reader runs change detection before each reading, so a test
 * can alter the race and read again. Texts are translation keys, as no translations are loaded.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { expect, it } from 'vitest';
import { type OddsPopupRequest } from '#app/components/odds/odds-requests';
import { LastOdds } from '#app/model/last-odds';
import { StartAgain } from '#app/providers/base/start-again/start-again';
import { type Runner } from '#app/providers/data/racing-data/queries/races';
import { partOf } from '#app/providers/data/testing/part-of';
import { emptyRaceOdds } from '#app/providers/odds/odds-engine/live-odds';
import { OddsChangeProvider } from '#app/providers/odds/odds-engine/odds-engine';
import { OddsPopoverType, PoolType } from '#app/util/enums/odds';
import { OddsChangePopoverComponent } from './odds-change-popover.component';

function line(horse: string, odd: number, prevOdd = odd, pool?: PoolType): LastOdds {
  // Percent from the former odds: 120 after 150 gives -30 * 100 / 150 = -20. Former odds of 0 give
  // 0 here, which avoids a division by zero.
  const change = prevOdd && Math.round(((odd - prevOdd) * 100) / prevOdd);
  // Odds of 0 get the kind -1, which the forecast test expects to read "scratched". The bet of 25
  // is what the texts show as +2.5.
  const odds = new LastOdds(horse, odd, change, prevOdd, odd ? 0 : -1, 25, 0, pool);
  odds.process();
  return odds;
}

function open(request: Partial<OddsPopupRequest>) {
  TestBed.configureTestingModule({
    providers: [provideTranslateService(), { provide: StartAgain, useValue: {} }],
  });
  // The engine must be filled before the first `texts()`, since the popover reads race and names
  // from it by `raceNum - 1`.
  const odds = TestBed.inject(OddsChangeProvider);
  odds.racesOdds = [emptyRaceOdds(1)];
  odds.raceHorseNames = [['Whirl', 'Moss'].map((HorseName) => partOf<Runner>({ HorseName }))];
  const popover = TestBed.createComponent(OddsChangePopoverComponent);
  const target = document.createElement('button');
  // The test's own fields come last, so they can replace the default type, as the overnight case
  // does.
  popover.componentRef.setInput('request', { target, type: OddsPopoverType.HotTrend, ...request });
  popover.componentRef.setInput('raceNum', 1);
  const texts = () => {
    popover.detectChanges();
    const sections = document.querySelectorAll('app-anchored-overlay section');
    return [...sections].map((section) => {
      const parts = section.querySelectorAll('small, i, .ui-cloth, .name, strong, dt, dd, p');
      return [...parts]
        .map((part) => part.textContent!.trim())
        .filter(Boolean)
        .join(' ');
    });
  };
  // This is the very object in the engine's list, so lines pushed to it reach the popover.
  return { race: odds.racesOdds[0]!, texts };
}

/**
 * With `fromLastOdds` the popover looks its records up in the engine's list by `horse`; `idx`
 * plays no part in that, so the order may have moved.
 */
const FORECAST = {
  fromForecast: true,
  oddsDetail: { type: PoolType.Dividend_Forecast, idx: 0, fromLastOdds: true },
};

it('tells both orders of a forecast, the tapped one first, and follows their odds', () => {
  // The engine's forecast list has no such orders yet, so the records of the request itself are
  // shown.
  const { race, texts } = open({ ...FORECAST, odds1: line('3-7', 120, 150), odds2: line('7-3', 180) });
  expect(texts()).toEqual([
    'Dividend_Forecast 3 → 7 12 lastTwoMinPopover 15→ ▼20% +2.5oddsChangeUnit',
    'Dividend_Forecast 7 → 3 18 lastTwoMinPopover 18→ = +2.5oddsChangeUnit',
  ]);
  // In another place: an order before them is on offer again.
  race.oddFCT.push(line('1-2', 50), line('3-7', 100, 120), line('7-3', 0, 180));
  // 100 after 120 is a fall of 16.7 percent, shown as 17. Odds of 0 leave only the pool, the pair
  // and "scratched".
  expect(texts()).toEqual([
    expect.stringContaining('10 lastTwoMinPopover 12→ ▼17%'),
    'Dividend_Forecast 7 → 3 scratched',
  ]);
});

// One move in both forms: a night record with finished texts, and an engine record in tenths,
// where 40 after 50 gives the same -20 percent. Both must read alike.
it.each([
  {
    pool: PoolType.Dividend_Quinella,
    horse: '1-2',
    OddValue: '4.0',
    PrevOdd: '5.0',
    oddChange: -20,
    displayOddChange: '20',
    displayBetMoney: '2.5',
    displayBetMoneyNumber: 2.5,
  },
  line('1-2', 40, 50, PoolType.Dividend_Quinella),
])('tells a move of the night, in either form, with its pair, pool and time', (odds) => {
  const capturedAt = { time: '', before: '2 hr', clock: '18:50', secs: 7200 };
  // Without `oddsDetail` the pool's name has to come from the record: `pool` in one form,
  // `poolType` in the other.
  const { texts } = open({ type: OddsPopoverType.Overnight, odds, capturedAt });
  expect(texts()).toEqual([
    'Dividend_Quinella 1 Whirl + 2 Moss timeBeforeStart 18:50 4.0 oddsChange 5.0→ ▼20% +2.5oddsChangeUnit',
  ]);
});

it('makes up no former odds for a reserve that has just come in', () => {
  // An explicit 0 does not trigger the default of `line`, so the record really has no former odds
  // and a dash stands in their place.
  const { texts } = open({ odds: line('1', 40, 0, PoolType.Dividend_Win) });
  expect(texts()).toEqual([expect.stringMatching(/4\.0 lastTwoMinPopover – /)]);
});
