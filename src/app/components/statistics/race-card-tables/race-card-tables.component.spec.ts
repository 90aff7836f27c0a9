/*
 * Checks when the short tables of the race card are replaced in the page and when they are merely
 * filled anew. It changes the draw records and the end of the race step by step, and counts how
 * many different table elements have stood in the same place.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { expect, it } from 'vitest';
import { CustomNavParamService } from '#app/providers/navigation/page-stack/go-to-page';
import { RaceCardManagerProvider } from '#app/providers/races/race-card-manager/race-card-manager';
import { StatRaceCardComponent } from './race-card-tables.component';

it('puts a new table in place of one with other columns, for Safari keeps the widths of those it has', () => {
  const state = {
    distanceSimple: [],
    ratingList: [],
    statsListTotal: [],
    statsListLastSection: [],
    drawStat: [] as object[],
    jockeyTrainerResults: [],
  };
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      { provide: RaceCardManagerProvider, useValue: state },
      { provide: CustomNavParamService, useValue: { isKnownPage: () => false } },
    ],
  });
  const card = TestBed.createComponent(StatRaceCardComponent);
  card.componentRef.setInput('raceId', 1);
  const tables = new Set<Element>();
  const draw = () => {
    card.detectChanges();
    // The fifth table is the one of draws. A set ignores an element it already holds, so its size
    // grows only when a new table was put there.
    return tables.add(card.nativeElement.querySelectorAll('table')[4]).size;
  };
  expect(draw()).toBe(1);
  // A new array each time, since the component compares lists by identity. Going from no records
  // to some changes the layout; the next list has only other figures and keeps the table.
  state.drawStat = [{ DisplayHorseNum: '3', Draw: 7, WinPercentage: 10 }];
  expect(draw()).toBe(2);
  state.drawStat = [{ DisplayHorseNum: '4', Draw: 8, WinPercentage: 12 }];
  expect(draw()).toBe(2);
  card.componentRef.setInput('isRaceEnded', true);
  expect(draw()).toBe(3);
});
