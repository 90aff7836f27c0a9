/*
 * Drives the covering dialog through a fake bridge whose owner is a writable signal, then checks
 * whether the dialog is open, what it says and that its button takes the data over.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { beforeAll, expect, it, vi } from 'vitest';
import { BrowserSqliteBridge, type FilesOwner } from '#app/platform/sqlite/browser-sqlite-bridge';
import { OpenElsewhereComponent } from './open-elsewhere.component';

beforeAll(() => {
  // jsdom knows the element but not its methods.
  HTMLDialogElement.prototype.showModal = function () {
    this.open = true;
  };
  HTMLDialogElement.prototype.close = function () {
    this.open = false;
  };
});

it('covers the app only while another tab has the data', async () => {
  const bridge = { owner: signal<FilesOwner>('opening'), takeOver: vi.fn() };
  TestBed.configureTestingModule({
    providers: [provideTranslateService({ lang: 'EN' }), { provide: BrowserSqliteBridge, useValue: bridge }],
  });
  const shown = TestBed.createComponent(OpenElsewhereComponent);
  shown.autoDetectChanges();
  const dialog: HTMLDialogElement = shown.nativeElement.querySelector('dialog');
  const states: [FilesOwner, boolean, string][] = [
    ['opening', false, ''],
    ['elsewhere', true, 'elsewhereText'],
    ['silent', true, 'elsewhereSilent'],
    ['device', false, ''],
  ];
  // One component goes through all states in turn: `silent` finds the dialog already open, and
  // `device` has to close it again.
  for (const [owner, isOpen, text] of states) {
    bridge.owner.set(owner);
    // The new owner reaches the effect and the template only with the next change detection.
    await shown.whenStable();
    expect([dialog.open, dialog.textContent]).toEqual([isOpen, expect.stringContaining(text)]);
  }
  // The dialog is closed by now, but jsdom delivers the click all the same.
  dialog.querySelector('button')!.click();
  expect(bridge.takeOver).toHaveBeenCalledOnce();
});
