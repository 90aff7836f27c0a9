import { Injectable } from '@angular/core';

/** What browsers record, the most widely playable first. */
const TYPES = ['audio/mp4;codecs=mp4a.40.2', 'audio/mp4', 'audio/webm;codecs=opus', 'audio/webm'];
/** Enough for a voice: a minute is a quarter of a megabyte, for a weak connection. */
const BITS_PER_SECOND = 32_000;

/** Records the user's voice, for a memo. */
@Injectable({ providedIn: 'root' })
export class Microphone {
  readonly isAvailable = navigator.mediaDevices !== undefined && 'MediaRecorder' in window;

  /** Rejects when there is no microphone or the user does not allow it. */
  async record(): Promise<Recording> {
    if (!this.isAvailable) throw new DOMException('This device cannot record', 'NotSupportedError');
    const stream = await navigator.mediaDevices.getUserMedia({ audio: true });
    try {
      return new Recording(stream);
    } catch (error) {
      stream.getTracks().forEach((track) => track.stop());
      throw error;
    }
  }
}

export class Recording {
  private readonly recorder: MediaRecorder;
  private readonly pieces: Blob[] = [];
  /** Also when the microphone went away. */
  readonly ended: Promise<void>;

  constructor(private readonly stream: MediaStream) {
    const mimeType = TYPES.find((type) => MediaRecorder.isTypeSupported(type));
    this.recorder = new MediaRecorder(stream, { mimeType, audioBitsPerSecond: BITS_PER_SECOND });
    this.recorder.ondataavailable = ({ data }) => this.pieces.push(data);
    this.ended = new Promise((resolve) => this.recorder.addEventListener('stop', () => resolve()));
    this.recorder.start();
  }

  /** The recording, also when the microphone went away before. */
  async stop(): Promise<Blob> {
    if (this.recorder.state !== 'inactive') this.recorder.stop();
    await this.ended;
    this.release();
    return new Blob(this.pieces, { type: this.recorder.mimeType });
  }

  /** Switches the microphone off. The phone shows that somebody listens until its tracks are stopped. */
  release(): void {
    this.stream.getTracks().forEach((track) => track.stop());
  }
}
