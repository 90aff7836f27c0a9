/*
 * Holds back a dialog's page so that `dismissAll` falls between the call of `create` and its end.
 */
import { Component, type Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { ModalController } from '#app/providers/base/dialogs/dialogs';
import { NavModalController } from './nav-modal';

@Component({ template: '' })
class NotesPage {}

it('shows no dialog that was on its way when all were closed, and leaves nobody waiting for it', async () => {
  const element = Object.assign(document.createElement('ion-modal'), { present: vi.fn() });
  const create = async () => {
    // Attached at once, so that the last check proves a removal and not merely an element that
    // never got in.
    document.body.append(element);
    return element;
  };
  TestBed.configureTestingModule({ providers: [{ provide: ModalController, useValue: { create } }] });
  const modals = TestBed.inject(NavModalController);
  let arrive!: (page: Type<unknown>) => void;
  const opening = modals.create(new Promise((resolve) => (arrive = resolve)));
  // No dialog is open yet; this only raises `clearings`, which `create` noted before it began to
  // wait for the page.
  await modals.dismissAll();
  arrive(NotesPage);
  const dialog = await opening;
  await dialog.present();
  expect(await dialog.onDidDismiss()).toEqual({});
  expect(element.present).not.toHaveBeenCalled();
  expect(element.isConnected).toBe(false);
});
