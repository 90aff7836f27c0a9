import { inject, Injectable, Injector } from '@angular/core';
import { BrowserTabs } from '#app/platform/device/browser-tabs';
import { NetworkStatus } from '#app/platform/device/network-status';
import { BriefNotice } from '#app/providers/notices/brief-notice/brief-notice';

/** Opens addresses that come from data, the server or a banner. Only web addresses open. */
@Injectable({ providedIn: 'root' })
export class OutsideOpenerProvider {
  private readonly tabs = inject(BrowserTabs);
  private readonly network = inject(NetworkStatus);
  private readonly injector = inject(Injector);

  /**
   * `host` names the one host that the address must have, with its port if it has one: "racing.example" lets
   * neither "racing.example.evil.example" nor "x.racing.example" through. False when nothing was opened: without a
   * network it would be the browser's own error, from which an installed app knows no way back.
   */
  open(address: string, host?: string): boolean {
    const url = URL.canParse(address) ? new URL(address) : null;
    if (!url || (host !== undefined && url.host !== host.toLowerCase())) return false;
    if (this.network.isOnline) return this.tabs.open(url.href);
    void this.injector.get(BriefNotice).say('pageNeedsConnection');
    return false;
  }
}
