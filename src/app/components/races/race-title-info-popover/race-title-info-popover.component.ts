import { Component, Input } from '@angular/core';

/** The title of a key race in full, for headers that have no room for it. */
@Component({
  selector: 'race-title-info-popover',
  template: `<div class="raceTitle">{{ raceTitle }}</div>`,
  styleUrl: './race-title-info-popover.component.scss',
})
export class RaceTitleInfoPopoverComponent {
  @Input() raceTitle = '';
}
