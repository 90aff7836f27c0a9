import {
  ChangeDetectorRef,
  Component,
  EventEmitter,
  inject,
  Input,
  NgZone,
  type OnChanges,
  type OnDestroy,
  Output,
  type SimpleChanges,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { AudioPlayer, type AudioTrack } from '#app/platform/media/audio-player';
import { Microphone, type Recording } from '#app/platform/media/microphone';
import { VoiceMemos } from '#app/providers/data/user-data/voice-memos/voice-memos';
import { type RACING_NOTES_KEY_TYPE } from '#app/util/enums/notes';
import { blobToBase64, convertBase64ToBlob, soundTypeOf } from '#app/util/helpers/bytes';
import { IconComponent } from '#app/components/controls/icon/icon.component';

export enum RECORDING_STATUS {
  STARTING,
  RECORDING,
  PLAYING,
  PAUSED,
  STOPPED,
}

/** So that "00:" and the seconds are always a real time. */
export const MAX_RECORD_SECOND = 59;

/** Records one short memo for a note, plays it and deletes it. The host keeps it with the rest of the note. */
@Component({
  selector: 'recorder',
  imports: [IconComponent, TranslatePipe],
  templateUrl: './memo-recorder.component.html',
  styleUrl: './memo-recorder.component.scss',
  host: { 'data-fits-row': '' },
})
export class RecorderComponent implements OnChanges, OnDestroy {
  private readonly microphone = inject(Microphone);
  private readonly player = inject(AudioPlayer);
  private readonly memos = inject(VoiceMemos);
  private readonly zone = inject(NgZone);
  private readonly view = inject(ChangeDetectorRef);
  protected readonly STATUS = RECORDING_STATUS;

  /** The record that the note is about. */
  @Input({ required: true }) keyType!: RACING_NOTES_KEY_TYPE;
  @Input({ required: true }) keyId!: number;
  /** The number of the memo that is stored; 0 without one. */
  @Input() recording = 0;
  /** A new memo that is not stored yet. */
  @Input() base64EncodedFile: string | null = null;
  /** Null when the user has deleted the memo, the stored or the new one. */
  @Output() readonly base64EncodedFileChange = new EventEmitter<string | null>();
  @Output() readonly updatedStatus = new EventEmitter<RECORDING_STATUS>();

  status = RECORDING_STATUS.STOPPED;
  /** Seconds recorded, or played. */
  seconds = 0;
  /** From 0 to 1. */
  progress = 0;
  /** Translation key of what went wrong. */
  failure = '';

  /** From the tap until the host has the memo. */
  private isRecording = false;
  private running?: Recording;
  private stopping?: Promise<void>;
  private track?: AudioTrack;
  private timer?: ReturnType<typeof setInterval>;
  /** Grows with everything that ends what is going on: who waited for something finds it changed. */
  private turn = 0;

  get fileExists(): boolean {
    return !!this.base64EncodedFile || !!this.recording;
  }

  get displayCurrentTime(): string {
    return `00:${String(this.seconds).padStart(2, '0')}`;
  }

  /** Another memo, or another record: nothing goes on from the one before, but what is being said about this record. */
  ngOnChanges({ keyType, keyId }: SimpleChanges): void {
    if (this.isRecording && !keyType && !keyId) return;
    this.release();
    this.failure = '';
  }

  ngOnDestroy(): void {
    this.release();
  }

  async startRecord(): Promise<void> {
    this.failure = '';
    this.isRecording = true;
    this.status = RECORDING_STATUS.STARTING;
    const { turn } = this;
    try {
      const running = await this.microphone.record();
      // The question whether the app may listen was answered after the user had gone on.
      if (turn !== this.turn) return running.release();
      this.running = running;
      this.status = RECORDING_STATUS.RECORDING;
      const start = performance.now();
      this.tick(() => {
        this.seconds = Math.min(Math.floor((performance.now() - start) / 1000), MAX_RECORD_SECOND);
        this.progress = this.seconds / MAX_RECORD_SECOND;
        if (this.seconds === MAX_RECORD_SECOND) this.zone.run(() => void this.stopRecord());
      });
      void running.ended.then(() => {
        if (this.running === running) void this.stopRecord();
      });
    } catch (error) {
      if (turn !== this.turn) return;
      this.stopped();
      this.failure = FAILURES[(error as DOMException).name] ?? 'microphoneNotReady';
    }
  }

  /** Resolves when the host has the memo, whoever stopped first. Without a recording there is nothing to do. */
  stopRecord(): Promise<void> {
    return (this.stopping ??= this.finish().finally(() => (this.stopping = undefined)));
  }

  async togglePlay(): Promise<void> {
    if (this.status === RECORDING_STATUS.PLAYING) return this.track?.pause();
    if (this.status < RECORDING_STATUS.PAUSED) return;
    this.failure = '';
    this.status = RECORDING_STATUS.STARTING;
    const { turn } = this;
    try {
      const track = this.track ?? (await this.open());
      if (turn !== this.turn) return track.release();
      this.track = track;
      await track.play();
    } catch (error) {
      if (turn !== this.turn) return;
      console.error('[RecorderComponent]', error);
      this.stopped();
      const { name } = error as DOMException;
      // The sound took so long that the browser has forgotten the tap: it is ready for the next one.
      if (name !== 'NotAllowedError')
        this.failure = name === 'NotSupportedError' ? 'memoNotPlayable' : 'memoNotRead';
    }
  }

  delete(): void {
    this.release();
    this.failure = '';
    // Under a new one there may be one that another device has stored meanwhile.
    if (!this.base64EncodedFile) this.recording = 0;
    this.base64EncodedFile = null;
    this.base64EncodedFileChange.emit(null);
  }

  private async finish(): Promise<void> {
    const { running, turn } = this;
    if (!running) return;
    this.running = undefined;
    clearInterval(this.timer);
    try {
      const memo = await blobToBase64(await running.stop());
      if (turn !== this.turn) return;
      if (!memo) throw new Error('The recording is empty');
      this.base64EncodedFile = memo;
      this.base64EncodedFileChange.emit(memo);
    } catch (error) {
      console.error('[RecorderComponent]', error);
      this.failure = 'memoNotRecorded';
    }
    this.stopped();
    this.updatedStatus.emit(this.status);
  }

  private async open(): Promise<AudioTrack> {
    const { base64EncodedFile: memo, keyType, keyId: key, recording } = this;
    const sound = memo
      ? new Blob([await convertBase64ToBlob(memo)])
      : await this.memos.read({ keyType, key }, recording);
    const track = this.player.open(new Blob([sound], { type: await soundTypeOf(sound) }));
    track.states.subscribe((state) => {
      if (track !== this.track) return;
      if (state === 'playing') this.playing(track);
      if (state === 'paused') this.paused();
      if (state === 'ended' || state === 'failed') this.stopped();
      if (state === 'failed') this.failure = 'memoNotPlayable';
      if (state === 'paused' || state === 'ended') this.updatedStatus.emit(this.status);
    });
    return track;
  }

  private playing(track: AudioTrack): void {
    this.status = RECORDING_STATUS.PLAYING;
    this.tick(() => {
      this.seconds = Math.round(track.position);
      // Some browsers do not write down how long a recording is.
      this.progress = track.position / (track.duration ?? MAX_RECORD_SECOND);
    });
  }

  private paused(): void {
    clearInterval(this.timer);
    this.status = RECORDING_STATUS.PAUSED;
  }

  private stopped(): void {
    clearInterval(this.timer);
    this.isRecording = false;
    this.status = RECORDING_STATUS.STOPPED;
    this.seconds = this.progress = 0;
  }

  /** The microphone and the sound are off at once. */
  private release(): void {
    this.turn++;
    this.running?.release();
    this.track?.release();
    this.running = this.track = undefined;
    this.stopped();
  }

  /** Only this part of the page is drawn anew with the seconds. */
  private tick(update: () => void): void {
    clearInterval(this.timer);
    this.zone.runOutsideAngular(() => {
      this.timer = setInterval(() => {
        update();
        this.view.detectChanges();
      }, 200);
    });
  }
}

const FAILURES: Record<string, string> = {
  NotAllowedError: 'microphoneRefused',
  NotFoundError: 'microphoneMissing',
};
