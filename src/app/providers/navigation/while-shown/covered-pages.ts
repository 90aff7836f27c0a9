import { DOCUMENT, inject, Injectable } from '@angular/core';
import { filter, map, Subject, type Observable } from 'rxjs';

/** Which of the pages that are kept alive lie under another one. */
@Injectable({ providedIn: 'root' })
export class CoveredPages {
  private readonly covered = new WeakSet<Element>();
  private readonly returned = new Subject<Element>();

  constructor() {
    const document = inject(DOCUMENT);
    // The UI kit's page events don't bubble, but on their way down the document sees those of every page.
    const listen = (type: string, change: (page: Element) => void) =>
      document.addEventListener(type, (event) => change(event.target as Element), { capture: true });
    listen('ionViewWillLeave', (page) => this.covered.add(page));
    listen('ionViewWillEnter', (page) => {
      this.covered.delete(page);
      this.returned.next(page);
    });
    listen('ionViewDidLeave', (page) => forgetSelection(document, page));
  }

  isCovered(part: Element): boolean {
    const page = pageOf(part);
    return page !== null && this.covered.has(page);
  }

  /** The page that this part belongs to is about to show, for the first time or again. */
  shows(part: Element): Observable<void> {
    return this.returned.pipe(
      filter((page) => page === pageOf(part)),
      map(() => undefined),
    );
  }
}

const pageOf = (part: Element) => part.closest('.ion-page');

/**
 * A tap on a text leaves a caret there that nobody sees. In a hidden page the browser looks for its place at each
 * layout, through all that the page holds.
 */
function forgetSelection(document: Document, page: Element): void {
  const selection = document.getSelection();
  if (page.contains(selection?.anchorNode ?? null)) selection!.removeAllRanges();
}
