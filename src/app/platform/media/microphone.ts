import { Injectable } from '@angular/core';

/** What browsers record, the most widely playable first. */
const TYPES = ['audio/mp4', 'audio/webm;codecs=opus', 'audio/webm'];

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
  private readonly ended: Promise<void>;

  constructor(private readonly stream: MediaStream) {
    const mimeType = TYPES.find((type) => MediaRecorder.isTypeSupported(type));
    this.recorder = new MediaRecorder(stream, { mimeType });
    this.recorder.ondataavailable = ({ data }) => this.pieces.push(data);
    this.ended = new Promise((resolve) => this.recorder.addEventListener('stop', () => resolve()));
    this.recorder.start();
  }

  /** The recording, also when the microphone went away before. */
  async stop(): Promise<Blob> {
    if (this.recorder.state !== 'inactive') this.recorder.stop();
    await this.ended;
    // The phone shows that somebody listens until the tracks are stopped.
    this.stream.getTracks().forEach((track) => track.stop());
    return new Blob(this.pieces, { type: this.recorder.mimeType });
  }
}
