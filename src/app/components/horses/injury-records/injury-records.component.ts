/*
 * Reads one horse's injury records from the database and makes, for each of them, the parameters
 * of a note on it. Another horse empties the list and starts a load. Updated data or a changed
 * language start one too, but leave the present list in place until the new one arrives. Both ways
 * go through the same request object, whose callback sets the records and the notes together.
 */
import { Component, inject, Input, type OnChanges, type SimpleChanges } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { NotReadComponent } from '#app/components/controls/not-read/not-read.component';
import { NoteMarkComponent } from '#app/components/notes/note-mark/note-mark.component';
import { HoldToNoteHintComponent } from '#app/components/notes/hold-to-note/hold-to-note-hint.component';
import { noteOnInjury } from '#app/components/notes/hold-to-note/noted-records';
import { RacingNotesFieldDirective } from '#app/components/notes/hold-to-note/hold-to-note.directive';
import { type HorseHeader } from '#app/model/horse-header';
import { type HorseInjury } from '#app/model/horse-injury';
import { type RacingNotesParam } from '#app/model/racing-notes';
import { DbProvider } from '#app/providers/data/db';
import { whileShown } from '#app/providers/navigation/while-shown/while-shown';
import { sinceDay } from '#app/util/helpers/dates';
import { LatestRequest } from '#app/util/latest-request';

/** What a horse's vets found, newest first, and when it was passed fit again. */
@Component({
  selector: 'horse-injury-records',
  imports: [
    HoldToNoteHintComponent,
    NoteMarkComponent,
    NotReadComponent,
    RacingNotesFieldDirective,
    TranslatePipe,
  ],
  templateUrl: './injury-records.component.html',
  styleUrl: './injury-records.component.scss',
})
export class HorseInjuryRecordsComponent implements OnChanges {
  private readonly db = inject(DbProvider);

  @Input({ required: true }) horse!: HorseHeader;

  /** None while they are being read. */
  protected horseInjuryRecords?: HorseInjury[];
  /**
   * Runs parallel to the records: entry i belongs to injury i. It is not emptied with them, so
   * read it only by the index of a record that is there.
   */
  protected notes: readonly RacingNotesParam[] = [];
  protected readonly reading = new LatestRequest();
  protected readonly sinceDay = sinceDay;

  constructor() {
    const shown = whileShown();
    for (const topic of ['db:updated', 'userSettings:changeLanguage'] as const)
      shown.on(topic, () => this.load());
  }

  ngOnChanges({ horse }: SimpleChanges): void {
    // A new object for the same horse keeps the list. At the first change there is no previous
    // value, so the ids differ and the first load begins.
    if (horse?.previousValue?.HorseID === this.horse.HorseID) return;
    this.horseInjuryRecords = undefined;
    void this.load();
  }

  protected async load(): Promise<void> {
    // Taken before the read, so that the notes carry the id that the records were asked for.
    const { HorseID } = this.horse;
    await this.reading.run(
      () => this.db.getHorseInjuries(HorseID),
      (injuries) => {
        this.horseInjuryRecords = injuries;
        this.notes = injuries.map(({ HorseInjuryID }) => noteOnInjury(HorseInjuryID, HorseID));
      },
    );
  }
}
