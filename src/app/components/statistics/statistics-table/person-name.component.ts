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
      <span [class.short]="part === short">{{ part }}</span>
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

  ngOnChanges(): void {
    const name = this.name ?? '';
    this.parts = Constants.isEnglish() ? [name] : [...name];
  }
}
