import { Component, inject, Input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '#app/components/controls/icon/icon.component';
import { ProsAndConsWeightsOpener } from '#app/providers/tips/pros-and-cons-weights-opener/pros-and-cons-weights-opener';
import { type finesseTabs } from '#app/util/enums/pros-and-cons';

/** The way from a score to what the user lets count for it. */
@Component({
  selector: 'weights-button',
  imports: [IconComponent, TranslatePipe],
  template: `
    <button
      type="button"
      [class]="text ? 'ui-button ui-button-plain' : 'ui-icon-button'"
      [attr.aria-label]="text ? null : ('finesseSettings' | translate)"
      (click)="opener.open({ selectedTab })"
    >
      <app-icon name="settings" />{{ text && (text | translate) }}
    </button>
  `,
  styles: `
    :host {
      display: inline-flex;
      color: var(--brand);
    }

    /* at the edge of pages, where a ring around it would be cut */
    button:focus-visible {
      outline-offset: -3px;
    }

    app-icon {
      width: 1.25rem;
      height: 1.25rem;
    }
  `,
})
export class WeightsButtonComponent {
  /** The category that the score belongs to. */
  @Input() selectedTab?: finesseTabs;

  /** Key of the words beside the drawing, where there is room for some. */
  @Input() text = '';

  protected readonly opener = inject(ProsAndConsWeightsOpener);
}
