import { inject, Injectable } from '@angular/core';
import { SwUpdate } from '@angular/service-worker';
import { delay, race, Subject, timer } from 'rxjs';
import { AppLifecycle } from '#app/platform/device/app-lifecycle';

/** After so long in the background nobody expects to find the very same screen. */
const LONG_PAUSE_MS = 30 * 60_000;
/**
 * From the first screen of a user until the app's own files are stored; and at the latest, without one.
 * A first sign-in on a weak link downloads racing data for several minutes.
 */
const STORING_MS = { afterUse: 5_000, atLatest: 10 * 60_000 };
/** For a server that is there, also on a weak link. */
const ANSWER_MS = 15_000;

/**
 * A new version of the app arrives in the background and is used from the next start on. On a phone
 * that may be days away, so coming back after a long pause counts as a start too.
 */
@Injectable({ providedIn: 'root' })
export class AppUpdates {
  private readonly updates = inject(SwUpdate);
  private readonly lifecycle = inject(AppLifecycle);
  private readonly used = new Subject<void>();
  /**
   * Storing the app costs hundreds of requests: on a weak link the sign-in and the racing data come first.
   * There is no quiet moment to wait for, the countdown and the jobs leave none.
   */
  readonly timeToStore = race(this.used.pipe(delay(STORING_MS.afterUse)), timer(STORING_MS.atLatest));
  private isReady = false;
  private pausedAt = Infinity;

  /** All files of the app are on the device, and come from there. */
  get isStored(): boolean {
    return this.updates.isEnabled && !!navigator.serviceWorker.controller;
  }

  start(): void {
    if (!this.updates.isEnabled) return;
    this.updates.versionUpdates.subscribe(({ type }) => (this.isReady ||= type === 'VERSION_READY'));
    // The browser has thrown away files of this version, and the server no longer has them.
    this.updates.unrecoverable.subscribe(() => this.lifecycle.restart());
    this.lifecycle.pause.subscribe(() => (this.pausedAt = Date.now()));
    this.lifecycle.resume.subscribe(() => {
      if (this.isReady && Date.now() - this.pausedAt > LONG_PAUSE_MS) this.lifecycle.restart();
      else void this.look();
    });
  }

  /** The user is where they wanted to be: from now on, the network has time for the app itself. */
  inUse(): void {
    this.used.next();
  }

  /** Starts the app again in the newest version that the server has. */
  async useNewest(): Promise<void> {
    await this.look();
    // Nobody knows what the user is at by now.
    await this.lifecycle.rest();
    this.lifecycle.restart();
  }

  /**
   * Starts the app again in the newest version, with files that could not be had before: browsers remember for as long as
   * a page lives that one was missing. False when the server does not answer, without which the app would be gone altogether.
   */
  async startAgain(): Promise<boolean> {
    const isThere = await fetch('/health', {
      cache: 'no-store',
      signal: AbortSignal.timeout(ANSWER_MS),
    }).then(
      ({ ok }) => ok,
      () => false,
    );
    if (isThere) await this.useNewest();
    return isThere;
  }

  /** Fetches a new version if there is one; it is used from the next start on. */
  async look(): Promise<void> {
    // On the first visit everything is as new as it gets, and nobody would answer.
    if (!this.isStored) return;
    await this.updates.checkForUpdate().catch((error) => console.warn('[AppUpdates]', error));
  }
}
