/*
 * Sends made-up viewport sizes through the service and checks which of them count as a keyboard.
 */
import { DOCUMENT } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { OnScreenKeyboard } from './on-screen-keyboard';

it('tells the keyboard from a turned device, a browser bar and a zoomed page', () => {
  const viewport = Object.assign(new EventTarget(), { width: 390, height: 780, scale: 1 });
  TestBed.configureTestingModule({
    providers: [{ provide: DOCUMENT, useValue: { defaultView: { visualViewport: viewport } } }],
  });
  const heard: boolean[] = [];
  TestBed.inject(OnScreenKeyboard).isShown$.subscribe((isShown) => heard.push(isShown));
  const resize = (width: number, height: number, scale = 1) => {
    Object.assign(viewport, { width, height, scale }).dispatchEvent(new Event('resize'));
    // Repeated answers are not sent again, so the last one heard still holds.
    return heard.at(-1);
  };
  // 440 is below three quarters of 780, which is 585; 720 is not.
  expect(resize(390, 440)).toBe(true);
  expect(resize(390, 720)).toBe(false);
  // Zoomed twofold, 195 by 390 is still 390 by 780.
  expect(resize(195, 390, 2)).toBe(false);
  // A new width starts a new full height of 340, so only less than 255 counts next.
  expect(resize(844, 340)).toBe(false);
  expect(resize(844, 160)).toBe(true);
});
