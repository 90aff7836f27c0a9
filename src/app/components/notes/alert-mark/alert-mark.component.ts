import { ChangeDetectionStrategy, Component, inject, Input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { RacingAlertOpener } from '#app/providers/notes/racing-alert-opener/racing-alert-opener';

/** On a horse with a racing alert. It tells what the alert is about; without one, it is the way to it. */
@Component({
  selector: 'alert-mark',
  imports: [TranslatePipe],
  template: `
    <button
      type="button"
      [attr.aria-label]="(isOn ? 'rowAlert' : 'rowAlertOff') | translate"
      (click)="open($event)"
    >
      <img src="./assets/imgs/ico-notification-{{ isOn ? 'on' : 'off' }}.svg" alt="" />
    </button>
  `,
  styles: `
    @use 'touch';

    button {
      position: relative;
      display: block;
      padding: 0;
      border: 0;
      background: none;

      @include touch.reach(var(--reach, -14px));
    }

    img {
      display: block;
      width: 1rem;
      height: 1rem;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AlertMarkComponent {
  private readonly opener = inject(RacingAlertOpener);

  @Input({ required: true }) horseId!: number;
  @Input() isOn = true;

  /** The row has an answer of its own to taps. */
  protected open(click: Event): void {
    click.stopPropagation();
    void this.opener.open(this.horseId);
  }
}
