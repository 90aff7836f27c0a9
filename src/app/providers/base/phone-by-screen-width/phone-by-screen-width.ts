import { DOCUMENT, inject, Injectable } from '@angular/core';

const WIDEST_PHONE = 736;

/** Tells a phone by the width of the device's screen, however narrow a tablet's window is. */
@Injectable({ providedIn: 'root' })
export class UserDeviceManagerProvider {
  private readonly document = inject(DOCUMENT);

  isMobilePhone(): boolean {
    return (this.document.defaultView?.screen.width ?? 0) <= WIDEST_PHONE;
  }
}
