import { ChangeDetectorRef, Component, ElementRef, inject, ViewChild } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { Router } from '@angular/router';
import { exhaustMap, fromEvent, merge, Subject, takeUntil, timer } from 'rxjs';
import { IonContent, IonTitle, IonToolbar } from '#app/platform/kit';
import { TranslatePipe } from '@ngx-translate/core';
import { BasePage } from '#app/baseClasses/base.page';
import { CloseNavModalButtonComponent } from '#app/components/controls/close-nav-modal-button/close-nav-modal-button.component';
import { NotReadComponent } from '#app/components/controls/not-read/not-read.component';
import { type HorseRecord, readHorseRecords } from '#app/components/notes/horse-records/horse-records';
import { BarrierTrialBarComponent } from '#app/components/notes/record-above-note/trial-bar.component';
import {
  HorseFormRecordBarComponent,
  type SaidOfRun,
} from '#app/components/notes/record-above-note/past-race-bar.component';
import { withResultCounts } from '#app/components/notes/record-above-note/result-counts';
import {
  RecorderComponent,
  RECORDING_STATUS,
} from '#app/components/notes/voice-memo/memo-recorder.component';
import { FirstThreeComponent } from '#app/components/records/first-three/first-three.component';
import { type HorseFormRecord } from '#app/model/horse-form-record';
import {
  type RaceNotesInfo,
  type RacingNotesParam,
  type UserNotesSet,
  type UserNotesType,
} from '#app/model/racing-notes';
import { RemoveHorseCommentHorsePrefixCnPipe } from '#app/pipes/remove-horse-comment-horse-prefix-cn.pipe';
import { CustomPlatformService } from '#app/providers/base/custom-platform/custom-platform';
import { ResponsiveProvider } from '#app/providers/base/responsive/responsive';
import { DbProvider } from '#app/providers/data/db';
import { OpenModal } from '#app/providers/navigation/nav-modal/open-modal';
import { firstSegment } from '#app/providers/navigation/page-stack/first-segment';
import { type Draft, NoteDraft } from '#app/providers/notes/user-notes-data/note-draft';
import { noteTypeKey, UserNotesDataProvider } from '#app/providers/notes/user-notes-data/user-notes-data';
import { BriefNotice } from '#app/providers/notices/brief-notice/brief-notice';
import { Question } from '#app/providers/notices/question/question';
import { ShownResults } from '#app/providers/races/shown-results/shown-results';
import { Constants } from '#app/util/constants';
import { NOTE_TYPES_OF, RACING_NOTES_TYPE, ReminderColorType } from '#app/util/enums/notes';
import { LatestRequest } from '#app/util/latest-request';
import { ColourAndAlertComponent } from './colour-and-alert.component';
import { placeInWords } from './place-in-words';
import { ReasonsToTickComponent } from './reasons-to-tick.component';
import { RecordPickerComponent } from './record-picker.component';

/** Milliseconds of typing that are lost with a phone that dies. */
const DRAFT_AFTER = 2_000;

/** What the user notes on one record of a horse, and on its other records without closing. */
@Component({
  selector: 'page-edit-racing-notes',
  imports: [
    BarrierTrialBarComponent,
    CloseNavModalButtonComponent,
    ColourAndAlertComponent,
    FirstThreeComponent,
    FormsModule,
    HorseFormRecordBarComponent,
    IonContent,
    IonTitle,
    IonToolbar,
    NotReadComponent,
    ReasonsToTickComponent,
    RecorderComponent,
    RecordPickerComponent,
    RemoveHorseCommentHorsePrefixCnPipe,
    TranslatePipe,
  ],
  templateUrl: './note-editor.page.html',
  styleUrl: './note-editor.page.scss',
})
export class EditRacingNotesPage extends BasePage {
  private readonly db = inject(DbProvider);
  private readonly data = inject(UserNotesDataProvider);
  private readonly draft = inject(NoteDraft);
  private readonly results = inject(ShownResults);
  private readonly dialog = inject(OpenModal);
  private readonly notice = inject(BriefNotice);
  private readonly question = inject(Question);
  protected readonly responsive = inject(ResponsiveProvider);
  protected readonly isOnHorseDetails = firstSegment(inject(Router).url) === 'in-race-horse-details';
  protected readonly reading = new LatestRequest();
  private readonly changes = inject(ChangeDetectorRef);

  /** The opener's own: in the end it tells which record and which kind of note were shown last. */
  protected readonly racingNotesParam = this.navParams.get<RacingNotesParam>('racingNotesParam')!;
  protected records: readonly HorseRecord[] = [];
  protected selected?: HorseRecord;
  /** The race that its bar shows. */
  protected race?: HorseFormRecord;
  /** Counts the records that the bar has taken up. */
  protected takenUp = 0;
  protected raceAndTrialInfo?: RaceNotesInfo;
  protected horseName = '';
  protected newUserNotes?: UserNotesSet;
  protected selectedNotesType?: UserNotesType;
  /** Recorded and not stored yet. */
  protected memo: string | null = null;
  /** Under which it will be stored. */
  private memoNumber?: number;
  protected isSaving = false;
  protected isNotSaved = false;
  /** The note shows what was left without saving. */
  protected isDraft = false;
  private hasDraft = false;
  private readonly draftDropped = new Subject<void>();
  /** What the latest reading is about, and what is on screen. */
  private asked = this.racingNotesParam;
  private loaded?: RacingNotesParam;
  private isAsking = false;
  private isLeaving = false;
  /** A word is in the making that the keyboard still holds, as with most Chinese ones. */
  protected isComposing = false;
  private hasNewsAfterWord = false;
  @ViewChild(RecorderComponent) private readonly recorder?: RecorderComponent;
  @ViewChild('words') private readonly words?: ElementRef<HTMLTextAreaElement>;
  @ViewChild('comment') private readonly comment?: ElementRef<HTMLElement>;
  @ViewChild('report') private readonly report?: ElementRef<HTMLElement>;

  constructor() {
    super();
    this.dialog.askBeforeClosing((isForced) => (isForced ? this.keepDraft() : this.mayClose()));
    const platform = inject(CustomPlatformService);
    // A phone may end the app there.
    this.shown.follow(platform.pause, () => this.keepDraft());
    // The databases end with the tab: without the browser's question, they would have no time for it.
    this.shown.follow(platform.closing, (event) => {
      if (this.canSave) event.preventDefault();
      void this.keepDraft();
    });
    // One that dies, or ends the app while it is looked at, says nothing before.
    const { nativeElement } = inject<ElementRef<HTMLElement>>(ElementRef);
    const changes = merge(...['input', 'click'].map((event) => fromEvent(nativeElement, event)));
    const due = exhaustMap(() => timer(DRAFT_AFTER).pipe(takeUntil(this.draftDropped)));
    this.shown.follow(changes.pipe(due), () => this.isSaving || this.writeDraft());
    for (const topic of ['db:updated', 'dataChanged:notes'] as const)
      this.shown.on(topic, () => this.isSaving || this.load());
    this.shown.on('userSettings:changeLanguage', async () => (await this.load()) && this.takenUp++);
    void this.load();
  }

  protected get isEnglish(): boolean {
    return Constants.isEnglish();
  }

  /** Also a memo in the making. */
  protected get canSave(): boolean {
    return this.hasUnsaved || this.isRecording;
  }

  protected get canReset(): boolean {
    return !!this.selectedNotesType && !this.data.isNotesTypeChangedToEmpty(this.selectedNotesType);
  }

  /** Also the same one again, when the data have changed: what the user has changed meanwhile stays. */
  protected load(note = this.asked): Promise<boolean> {
    this.asked = note;
    const isAgain = note === this.loaded;
    const known = isAgain ? { ...note, horseFormRecords: undefined } : note;
    return this.reading.run(
      () =>
        Promise.all([
          this.db.getUserNotesSet(note.keyType, note.key),
          readHorseRecords(this.db, known, (day) => this.results.areShown(day)),
          this.db.getHorseName(note.horseId),
          isAgain ? null : this.draft.read(note),
        ]),
      ([notes, records, horseName, draft]) => {
        // Other words would end it, half written.
        if (isAgain && this.isComposing) return void (this.hasNewsAfterWord = true);
        this.records = records;
        this.horseName = horseName ?? '';
        this.newUserNotes = notes;
        if (isAgain) this.data.open(notes, this.data.unsaved);
        else this.begin(note, notes, draft);
        this.loaded = note;
        this.selected = records.find(
          ({ note: { keyType, key } }) => keyType === note.keyType && key === note.key,
        );
        const race = this.selected?.race;
        this.race =
          race &&
          withResultCounts(
            race,
            records.flatMap((record) => record.race ?? []),
          );
        this.onSelectedRacingNotesType(this.racingNotesParam.type!);
        // At once: what the user types before the next pass would go into the former note, and be lost.
        if (isAgain) this.keepingCursor(() => this.changes.detectChanges());
      },
    );
  }

  protected async onselectedHorseRaceDate(record: HorseRecord): Promise<void> {
    // The user stays: another one that was asked for no longer comes.
    if (record === this.selected) return void (this.asked === this.loaded || this.load(this.loaded));
    if (!(await this.mayLeave())) return;
    await this.load(record.note);
    if (!this.reading.error) return;
    this.asked = this.loaded!;
    void this.notice.say('racingNotesNotRead');
  }

  protected onSelectedRacingNotesType(type: RACING_NOTES_TYPE): void {
    this.racingNotesParam.type = type;
    this.selectedNotesType = this.newUserNotes?.UserNoteTypes[noteTypeKey(type)];
    this.tellStored();
  }

  protected goTo(text: SaidOfRun): void {
    const heading = this[text]?.nativeElement;
    heading?.focus({ preventScroll: true });
    heading?.scrollIntoView({ behavior: 'smooth' });
  }

  protected composed(): void {
    this.isComposing = false;
    if (this.hasNewsAfterWord) void this.load();
    this.hasNewsAfterWord = false;
  }

  protected changeColorType(colour: ReminderColorType): void {
    const type = this.selectedNotesType!;
    if (type.ColorType === colour) void this.resetUserNotes();
    else type.ColorType = colour;
  }

  /** Whatever is noted shows by a colour. */
  protected tagYellow(): void {
    this.selectedNotesType!.ColorType ??= ReminderColorType.Yellow;
  }

  protected toggleRaceAlert(value: number): void {
    this.newUserNotes!.GeneralNotes.RacingAlert = value;
    this.tagYellow();
  }

  /** Null when the memo was deleted: the new one where there is one, else the stored one. */
  protected setBase64Data(memo: string | null): void {
    const general = this.newUserNotes!.GeneralNotes;
    if (memo || general.Recording) this.tagYellow();
    if (!memo && !this.memo) general.Recording = 0;
    this.memo = memo;
    this.memoNumber = Date.now();
    // Nobody can say it again as it was.
    if (memo) void this.writeDraft();
  }

  protected async resetUserNotes(): Promise<void> {
    const type = this.selectedNotesType!;
    if ((await this.ask('resetConfirmation', 'resetCancel', 'resetOk')) !== 'resetOk') return;
    this.data.resetChanges(type);
    // The answer was no tap on this page.
    await this.writeDraft();
  }

  protected async saveAndClose(): Promise<void> {
    if (!this.isSaving && (await this.save())) await this.dialog.close();
  }

  private get hasUnsaved(): boolean {
    return !!this.memo || !!this.data.unsaved;
  }

  private get isRecording(): boolean {
    return this.recorder?.status === RECORDING_STATUS.RECORDING;
  }

  /** Words that are put into the field send it to their end, and the rest of the typing would land there. */
  private keepingCursor(show: () => void): void {
    const field = this.words?.nativeElement;
    const { value = '', selectionStart = 0, selectionEnd = 0, selectionDirection } = field ?? {};
    show();
    if (!field || field !== document.activeElement) return;
    // The form gives them to the field in the next step.
    void Promise.resolve().then(() => {
      if (field.value === value) return;
      const [start, end] = [selectionStart, selectionEnd].map((place) =>
        placeInWords(field.value, value, place),
      );
      field.setSelectionRange(start!, end!, selectionDirection);
    });
  }

  private begin(note: RacingNotesParam, notes: UserNotesSet, draft: Draft | null): void {
    const type = NOTE_TYPES_OF[note.keyType][0];
    Object.assign(this.racingNotesParam, { raceId: undefined, keyType2: undefined, key2: undefined }, note, {
      type,
    });
    this.memoNumber = draft?.memoNumber;
    // The phone may have died when all was stored but the draft still there.
    const isStored = this.memoNumber === notes.GeneralNotes.Recording;
    this.memo = (!isStored && draft?.memo) || null;
    this.data.open(notes, draft?.notes);
    this.isDraft = this.hasDraft = !!draft;
    this.isNotSaved = false;
    this.takenUp++;
  }

  /** The question stands by itself and closes the dialog in the end: Back must not wait for it, for Back answers it. */
  private async mayClose(): Promise<boolean> {
    if (this.isSaving) return false;
    if (this.isLeaving) return true;
    if (!this.canSave) return this.mayLeave();
    void this.mayLeave().then((isLeaving) => {
      this.isLeaving = isLeaving;
      if (isLeaving) void this.dialog.close();
    });
    return false;
  }

  /** Whether nothing is unsaved, or the user has said what is to become of it. */
  private async mayLeave(): Promise<boolean> {
    await this.recorder?.stopRecord();
    if (this.hasUnsaved) {
      const answer = await this.ask('closeConfirmation', 'withoutSaving', 'userNotesSave');
      if (answer === 'userNotesSave') return this.save();
      if (answer !== 'withoutSaving') return false;
    }
    await this.dropDraft();
    return true;
  }

  private async save(): Promise<boolean> {
    this.isSaving = true;
    // Another note that was asked for no longer comes: this one stays on screen.
    this.reading.drop();
    this.asked = this.loaded!;
    this.isNotSaved = false;
    const { isRecording } = this;
    try {
      await this.recorder?.stopRecord();
      // The recorder says why there is none.
      if (isRecording && !this.memo) return false;
      if (!(await this.mayReplaceMemo())) return false;
      const { GeneralNotes } = this.newUserNotes!;
      await this.data.saveUserNotes(this.racingNotesParam, GeneralNotes, this.memo, this.memoNumber);
      this.memo = null;
      this.tellStored();
      await this.dropDraft();
      return true;
    } catch (error) {
      console.error('[EditRacingNotesPage]', error);
      this.isNotSaved = true;
      return false;
    } finally {
      this.isSaving = false;
    }
  }

  /** Beside a new memo, one that is stored is another device's, and the user has not heard it. */
  private async mayReplaceMemo(): Promise<boolean> {
    if (!this.memo || !this.newUserNotes!.GeneralNotes.Recording) return true;
    // While the question stands, nothing else is kept or read.
    void this.writeDraft();
    if ((await this.ask('noteHasOtherMemo', 'cancel', 'userNotesSave')) === 'userNotesSave') return true;
    void this.load();
    return false;
  }

  private async keepDraft(): Promise<true> {
    await this.recorder?.stopRecord();
    await this.writeDraft();
    return true;
  }

  private async writeDraft(): Promise<void> {
    if (!this.hasUnsaved) return this.dropDraft();
    this.hasDraft = true;
    const { memo, memoNumber } = this;
    const notes = this.data.unsaved;
    // The former one is not gone before there is a new one.
    if (this.isRecording && !memo) delete notes?.general.Recording;
    await this.draft.keep(this.racingNotesParam, { notes, memo, memoNumber });
  }

  private async dropDraft(): Promise<void> {
    this.draftDropped.next();
    const { hasDraft } = this;
    // First: meanwhile there may be a new one.
    this.hasDraft = this.isDraft = false;
    if (hasDraft) await this.draft.remove(this.racingNotesParam);
  }

  private tellStored(): void {
    const { UserNotesID = null, Category = null } = this.selectedNotesType ?? {};
    Object.assign(this.racingNotesParam, { UserNotesID, UserNotesCategory: Category });
  }

  /** One question at a time. */
  private async ask(question: string, ...answers: string[]): Promise<string | undefined> {
    if (this.isAsking) return undefined;
    this.isAsking = true;
    const answer = await this.question.ask(question, answers);
    this.isAsking = false;
    return answer;
  }
}
