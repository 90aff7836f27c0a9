import { inject, Injectable } from '@angular/core';
import { BrowserTabs } from '#app/platform/device/browser-tabs';

/** Opens addresses that come from data, the server or a banner. Only web addresses open. */
@Injectable({ providedIn: 'root' })
export class OutsideOpenerProvider {
  private readonly tabs = inject(BrowserTabs);

  /**
   * `host` names the one host that the address must have, with its port if it has one: "racing.example" lets
   * neither "racing.example.evil.example" nor "x.racing.example" through. False when nothing was opened.
   */
  open(address: string, host?: string): boolean {
    const url = URL.canParse(address) ? new URL(address) : null;
    if (!url || (host !== undefined && url.host !== host.toLowerCase())) return false;
    return this.tabs.open(url.href);
  }
}
