import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { Odd } from '#app/model/odd';
import { WinPlaceComponent } from './win-place.component';

it.each([
  ['a hot runner', 1, { ColourCode: 1 }, 'favourite', ['', 'favourite']],
  ['a runner without a sharp move', 1, {}, '', ['', '']],
  ['a hot runner that the user has hidden', 2, { ColourCode: 1 }, '', ['', '']],
  ['a runner that the engine does not know', 1, null, '', []],
])('marks %s in its box and on its strips', (_, FavType, WinExtra, mark, dots) => {
  const cell = TestBed.createComponent(WinPlaceComponent);
  const inputs = {
    win: new Odd(35, '3.5', 0),
    winExtra: WinExtra,
    favType: FavType,
    horse: { FavType, WinExtra, PlaceExtra: null },
    isShowGrayBottom: true,
    showForEnglishTabletOnly: true,
  };
  for (const [name, value] of Object.entries(inputs)) cell.componentRef.setInput(name, value);
  cell.detectChanges();
  const [win, place] = (cell.nativeElement as HTMLElement).querySelectorAll('.box');
  expect(win!.className.replace('box', '').trim()).toBe(mark);
  expect([...win!.querySelectorAll('.strip img')].map((dot) => dot.className)).toEqual(dots);
  expect([win, place].map((box) => box!.querySelector('.odds')!.textContent.trim())).toEqual(['3.5', '--']);
});
