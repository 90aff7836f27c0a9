import { inject, Injectable } from '@angular/core';
import {
  type GeneralNotes,
  type RacingNotesParam,
  type UserNotesSet,
  type UserNotesType,
} from '#app/model/racing-notes';
import { TempCustomEventService } from '#app/providers/base/event-bus/event-bus';
import { DbProvider } from '#app/providers/data/db';
import { wordsOfBoth } from '#app/providers/data/user-data/changes-to-server/rewritten-words';
import { VoiceMemos } from '#app/providers/data/user-data/voice-memos/voice-memos';
import { type RACING_NOTES_KEY_TYPE, RACING_NOTES_TYPE, ReminderColorType } from '#app/util/enums/notes';

/** What the user has changed, and nothing else. Plain enough to be kept as text. */
export interface UnsavedNotes {
  general: Partial<GeneralNotes>;
  /** Words and memo as they were before. Missing in what an earlier version has kept. */
  formerWords?: string | null;
  formerRecording?: number;
  types: {
    name: string;
    /** Missing when it is as it was. */
    ColorType?: ReminderColorType | null;
    /** There was no colour before. */
    isFirstColour?: boolean;
    ticked: number[];
    /** Missing in what an earlier version has kept. */
    unticked?: number[];
  }[];
}

/**
 * The note that is open in the editor, beside a copy of it as it was read: what differs between the two is what a save
 * writes. The editor changes the open one in place.
 */
@Injectable({ providedIn: 'root' })
export class UserNotesDataProvider {
  private readonly db = inject(DbProvider);
  private readonly memos = inject(VoiceMemos);
  private readonly events = inject(TempCustomEventService);

  cachedGeneralNotes: GeneralNotes | null = null;
  cachedNotesType: Record<string, UserNotesType> = {};
  previousGeneralNotes: GeneralNotes | null = null;
  previousNotesType: Record<string, UserNotesType> = {};

  /**
   * With a note as it was read, and what the user had changed in it before without saving. Another device may have
   * changed it since: its words stay beside the user's, and a colour from there is not for the editor's own yellow.
   */
  open({ GeneralNotes, UserNoteTypes }: UserNotesSet, unsaved?: UnsavedNotes | null): void {
    this.cachedGeneralNotes = GeneralNotes;
    this.cachedNotesType = UserNoteTypes;
    this.previousGeneralNotes = { ...GeneralNotes };
    this.previousNotesType = structuredClone(UserNoteTypes);
    if (!unsaved) return;
    const { Notes, Recording } = GeneralNotes;
    const { general, formerWords = Notes, formerRecording = Recording } = unsaved;
    Object.assign(GeneralNotes, general);
    // All that a user can do to a stored memo is to delete it, and that was the former one.
    if (general.Recording || Recording !== formerRecording) GeneralNotes.Recording = Recording;
    if (general.Notes !== undefined) GeneralNotes.Notes = wordsOfBoth(formerWords, Notes, general.Notes);
    for (const { name, ColorType, isFirstColour, ticked, unticked = [] } of unsaved.types) {
      const type = UserNoteTypes[name];
      if (!type) continue;
      const givesWay = isFirstColour && ColorType === ReminderColorType.Yellow && type.ColorType !== null;
      if (ColorType !== undefined && !givesWay) type.ColorType = ColorType;
      for (const option of type.NotesOptionList) {
        if (ticked.includes(option.NotesOptionID)) option.bChecked = true;
        if (unticked.includes(option.NotesOptionID)) option.bChecked = false;
      }
    }
  }

  /** What a save would write, without a new memo; null when there is nothing. */
  get unsaved(): UnsavedNotes | null {
    const { cachedGeneralNotes: general, previousGeneralNotes: previous, differing } = this;
    const changed = Object.entries(general ?? {}).filter(
      ([field, value]) => value !== previous?.[field as keyof GeneralNotes],
    );
    if (!changed.length && !differing.length) return null;
    const types = differing.map((type) => {
      const name = keyOf(type);
      const former = this.previousNotesType[name];
      const changedTo = (state: boolean) =>
        type.NotesOptionList.filter(
          ({ bChecked }, i) => bChecked === state && former?.NotesOptionList[i]?.bChecked !== state,
        ).map(({ NotesOptionID }) => NotesOptionID);
      return {
        name,
        ...(type.ColorType !== former?.ColorType && {
          ColorType: type.ColorType,
          isFirstColour: former?.ColorType === null,
        }),
        ticked: changedTo(true),
        unticked: changedTo(false),
      };
    });
    return {
      general: Object.fromEntries(changed),
      formerWords: previous?.Notes,
      formerRecording: previous?.Recording,
      types,
    };
  }

  /** The kinds to write, and those of which a save leaves nothing. */
  get changedNotesType(): UserNotesType[] {
    return this.differing.filter((type) => !this.isNotesTypeChangedToEmpty(type));
  }

  get resetedNotesType(): UserNotesType[] {
    return this.differing.filter((type) => this.isNotesTypeChangedToEmpty(type));
  }

  /** Clears colour and ticks. */
  resetChanges(notesType: UserNotesType): void {
    notesType.ColorType = null;
    for (const option of notesType.NotesOptionList) option.bChecked = false;
  }

  isNotesTypeSame(selected: UserNotesType, previous = this.previousNotesType[keyOf(selected)]): boolean {
    if (!previous || selected.ColorType !== previous.ColorType) return false;
    const ticked = new Map(previous.NotesOptionList.map((option) => [option.NotesOptionID, option.bChecked]));
    return selected.NotesOptionList.every(
      ({ NotesOptionID, bChecked }) => ticked.get(NotesOptionID) === bChecked,
    );
  }

  /** An erased text differs from one that never was. */
  isGeneralNotesSame(selected: GeneralNotes): boolean {
    const previous = this.previousGeneralNotes;
    return Object.entries(selected).every(
      ([field, value]) => value === previous?.[field as keyof GeneralNotes],
    );
  }

  isNotesTypeChangedToEmpty({ ColorType, NotesOptionList }: UserNotesType): boolean {
    return ColorType === null && !NotesOptionList.some(({ bChecked }) => bChecked);
  }

  /**
   * Stores all that was changed, with a new memo as Base64 where one was recorded. When it rejects, nothing was stored,
   * what was noted before is still there, and the editor's state is as it was, to be saved once more.
   */
  async saveUserNotes(
    { keyType, key, keyType2, key2 }: RacingNotesParam,
    generalNotes: GeneralNotes,
    memo: string | null,
    memoNumber?: number,
  ): Promise<true> {
    const former = this.previousGeneralNotes;
    const hasGeneralChanged = !!memo || !this.isGeneralNotesSame(generalNotes);
    const { Recording } = generalNotes;
    // The new memo gets a number of its own, so that the old one is there until all is stored.
    if (memo) generalNotes.Recording = await this.memos.keep({ keyType, key }, memo, memoNumber);
    try {
      if (former?.Recording && former.Recording !== generalNotes.Recording)
        await this.memos.drop({ keyType, key }, former.Recording);
      const { changedNotesType: changed, resetedNotesType: reset } = this;
      await this.db.insertUpdateUserNotes(
        keyType, key, keyType2, key2, hasGeneralChanged ? generalNotes : null, changed, reset,
        former ? { GeneralNotes: former, UserNoteTypes: this.previousNotesType } : undefined,
      ); // prettier-ignore
    } catch (error) {
      generalNotes.Recording = Recording;
      throw error;
    }
    this.tell(former?.RacingAlert !== generalNotes.RacingAlert);
    // Nothing is unsaved any more, also for an editor that stays open.
    this.open({ GeneralNotes: generalNotes, UserNoteTypes: this.cachedNotesType });
    return true;
  }

  /** All that was ever noted on the open record. */
  async deleteUserNotesData(key: number, keyType: RACING_NOTES_KEY_TYPE): Promise<void> {
    const { cachedGeneralNotes: general, previousGeneralNotes: former } = this;
    if (!general) return;
    if (former?.Recording) await this.memos.drop({ keyType, key }, former.Recording);
    await this.db.deleteUserNotes(key, keyType, general, Object.values(this.cachedNotesType));
    this.tell(!!former?.RacingAlert);
    this.clearData();
  }

  clearData(): void {
    this.cachedGeneralNotes = this.previousGeneralNotes = null;
    this.cachedNotesType = {};
    this.previousNotesType = {};
  }

  private get differing(): UserNotesType[] {
    return Object.values(this.cachedNotesType).filter((type) => !this.isNotesTypeSame(type));
  }

  /** Wherever a horse with an alert stands, it is marked. */
  private tell(hasAlertChanged: boolean): void {
    this.events.publish('dataChanged:notes');
    if (hasAlertChanged) this.events.publish('dataChanged:horse');
  }
}

const keyOf = ({ NotesTypeName }: UserNotesType) => NotesTypeName.toLowerCase();

/** Under which a kind of note stands in `UserNoteTypes`. */
export const noteTypeKey = (type: RACING_NOTES_TYPE): string => RACING_NOTES_TYPE[type]!.toLowerCase();
