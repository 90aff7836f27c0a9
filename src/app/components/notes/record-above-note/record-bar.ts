import {
  Directive,
  EventEmitter,
  inject,
  Input,
  type OnChanges,
  Output,
  type SimpleChanges,
} from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { type RaceNotesInfo, type UserNotesSet, type UserNotesType } from '#app/model/racing-notes';
import { ResponsiveProvider } from '#app/providers/base/responsive/responsive';
import { noteTypeKey } from '#app/providers/notes/user-notes-data/user-notes-data';
import { Constants } from '#app/util/constants';
import { NOTE_TYPES_OF, type RACING_NOTES_KEY_TYPE, RACING_NOTES_TYPE } from '#app/util/enums/notes';
import { LatestRequest } from '#app/util/latest-request';
import { Util } from '#app/util/util';

/**
 * The base of both bars that head the editor of notes: one record of a horse in short, in two fields. Each stands for a
 * kind of note, shows its colour, and chooses it by a tap. The choice itself is the host's.
 */
@Directive()
export abstract class RecordBar implements OnChanges {
  protected readonly translate = inject(TranslateService);
  private readonly responsive = inject(ResponsiveProvider);
  private readonly takeUp = new LatestRequest();

  @Input({ required: true }) noteTypes: UserNotesSet['UserNoteTypes'] | undefined;
  @Input() selectedNotesType?: RACING_NOTES_TYPE;
  /** Each change takes up the record that came with it. */
  @Input({ required: true }) selectedHorseIndex!: number;
  /** Whether the editor stands over the page of that horse. */
  @Input() isOnHorseDetails = false;
  /** The kind to begin with when a record is taken up, then each one that is tapped. */
  @Output() readonly selectedRacingNotesType = new EventEmitter<RACING_NOTES_TYPE>();
  /** Follows the first of them. */
  @Output() readonly loadRaceNoteInfo = new EventEmitter<RaceNotesInfo>();

  protected abstract readonly keyType: RACING_NOTES_KEY_TYPE;
  protected readonly types = RACING_NOTES_TYPE;

  ngOnChanges({ selectedHorseIndex }: SimpleChanges): void {
    if (!selectedHorseIndex) return;
    // The host hears of it after its own check, and only of the record taken up last.
    void this.takeUp.run(
      async () => this.firstEnabledType,
      (type) => {
        this.selectedRacingNotesType.emit(type);
        this.loadRaceNoteInfo.emit(this.createRaceNotesInfo());
      },
    );
  }

  protected abstract createRaceNotesInfo(): RaceNotesInfo;

  /** Tablets show tenths of a second here, phones what the record says. */
  protected timeOf(time: string): string {
    return this.isMobile ? time : Util.change2OneDecimal(time);
  }

  protected noteOf(type: RACING_NOTES_TYPE): UserNotesType | undefined {
    return this.noteTypes?.[noteTypeKey(type)];
  }

  /** A phone that is turned on its side has room for more. */
  protected get isMobile(): boolean {
    return this.responsive.isMobile();
  }

  protected get layout(): 'onHorsePage' | 'tablet' | 'phone' {
    if (this.isOnHorseDetails && !Constants.isEnglish()) return 'onHorsePage';
    return this.isMobile ? 'phone' : 'tablet';
  }

  /** What the user has coloured already, else the first of all. */
  private get firstEnabledType(): RACING_NOTES_TYPE {
    const types = NOTE_TYPES_OF[this.keyType];
    const isEnabled = (type: RACING_NOTES_TYPE) => {
      const stored = this.noteOf(type);
      return stored?.UserNotesID != null && stored.ColorType != null;
    };
    return types.find(isEnabled) ?? types[0]!;
  }
}
