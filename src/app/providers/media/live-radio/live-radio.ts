import { HttpClient } from '@angular/common/http';
import { inject, Injectable, NgZone } from '@angular/core';
import { firstValueFrom, type Subscription } from 'rxjs';
import { AudioPlayer, type AudioTrack } from '#app/platform/media/audio-player';
import { secured } from '#app/services/link/secure-address';
import { WebSocketService } from '#app/services/web-socket.service';
import { Util } from '#app/util/util';
import { CustomPlatformService } from '#app/providers/base/custom-platform/custom-platform';
import { FirstPaint } from '#app/providers/base/first-paint/first-paint';
import { TempCustomEventService } from '#app/providers/base/event-bus/event-bus';
import { BroadcastTopic } from '#app/providers/base/event-bus/topics';

export enum STREAMING_STATUS {
  INIT,
  READY,
  LOADING_READY,
  LOADING_PLAY,
  LOADING_PAUSE,
  LOADED,
  PLAYING,
  PAUSED,
  /** Nothing is on the air. */
  DISABLED,
}

/** A broken stream is tried again at this distance. */
const RETRY_AFTER = 10_000;

/**
 * The live radio: one player for the whole app, so that it plays on from page to page and never twice. Where the
 * stream is, the server tells: at the start, by a push when it moves or goes off the air, and after a failure.
 */
@Injectable({ providedIn: 'root' })
export class LiveRadioProvider {
  private readonly http = inject(HttpClient);
  private readonly player = inject(AudioPlayer);
  private readonly server = inject(WebSocketService);

  status = STREAMING_STATUS.READY;
  /** The stream has failed and is tried again until it can be had. */
  hasError = false;

  private streamSrc = '';
  /** The user has started the radio and not stopped it. */
  private isWanted = false;
  private isAppActive = true;
  /** There is a sound only between play and stop: a live stream that was paused would go on in the past. */
  private sound?: { track: AudioTrack; states: Subscription };
  private lastTry = 0;
  private retry?: ReturnType<typeof setTimeout>;

  constructor() {
    const zone = inject(NgZone);
    const platform = inject(CustomPlatformService);
    inject(TempCustomEventService).subscribe(BroadcastTopic.Radio, ({ returnInfoJson }) => {
      const { url } = JSON.parse(String(returnInfoJson)) as { url?: string };
      if (!this.hasError) this.moveTo(url);
    });
    this.server.connectionStatusSubject.subscribe((isConnected) => {
      // A pause of the app closes the link before it is told of here.
      const isHeard = this.isAppActive && !this.server.paused && this.status === STREAMING_STATUS.PLAYING;
      if (!isConnected && isHeard) zone.run(() => this.playerPause());
    });
    platform.pause.subscribe(() => (this.isAppActive = false));
    platform.resume.subscribe(() => {
      this.isAppActive = true;
      void this.refresh();
    });
    void inject(FirstPaint).done.then(() => this.refresh());
  }

  playerPlay(): void {
    this.isWanted = true;
    if (this.streamSrc && !this.hasError) return this.open();
    this.status = STREAMING_STATUS.LOADING_PLAY;
    void this.tryAgain();
  }

  playerPause(): void {
    this.isWanted = false;
    this.hasError = false;
    clearTimeout(this.retry);
    this.close();
    this.status = STREAMING_STATUS.PAUSED;
  }

  /** Asks where the stream is now. */
  private async refresh(): Promise<void> {
    try {
      const url = await this.fetchAddress();
      if (!this.hasError) this.moveTo(url);
    } catch (error) {
      console.error('[LiveRadioProvider.refresh]', error);
    }
  }

  /** What is heard goes on at the new address; without one, the radio is off. */
  private moveTo(url: string | undefined): void {
    const address = url && Util.isWebAddress(url) ? secured(url) : '';
    const isNew = address !== this.streamSrc;
    this.streamSrc = address;
    if (!address) {
      this.playerPause();
      this.status = STREAMING_STATUS.DISABLED;
    } else if (this.isWanted && (isNew || !this.sound)) this.open();
    else if (this.status === STREAMING_STATUS.DISABLED) this.status = STREAMING_STATUS.READY;
  }

  private open(): void {
    this.close();
    this.status = STREAMING_STATUS.LOADING_PLAY;
    const track = this.player.openStream(this.streamSrc);
    const states = track.states.subscribe((state) => {
      if (state === 'playing') this.started();
      // A live stream has no end of its own.
      else if (state === 'failed' || state === 'ended') this.failed();
    });
    this.sound = { track, states };
    track.play().catch((error: Error) => {
      if (this.sound?.track !== track) return;
      // The browser wants a tap first.
      if (error.name === 'NotAllowedError') this.playerPause();
      else this.failed();
    });
  }

  private close(): void {
    this.sound?.states.unsubscribe();
    this.sound?.track.release();
    this.sound = undefined;
  }

  private started(): void {
    // It says so again after every gap in the stream.
    if (this.status === STREAMING_STATUS.PLAYING) return;
    this.status = STREAMING_STATUS.PLAYING;
    this.server.logLiveStreaming().catch((error) => console.error('[LiveRadioProvider]', error));
  }

  private failed(): void {
    this.close();
    this.status = STREAMING_STATUS.PAUSED;
    this.hasError = true;
    this.lastTry ||= Date.now();
    this.retryIn(this.lastTry + RETRY_AFTER - Date.now());
  }

  private retryIn(time: number): void {
    clearTimeout(this.retry);
    this.retry = setTimeout(() => void this.tryAgain(), Math.max(time, 0));
  }

  private async tryAgain(): Promise<void> {
    clearTimeout(this.retry);
    this.lastTry = Date.now();
    try {
      const url = await this.fetchAddress();
      // The user may have stopped it meanwhile.
      if (!this.isWanted) return;
      this.hasError = false;
      this.moveTo(url);
    } catch (error) {
      console.error('[LiveRadioProvider.tryAgain]', error);
      if (!this.isWanted) return;
      this.hasError = true;
      this.status = STREAMING_STATUS.PAUSED;
      this.retryIn(RETRY_AFTER);
    }
  }

  private async fetchAddress(): Promise<string | undefined> {
    const { url } = await firstValueFrom(this.http.get<{ url?: string }>(Util.getRadioUrl()));
    return url;
  }
}
