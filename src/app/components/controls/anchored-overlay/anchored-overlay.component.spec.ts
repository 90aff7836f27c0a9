/*
 * Checks the overlay from outside: where its panel and pointer stand, that it leaves with its
 * page, and how arrow keys move the focus in a menu. The panel is looked up in the whole document,
 * not inside the component's own element.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { expect, it, vi } from 'vitest';
import { AnchoredOverlayComponent } from './anchored-overlay.component';

// The pointer's place may come as left or as x; both end up in the same --pointer property. With
// isTop false, the class is pointer-bottom.
it.each([
  [{ left: 134, isTop: false }, '134px', 'pointer-bottom'],
  [{ x: 178, isTop: true }, '178px', 'pointer-top'],
])('takes the place that a screen has worked out, with the pointer at %o', (pointerPos, left, side) => {
  const overlay = TestBed.createComponent(AnchoredOverlayComponent);
  overlay.componentRef.setInput('label', 'Favourite');
  overlay.componentRef.setInput('position', { left: 10, top: 610 });
  overlay.componentRef.setInput('pointerPos', pointerPos);
  overlay.detectChanges();
  const panel = document.querySelector<HTMLElement>('[role=dialog]')!;
  expect(panel.style.translate).toBe('10px 610px');
  expect(panel.style.getPropertyValue('--pointer')).toBe(left);
  expect(panel.classList).toContain(side);
  overlay.destroy();
  expect(panel.isConnected).toBe(false);
});

// No change detection is run after the navigation, so the panel has to be gone by then without it,
// and closed must have fired exactly once.
it('goes with the page, though that is not drawn again', async () => {
  const overlay = TestBed.createComponent(AnchoredOverlayComponent);
  overlay.componentRef.setInput('label', 'Favourite');
  overlay.detectChanges();
  const closed = vi.fn();
  overlay.componentInstance.closed.subscribe(closed);
  await TestBed.inject(Router).navigateByUrl('/');
  expect(closed).toHaveBeenCalledTimes(1);
  expect(document.querySelector('[role=dialog]')).toBeNull();
});

@Component({
  imports: [AnchoredOverlayComponent],
  template: `
    <app-anchored-overlay label="Order">
      <button type="button" role="menuitem">first</button>
      <button type="button" role="menuitem">last</button>
    </app-anchored-overlay>
  `,
})
class Menu {}

it('goes through a menu with the arrow keys, round its ends', () => {
  const menu = TestBed.createComponent(Menu);
  menu.detectChanges();
  // Returns the text of whatever has the focus after the key, so each press yields one entry of
  // the expected list. The third ArrowDown wraps from last to first, and ArrowUp wraps back from
  // there.
  const press = (key: string) => {
    document.querySelector('[role=dialog]')!.dispatchEvent(new KeyboardEvent('keydown', { key }));
    return document.activeElement?.textContent;
  };
  expect(['ArrowDown', 'ArrowDown', 'ArrowDown', 'ArrowUp'].map(press)).toEqual([
    'first',
    'last',
    'first',
    'last',
  ]);
});
