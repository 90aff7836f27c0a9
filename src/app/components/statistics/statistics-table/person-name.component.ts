import { ChangeDetectionStrategy, Component, Input, type OnChanges } from '@angular/core';
import { Constants } from '#app/util/constants';

/** A jockey or a trainer. */
export interface Person {
  name: string | null;
  /** The character by which Hong Kong knows them. */
  short: string | null;
}

/** In Chinese, the character that stands for the whole name is marked in it. */
@Component({
  selector: 'person-name',
  template: `
    @for (part of parts; track $index) {
      <span [class.short]="part === marked">{{ part }}</span>
    }
  `,
  styles: `
    .short {
      color: var(--brand-strong);
      background: var(--brand-tint);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PersonNameComponent implements OnChanges {
  @Input({ required: true }) name!: Person['name'];
  @Input() short: Person['short'] = null;

  protected parts: readonly string[] = [];
  protected marked: string | null = null;

  ngOnChanges(): void {
    const name = this.name ?? '';
    const isEnglish = Constants.isEnglish();
    this.parts = isEnglish ? [name] : [...name];
    // In English the short name can be the whole one: where two share a surname.
    this.marked = isEnglish ? null : this.short;
  }
}
