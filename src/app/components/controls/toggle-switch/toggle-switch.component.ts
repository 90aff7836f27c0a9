import { Component, EventEmitter, Input, Output } from '@angular/core';

/** An on/off switch. It only reports the flip: the host changes `isSwitchOn`. */
@Component({
  selector: 'toggle-switch',
  template: `
    <button
      type="button"
      role="switch"
      [attr.aria-checked]="!!isSwitchOn"
      [attr.aria-label]="label || null"
      (click)="toggleSwitchEvent($event)"
    >
      <span class="track"></span>
    </button>
  `,
  styleUrl: './toggle-switch.component.scss',
})
export class ToggleSwitchComponent {
  @Input() isSwitchOn = false;
  /** Names the switch for screen readers. */
  @Input() label = '';
  @Output() readonly toggleSwitch = new EventEmitter<void>();

  toggleSwitchEvent(_event?: Event): void {
    this.toggleSwitch.emit();
  }
}
