import { Component, EventEmitter, Input, Output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { type NamedHorse } from '#app/model/pedigree';
import { HorseRetiredType } from '#app/util/enums/index';

/** A horse's name with its rating, and whether it has left. It leads to the horse when there is a race to show it in. */
@Component({
  selector: 'relative-name',
  imports: [TranslatePipe],
  template: `
    @if (isLink && horse.HasFormRecords) {
      <button type="button" class="ui-horse-link hasFormRecords" (click)="chosen.emit()">
        <span data-fits="always">{{ horse.HorseName }}</span>
      </button>
    } @else {
      <b data-fits="always">{{ horse.HorseName }}</b>
    }
    @if (horse.HorseRating !== null) {
      <span class="rating" data-fits="always">&nbsp;({{ horse.HorseRating }})</span>
    }
    @if (mark) {
      <span class="mark" data-fits="always">&nbsp;{{ mark | translate }}</span>
    }
  `,
  styles: `
    :host {
      display: inline;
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
