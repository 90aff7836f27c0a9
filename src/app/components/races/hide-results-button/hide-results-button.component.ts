import { Component, EventEmitter, Input, Output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '#app/components/controls/icon/icon.component';

/** Shows or hides how the race ended, on all rows at once: for those who want to see the replay first. */
@Component({
  selector: 'race-card-fab',
  imports: [IconComponent, TranslatePipe],
  template: `
    @if (showFabButton) {
      <button type="button" [attr.aria-label]="label | translate" (click)="toggle()">
        <app-icon [name]="isShown ? 'eye-off' : 'eye'" />
      </button>
    }
  `,
  styleUrl: './hide-results-button.component.scss',
})
export class RaceCardFabComponent {
  @Input() showFabButton = false;
  /** What the rows do now. */
  @Input() isShown = false;
  @Output() readonly showHideRaceResults = new EventEmitter<boolean>();

  protected get label(): string {
    return this.isShown ? 'hideResults' : 'showResults';
  }

  protected toggle(): void {
    this.isShown = !this.isShown;
    this.showHideRaceResults.emit(this.isShown);
  }
}
