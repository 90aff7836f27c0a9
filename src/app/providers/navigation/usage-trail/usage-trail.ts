import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import { WebSocketService } from '#app/services/web-socket.service';
import { Util } from '#app/util/util';

type Step = 'switchRace' | 'changeTab' | 'changeviewmode' | 'changefiltermode';

/** What the user chooses on a page, noted in the system log with the page's address. */
@Injectable({ providedIn: 'root' })
export class UsageTrail {
  private readonly server = inject(WebSocketService);
  private readonly router = inject(Router);

  add(step: Step, chosen: number): void {
    Util.setPageFootprint(this.server, null, `${this.router.url}:${step}:${chosen}`);
  }
}
