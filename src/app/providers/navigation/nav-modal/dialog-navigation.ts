import { inject, Injectable } from '@angular/core';
import { CustomNavParamService } from '#app/providers/navigation/page-stack/go-to-page';
import { type RouteStackEntry } from '#app/providers/navigation/page-stack/steps-to-restore';
import { OpenModal } from './open-modal';

/**
 * What pages in a dialog get for `CustomNavParamService`: they read what the dialog was opened with, and nothing that
 * they do moves the pages behind it. Further pages open over the dialog, by `PageOpener`.
 */
@Injectable()
export class DialogNavigation implements Partial<CustomNavParamService> {
  private readonly dialog = inject(OpenModal);
  private readonly app = inject(CustomNavParamService, { skipSelf: true });
  private readonly visit: RouteStackEntry = { route: '', state: null, id: -1, children: [] };

  init(): void {}

  get<T = unknown>(key: string): T | null {
    return (this.dialog.topParams[key] as T | undefined) ?? null;
  }

  isKnownPage(name: string): boolean {
    return this.app.isKnownPage(name);
  }

  currentStack(): RouteStackEntry {
    return this.visit;
  }

  /** Back closes a dialog whole, with all changes made in it. */
  async setStackChildren(): Promise<void> {}

  pop(): Promise<unknown> {
    return this.dialog.hasPageBelow ? this.dialog.pop() : this.dialog.close();
  }
}
