import { Injectable } from '@angular/core';
import { isWebAddress } from '#app/util/helpers/web-pages';

/** The one way to an address outside the app. */
@Injectable({ providedIn: 'root' })
export class BrowserTabs {
  /** False for anything but a web address. The page that opens gets no hold of the app. */
  open(address: string): boolean {
    if (!isWebAddress(address)) return false;
    window.open(address, '_blank', 'noopener,noreferrer');
    return true;
  }
}
