import { Component, EventEmitter, Output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ArrowKeys } from '#app/util/enums/index';
import { IconComponent } from '#app/components/controls/icon/icon.component';

/** Floating buttons that step through races, horses or articles. The list goes round at its ends. */
@Component({
  selector: 'arrows',
  imports: [IconComponent, TranslatePipe],
  template: `
    <button
      type="button"
      [attr.aria-label]="'previous' | translate"
      (click)="arrowHandler.emit(ArrowKeys.Left)"
    >
      <app-icon name="back" />
    </button>
    <button type="button" [attr.aria-label]="'next' | translate" (click)="arrowHandler.emit(ArrowKeys.Right)">
      <app-icon name="forward" />
    </button>
  `,
  styleUrl: './floating-arrows.component.scss',
})
export class ArrowsComponent {
  @Output() readonly arrowHandler = new EventEmitter<ArrowKeys>();

  protected readonly ArrowKeys = ArrowKeys;

  /** The element before the index. */
  prev<T>(index: number, list: readonly T[]): T {
    return list.at((index - 1) % list.length)!;
  }

  /** The element after the index. */
  next<T>(index: number, list: readonly T[]): T {
    return list.at((index + 1) % list.length)!;
  }
}
