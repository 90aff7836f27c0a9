import { inject, Injectable } from '@angular/core';
import { Constants } from '#app/util/constants';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { NavModalController } from '#app/providers/navigation/nav-modal/nav-modal';
import { TempCustomEventService } from '#app/providers/base/event-bus/event-bus';

const SHORTEST_STEP = 1000;

/**
 * The clock of the unattended run through pages and races. The run outlives the headers: each page that it comes to
 * has one, and the one on screen makes the next step.
 */
@Injectable({ providedIn: 'root' })
export class AutoNavigationProvider {
  private readonly storage = inject(CustomStorageProvider);
  private readonly events = inject(TempCustomEventService);
  private readonly navModalCtrl = inject(NavModalController);

  automationInterval?: ReturnType<typeof setInterval>;
  /** The run shows one page only, with race after race. */
  isSamePage = false;

  start(isSamePage: boolean): void {
    this.stop();
    this.isSamePage = isSamePage;
    this.navModalCtrl.autoNavStarted = true;
    const chosen = Number(this.storage.get(Constants.STORAGE_KEY_AUTOMATION_TIME_INTERVAL));
    const period = Math.max(SHORTEST_STEP, chosen || Constants.AUTO_TIME_INTERVAL);
    this.automationInterval = setInterval(() => this.events.publish('autoNavigation:step'), period);
    this.events.publish('autoNavigation:begin');
  }

  /** Ends the run and nothing else: the app's own jobs go on. */
  stop(): void {
    clearInterval(this.automationInterval);
    this.automationInterval = undefined;
    this.navModalCtrl.autoNavStarted = false;
  }
}
