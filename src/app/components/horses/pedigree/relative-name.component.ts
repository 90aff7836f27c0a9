import { Component, EventEmitter, Input, Output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { type NamedHorse } from '#app/model/pedigree';
import { HorseRetiredType } from '#app/util/enums/index';

/** A horse's name with its rating, and whether it has left. It leads to the horse when there is a race to show it in. */
@Component({
  selector: 'relative-name',
  imports: [TranslatePipe],
  host: { 'data-fits': 'always' },
  template: `
    @if (isLink && horse.HasFormRecords) {
      <button type="button" class="ui-horse-link hasFormRecords" (click)="chosen.emit()">
        {{ horse.HorseName }}
      </button>
    } @else {
      <b>{{ horse.HorseName }}</b>
    }
    @if (horse.HorseRating !== null) {
      <span class="rating">&nbsp;({{ horse.HorseRating }})</span>
    }
    @if (mark) {
      <span class="mark">&nbsp;{{ mark | translate }}</span>
    }
  `,
  styles: `
    :host {
      display: inline-block;
      /* keeps the room for the finger above the ground of the row */
      isolation: isolate;
      line-height: var(--lead-tight);
    }

    .hasFormRecords {
      color: var(--brand-strong);
      font-weight: var(--bold);
    }

    .rating,
    .mark {
      color: var(--ink-soft);
      font-size: var(--text-s);
      white-space: nowrap;
    }
  `,
})
export class RelativeNameComponent {
  @Input({ required: true }) horse!: NamedHorse;
  /** Not on the page of that very horse. */
  @Input() isLink = true;
  @Output() readonly chosen = new EventEmitter<void>();

  protected get mark(): string | undefined {
    return MARKS[this.horse.Retired];
  }
}

const MARKS: Readonly<Record<number, string>> = {
  [HorseRetiredType.Retired]: 'Legends_R_Short',
  [HorseRetiredType.Deregistered]: 'Legends_D_Short',
};
