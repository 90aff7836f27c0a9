/*
 * Opens two dialogs on one page and checks that each answers for itself: touch moves and clicks on
 * a backdrop concern its own dialog, and Escape goes to the one opened last.
 */
import { Component, viewChildren } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { BramwixDialogComponent } from './dialog.component';

@Component({
  selector: 'app-two-dialogs',
  imports: [BramwixDialogComponent],
  template: `
    <bramwix-dialog id="lower">lower</bramwix-dialog>
    <bramwix-dialog id="upper" [preventScroll]="true">upper</bramwix-dialog>
  `,
})
class TwoDialogsComponent {
  dialogs = viewChildren(BramwixDialogComponent);
}

it('holds its own backdrop still, not that of another dialog', () => {
  const { page, backdrop } = render();
  const moves = ['lower', 'upper'].map((id) => {
    // Has to be cancelable, or defaultPrevented would stay false whatever the dialog does.
    const move = new Event('touchmove', { cancelable: true, bubbles: true });
    backdrop(id).dispatchEvent(move);
    return move.defaultPrevented;
  });
  expect(moves).toEqual([false, true]);

  backdrop('upper').click();
  page.detectChanges();
  expect(page.nativeElement.textContent.trim()).toBe('lower');
});

it('closes the dialog that was opened last on Escape', () => {
  const { page } = render();
  const [lower, upper] = page.componentInstance.dialogs();
  const press = () =>
    document.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape', bubbles: true, cancelable: true }));
  press();
  // Draws the page without the upper dialog before Escape is pressed again.
  page.detectChanges();
  expect([lower!.isPresent(), upper!.isPresent()]).toEqual([true, false]);
  press();
  expect(lower!.isPresent()).toBe(false);
});

/**
 * The first detectChanges creates the dialogs, present() then opens them from lower to upper, and
 * the second draws their backdrops. The Escape test relies on that order.
 */
function render() {
  const page = TestBed.createComponent(TwoDialogsComponent);
  page.detectChanges();
  page.componentInstance.dialogs().forEach((dialog) => dialog.present());
  page.detectChanges();
  return {
    page,
    backdrop: (id: string): HTMLElement => page.nativeElement.querySelector(`#${id} .dialogBackground`),
  };
}
