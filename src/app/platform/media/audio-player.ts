import { Injectable } from '@angular/core';
import { fromEvent, map, merge, type Observable, share } from 'rxjs';

export type AudioState = 'loading' | 'playing' | 'paused' | 'ended' | 'failed';

@Injectable({ providedIn: 'root' })
export class AudioPlayer {
  /** A player for an address or a recording. The caller releases it. */
  open(source: string | Blob): AudioTrack {
    return new AudioTrack(source);
  }
}

/** One sound that can be played, paused and gone on with: a voice memo, the radio. */
export class AudioTrack {
  private readonly audio = new Audio();
  private readonly address: string;

  readonly states: Observable<AudioState> = merge(
    ...Object.entries(STATES).map(([event, state]) => fromEvent(this.audio, event).pipe(map(() => state))),
  ).pipe(share());

  constructor(source: string | Blob) {
    this.address = typeof source === 'string' ? source : URL.createObjectURL(source);
    this.audio.preload = 'none';
    this.audio.src = this.address;
  }

  /** Seconds from the start. */
  get position(): number {
    return this.audio.currentTime;
  }

  /** Seconds, or undefined for a live stream and before the length is known. */
  get duration(): number | undefined {
    return Number.isFinite(this.audio.duration) ? this.audio.duration : undefined;
  }

  /** Rejects when the browser refuses: without a tap before it, or for a sound that it cannot read. */
  play(): Promise<void> {
    return this.audio.play();
  }

  pause(): void {
    this.audio.pause();
  }

  stop(): void {
    this.audio.pause();
    if (this.duration !== undefined) this.audio.currentTime = 0;
  }

  release(): void {
    this.audio.pause();
    // A live stream goes on loading until its address is gone.
    this.audio.removeAttribute('src');
    this.audio.load();
    if (this.address.startsWith('blob:')) URL.revokeObjectURL(this.address);
  }
}

const STATES: Record<string, AudioState> = {
  waiting: 'loading',
  playing: 'playing',
  pause: 'paused',
  ended: 'ended',
  error: 'failed',
};
