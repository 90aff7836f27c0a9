/*
 * Draws a heading whose button carries a translated label and an arrow, up while open and down
 * while folded. A tap only emits `toggled`: until the host changes `isOpen`, the arrow and
 * `aria-expanded` stay as they are.
 */
import { Component, EventEmitter, Input, Output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '#app/components/controls/icon/icon.component';

/** The head of a section that folds. */
@Component({
  selector: 'fold-head',
  imports: [IconComponent, TranslatePipe],
  template: `
    <h2>
      <button type="button" [attr.aria-expanded]="isOpen" (click)="toggled.emit()">
        {{ label | translate }}
        <app-icon [name]="isOpen ? 'up' : 'down'" />
      </button>
    </h2>
  `,
  styleUrl: './fold-head.component.scss',
})
export class FoldHeadComponent {
  /** Translation key. */
  @Input({ required: true }) label = '';
  @Input({ required: true }) isOpen = false;
  @Output() readonly toggled = new EventEmitter<void>();
}
