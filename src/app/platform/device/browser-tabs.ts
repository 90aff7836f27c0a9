import { Injectable } from '@angular/core';

/** The one way to an address outside the app. */
@Injectable({ providedIn: 'root' })
export class BrowserTabs {
  /** False for anything but a web address. The page that opens gets no hold of the app. */
  open(address: string): boolean {
    if (!/^https?:\/\//i.test(address) || !URL.canParse(address)) return false;
    window.open(address, '_blank', 'noopener,noreferrer');
    return true;
  }
}
