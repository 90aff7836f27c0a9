/*
 * Shows the view in force on a button and lists the offered views in an overlay anchored to it. A
 * pick closes the overlay and goes out through `chosen`. The view itself does not change here: the
 * button shows the new one once the host passes it back as `viewMode`. Labels and icons for both
 * places come from one table.
 */
import { Component, EventEmitter, Input, Output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { HorseViewMode } from '#app/util/enums/index';
import { AnchoredOverlayComponent } from '#app/components/controls/anchored-overlay/anchored-overlay.component';
import { IconComponent, type IconName } from '#app/components/controls/icon/icon.component';

/** Translation key and icon of each view. */
const VIEWS: Readonly<Partial<Record<HorseViewMode, { label: string; icon: IconName }>>> = {
  [HorseViewMode.RaceCardSimple]: { label: 'raceCardSimple', icon: 'lines' },
  [HorseViewMode.RaceCardDetail]: { label: 'detail', icon: 'double-lines' },
  [HorseViewMode.AlertBoxes]: { label: 'raceCardAlertBoxes', icon: 'boxes' },
  [HorseViewMode.RaceCardCompare]: { label: 'raceCardCompare', icon: 'table' },
};

/** The button that shows the view in force, and the list to choose another. */
@Component({
  selector: 'race-view-menu',
  imports: [AnchoredOverlayComponent, IconComponent, TranslatePipe],
  template: `
    <button
      #button
      type="button"
      aria-haspopup="menu"
      [attr.aria-expanded]="isOpen"
      [attr.aria-label]="('raceCardView' | translate) + ': ' + (views[viewMode]!.label | translate)"
      (click)="isOpen = true"
    >
      <app-icon [name]="views[viewMode]!.icon" />
      <span>{{ views[viewMode]!.label | translate }}</span>
      <app-icon class="arrow" name="down" />
    </button>
    @if (isOpen) {
      <app-anchored-overlay [label]="'raceCardView' | translate" [anchor]="button" (closed)="isOpen = false">
        <div class="ui-list" role="menu">
          @for (mode of viewModes; track mode) {
            <button
              type="button"
              role="menuitemradio"
              [attr.aria-checked]="mode === viewMode"
              (click)="isOpen = false; chosen.emit(mode)"
            >
              <app-icon [name]="views[mode]!.icon" />
              <span>{{ views[mode]!.label | translate }}</span>
            </button>
          }
        </div>
      </app-anchored-overlay>
    }
  `,
  styleUrl: './race-view-menu.component.scss',
})
export class RaceViewMenuComponent {
  /**
   * Each mode given here, and `viewMode` too, needs an entry in `VIEWS`. The table is partial and
   * the template reads it with `!`, so a mode without one throws while rendering.
   */
  @Input({ required: true }) viewModes: readonly HorseViewMode[] = [];
  @Input({ required: true }) viewMode: HorseViewMode = HorseViewMode.RaceCardSimple;

  /**
   * Also emits when the view already in force is picked, so the host must bear a repeat.
   */
  @Output() readonly chosen = new EventEmitter<HorseViewMode>();

  protected readonly views = VIEWS;
  /**
   * Kept here rather than by the host. It turns false before `chosen` emits, so the list is
   * already shut when the host reacts.
   */
  protected isOpen = false;
}
