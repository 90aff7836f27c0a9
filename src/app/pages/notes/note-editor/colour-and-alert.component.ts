import { Component, EventEmitter, inject, Input, Output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ToggleSwitchComponent } from '#app/components/controls/toggle-switch/toggle-switch.component';
import { ResponsiveProvider } from '#app/providers/base/responsive/responsive';
import { noteColour, ReminderColorType } from '#app/util/enums/notes';

const { Yellow, Red, Green, Blue } = ReminderColorType;

/** The colour of one kind of note, and whether the horse is to be marked wherever it runs. */
@Component({
  selector: 'colour-and-alert',
  imports: [ToggleSwitchComponent, TranslatePipe],
  templateUrl: './colour-and-alert.component.html',
  styleUrl: './colour-and-alert.component.scss',
})
export class ColourAndAlertComponent {
  protected readonly responsive = inject(ResponsiveProvider);

  @Input({ required: true }) colorType!: ReminderColorType | null;
  /** 1 or 0. */
  @Input({ required: true }) alertEnabled!: number;
  /** The one that was tapped, also when it is chosen already. */
  @Output() readonly colour = new EventEmitter<ReminderColorType>();
  @Output() readonly alertEnabledChange = new EventEmitter<number>();

  protected readonly colours = [Yellow, Red, Green, Blue].map((value) => {
    const name = ReminderColorType[value]!;
    const tick = `./assets/imgs/color-type-${name.toLowerCase()}-check.svg`;
    return { value, label: `mark${name}`, paint: noteColour(value), tick };
  });
}
