import { Injectable } from '@angular/core';
import { fromEvent, map, merge, type Observable, share } from 'rxjs';
import { allowedAudio } from './allowed-audio';

export type AudioState = 'loading' | 'playing' | 'paused' | 'ended' | 'failed';

@Injectable({ providedIn: 'root' })
export class AudioPlayer {
  private readonly forStreams = allowedAudio();

  /** A player for an address or a recording. The caller releases it. */
  open(source: string | Blob): AudioTrack {
    return new AudioTrack(source, new Audio());
  }

  /** The same for a live stream, which may begin without a tap. There is one at a time. */
  openStream(address: string): AudioTrack {
    return new AudioTrack(address, this.forStreams);
  }
}

/** One sound that can be played, paused and gone on with: a voice memo, the radio. */
export class AudioTrack {
  readonly states: Observable<AudioState>;
  private readonly address: string;

  constructor(
    source: string | Blob,
    private readonly audio: HTMLAudioElement,
  ) {
    const states = Object.entries(STATES).map(([event, state]) =>
      fromEvent(audio, event).pipe(map(() => state)),
    );
    this.states = merge(...states).pipe(share());
    this.address = typeof source === 'string' ? source : URL.createObjectURL(source);
    audio.muted = false;
    audio.preload = 'none';
    audio.src = this.address;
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
