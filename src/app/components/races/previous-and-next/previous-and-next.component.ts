import { Component, EventEmitter, inject, Input, Output } from '@angular/core';
import { ArrowsComponent } from '#app/components/controls/floating-arrows/floating-arrows.component';
import { RaceDropdownMenuComponent } from '#app/components/races/race-dropdown-menu/race-dropdown-menu.component';
import { type RaceInfo } from '#app/providers/data/racing-data/queries/races';
import { DisplayChoices } from '#app/providers/settings/display-choices/display-choices';
import { type ArrowKeys, type FooterShortcutKey } from '#app/util/enums/index';

/**
 * From race to race, or from runner to runner: under the thumb at the foot of a phone, at the end of a bar on a tablet. What else belongs there
 * stands inside:
 *
 *     <race-steps [races]="…" [selectedRaceId]="…" (stepped)="step($event)">…</race-steps>
 */
@Component({
  selector: 'race-steps',
  imports: [ArrowsComponent, RaceDropdownMenuComponent],
  template: `
    @if (hasList) {
      <race-dropdown-menu [selectedRaceId]="selectedRaceId" [racesInfo]="races" />
    }
    <ng-content />
    @if (!shortcut || shortcuts()[shortcut] !== false) {
      <arrows (arrowHandler)="stepped.emit($event)" />
    }
  `,
  styleUrl: './previous-and-next.component.scss',
})
export class RaceStepsComponent {
  @Input({ required: true }) races: readonly RaceInfo[] = [];
  @Input({ required: true }) selectedRaceId = -1;
  /** Names the race on screen, and lists the others. */
  @Input() hasList = false;
  /** The choice by which the user can do without the arrows here. Without one they always show. */
  @Input() shortcut?: FooterShortcutKey;
  /** To the one before or after this one. */
  @Output() readonly stepped = new EventEmitter<ArrowKeys>();

  protected readonly shortcuts = inject(DisplayChoices).shortcuts;
}
