/*
 * Reads a horse's races abroad and lists them under a heading taken from the first of them. A
 * change of the horse input or of the notes starts a new reading. The template asks for an error
 * first, then for races: undefined draws nothing, while an empty list says that there are none.
 */
import { Component, inject, Input, type OnChanges, type SimpleChanges } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { NotReadComponent } from '#app/components/controls/not-read/not-read.component';
import { type HorseHeader } from '#app/model/horse-header';
import { type OverseasRecord } from '#app/model/overseas-record';
import { DbProvider } from '#app/providers/data/db';
import { whileShown } from '#app/providers/navigation/while-shown/while-shown';
import { LatestRequest } from '#app/util/latest-request';
import { OverseasHorseFormRecordsComponent } from './race-abroad-row.component';

/** A horse's races before it came here, with what they paid. */
@Component({
  selector: 'overseas-record',
  imports: [NotReadComponent, OverseasHorseFormRecordsComponent, TranslatePipe],
  template: `
    @if (reading.error) {
      <not-read message="racesAbroadNotRead" (again)="reload()" />
    } @else if (races) {
      @if (races[0]; as last) {
        <p class="ui-section-head" data-fits-row>
          <strong data-fits>{{ 'ranIn' | translate: { country: last.FullCountry } }}</strong>
          <span data-fits>{{ 'formerName' | translate }} {{ last.FormerName }}</span>
          <span data-fits>{{ 'trainer' | translate }} {{ last.FormerTrainer }}</span>
        </p>
      }
      @for (race of races; track race.RaceID) {
        <overseas-horse-form-records [overseasFormRecord]="race" [prizes]="race" [horseId]="horse.HorseID" />
      } @empty {
        <p class="ui-empty">{{ 'noOverseasRecord' | translate }}</p>
      }
    }
  `,
  styles: `
    .ui-section-head {
      display: flex;
      flex-wrap: wrap;
      gap: 0 var(--space-3);
      margin: 0;
    }
  `,
})
export class OverseasRecordComponent implements OnChanges {
  private readonly db = inject(DbProvider);
  /**
   * Reads go through this one object, whose error the template shows in place of the list.
   */
  protected readonly reading = new LatestRequest();

  /** The page gives another record of the horse whenever the data or the language have changed. */
  @Input({ required: true }) horse!: HorseHeader;

  /** Newest first; none while those of another horse are read. */
  protected races?: readonly OverseasRecord[];

  /**
   * Notes can change while the horse input stays the same, in which case ngOnChanges would not
   * run.
   */
  constructor() {
    whileShown().on('dataChanged:notes', () => this.reload());
  }

  /**
   * A new object for the same horse keeps the old rows in place until the new ones arrive. Another
   * HorseID clears them at once, so they never stand under the wrong horse. At the first call
   * there is no previous value, which counts as another horse.
   */
  ngOnChanges({ horse }: SimpleChanges): void {
    if (horse.previousValue?.HorseID !== this.horse.HorseID) this.races = undefined;
    void this.reload();
  }

  /**
   * The first function reads, the second takes the result into the field that the template draws.
   */
  protected reload(): Promise<boolean> {
    return this.reading.run(
      () => this.db.getHorseOverseasDetails(this.horse.HorseID),
      (races) => (this.races = races),
    );
  }
}
