/*
 * Shows the chosen gear filter on a button and, while `isOpen` is true, a menu with one entry for
 * each name of the enum. The parent gives the current filter and the gear; a pick goes through
 * `choose`, which closes the menu, keeps the new value and tells the parent. Nothing is filtered
 * here: whoever listens to `selectedFilter` has to draw the work anew.
 */
import { Component, EventEmitter, Input, Output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { AnchoredOverlayComponent } from '#app/components/controls/anchored-overlay/anchored-overlay.component';
import { IconComponent } from '#app/components/controls/icon/icon.component';
import { names } from '#app/util/enums/enum';
import { GearFilterType } from '#app/util/enums/index';

/** The button that names the gear whose work shows, and the list to choose another. */
@Component({
  selector: 'horse-gear-filter',
  imports: [AnchoredOverlayComponent, IconComponent, TranslatePipe],
  template: `
    <button
      #button
      type="button"
      class="chosen"
      [attr.aria-label]="
        ('gearFilter' | translate) + ': ' + (GearFilterType[selectedGearFilter]! | translate)
      "
      aria-haspopup="menu"
      [attr.aria-expanded]="isOpen"
      (click)="isOpen = true"
    >
      <span class="ui-select" [attr.data-chosen]="isChosen">
        <span data-fits="always">{{ isChosen ? shortGear : ('gearFilter' | translate) }}</span>
        <app-icon name="down" />
      </span>
    </button>
    @if (isOpen) {
      <app-anchored-overlay [label]="'gearFilter' | translate" [anchor]="button" (closed)="isOpen = false">
        <div class="ui-list" role="menu">
          @for (filter of filters; track filter) {
            <button
              type="button"
              role="menuitemradio"
              [attr.aria-checked]="GearFilterType[filter] === selectedGearFilter"
              (click)="choose(GearFilterType[filter])"
            >
              <span data-fits="always">{{ filter | translate }}</span>
              @if (filter === 'GearFilterType_CurrentGear') {
                <span class="gear">{{ gear.join(' ') }}</span>
              }
            </button>
          }
        </div>
      </app-anchored-overlay>
    }
  `,
  styles: `
    .chosen {
      min-height: var(--touch);
      padding: 0;
      border: 0;
      background: none;
    }

    .ui-select {
      min-height: 1.75rem;
    }

    .gear {
      color: var(--ink-soft);
      font-weight: var(--bold);
    }
  `,
})
export class HorseGearFilterPage {
  @Input() selectedGearFilter: GearFilterType = GearFilterType.GearFilterType_All;
  /** What the horse wears now, at least one piece. */
  @Input() gear: readonly string[] = [];
  /** Only when another one is chosen. */
  @Output() readonly selectedFilter = new EventEmitter<GearFilterType>();

  /**
   * Held as a member because a template can't reach imports. It is read both ways: from value to
   * name for the button's spoken label, and from name to value for the menu entries.
   */
  protected readonly GearFilterType = GearFilterType;
  protected readonly filters = names(GearFilterType);
  protected isOpen = false;

  protected get isChosen(): boolean {
    return this.selectedGearFilter !== GearFilterType.GearFilterType_All;
  }

  /** As much as the button has room for. */
  protected get shortGear(): string {
    // With B, TT and V the button reads "B TT…", with B and TT just "B TT", and without gear it
    // stays empty. The menu entry for the current gear lists all pieces.
    const { gear } = this;
    return gear.slice(0, 2).join(' ') + (gear.length > 2 ? '…' : '');
  }

  protected choose(filter: GearFilterType): void {
    // Closes before the comparison, so that a tap on the filter already chosen still shuts the
    // menu, though it emits nothing.
    this.isOpen = false;
    if (filter === this.selectedGearFilter) return;
    // Set here as well as emitted, so the button and the checked entry are right even if the
    // parent doesn't bind the new value back.
    this.selectedGearFilter = filter;
    this.selectedFilter.emit(filter);
  }
}
