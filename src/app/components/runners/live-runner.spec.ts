/*
 * Checks that a row redraws itself when its record is changed in place. The host passes one object
 * that is never replaced, so the input binding itself has nothing new to report. Each step alters
 * that object, runs a pass from the host, and compares the odds and the row's tint with the step
 * before.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideKit } from '#app/platform/kit';
import { provideTranslateService } from '@ngx-translate/core';
import { expect, it } from 'vitest';
import { Odd } from '#app/model/odd';
import { type RaceCardHorse } from '#app/model/race-card-horse';
import { DbProvider } from '#app/providers/data/db';
import { FavColor, HORSE_FAV_TYPE } from '#app/util/enums/index';
import { HorseComponent } from './horse-row/horse-row-chinese.component';

@Component({ imports: [HorseComponent], template: '<horse [horse]="horse" />' })
class ListComponent {
  readonly horse = {
    HorseName: '風鈿',
    DateOfBirth: '2020-08-18 00:00:00',
    DisplayHorseNum: '3',
    FavType: HORSE_FAV_TYPE.NORMAL,
    favColor: -1,
    Win: new Odd(35, '3.5', 0),
    Place: new Odd(14, '1.4', 0),
  } as unknown as RaceCardHorse;
}

it('shows new odds and a new mark of a record that was changed in place', () => {
  TestBed.configureTestingModule({
    providers: [provideKit(), provideTranslateService(), { provide: DbProvider, useValue: {} }],
  });
  const list = TestBed.createComponent(ListComponent);
  const { horse } = list.componentInstance;
  // Gives win, place and tint in that order. An odds cell reads as text and class, trimmed, so
  // plain odds are just '3.5'. The tint is what the row's class holds besides 'sheet', and ''
  // without a mark.
  const shown = () => {
    list.detectChanges();
    const row = list.nativeElement as HTMLElement;
    const odds = [...row.querySelectorAll('runner-odds span')];
    const tint = row.querySelector('.sheet')!.className.replace('sheet', '').trim();
    return [...odds.map((cell) => `${cell.textContent} ${cell.className}`.trim()), tint];
  };
  expect(shown()).toEqual(['3.5', '1.4', '']);

  // From 35 down to 32 the win odds have shortened; the place odds keep their old object and must
  // stay plain.
  horse.Win = new Odd(32, '3.2', 0);
  expect(shown()).toEqual(['3.2 shorter', '1.4', '']);

  Object.assign(horse, { FavType: HORSE_FAV_TYPE.FAV, favColor: FavColor.Pink });
  expect(shown()).toEqual(['3.2 shorter', '1.4', 'favourite-pink']);

  Object.assign(horse, { PlaceExtra: { ColourCode: 1 } });
  expect(shown()).toEqual(['3.2 shorter', '1.4 favourite', 'favourite-pink']);
});
