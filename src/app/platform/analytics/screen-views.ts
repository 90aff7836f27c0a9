import { DOCUMENT, inject, Injectable } from '@angular/core';

/** The document event that carries a screen's name to whatever hosts the app. */
export const SCREEN_VIEW = 'app:screen-view';

/**
 * Screen views leave the app as events of the document: a native shell listens and hands them to its own
 * analytics. In a plain browser nobody listens, and nothing is kept or sent.
 */
@Injectable({ providedIn: 'root' })
export class ScreenViews {
  private readonly document = inject(DOCUMENT);

  record(name: string): void {
    this.document.dispatchEvent(new CustomEvent(SCREEN_VIEW, { detail: name }));
  }
}
