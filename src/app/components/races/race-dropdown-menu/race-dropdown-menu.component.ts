/*
 * Holds the open state of the race list and finds the selected race by its id. A choice goes out
 * on the event bus, not through an output, and `selectedRaceId` stays as it is until the parent
 * sets another.
 */
import { Component, inject, Input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ClickOutsideDirective } from '#app/directives/click-outside.directive';
import { DismissDirective } from '#app/directives/dismiss.directive';
import { MarkupKeyDirective } from '#app/directives/markup.directive';
import { type RaceInfo } from '#app/providers/data/racing-data/queries/races';
import { TempCustomEventService } from '#app/providers/base/event-bus/event-bus';

/** The races of the meeting as a list that opens over the page. The header changes the race. */
@Component({
  selector: 'race-dropdown-menu',
  imports: [ClickOutsideDirective, DismissDirective, MarkupKeyDirective, TranslatePipe],
  templateUrl: './race-dropdown-menu.component.html',
  styleUrl: './race-dropdown-menu.component.scss',
})
export class RaceDropdownMenuComponent {
  private readonly events = inject(TempCustomEventService);

  @Input() selectedRaceId = -1;
  @Input() racesInfo: readonly RaceInfo[] = [];
  @Input() isEntryCard = false;

  isShowDropdown = false;

  closeDropdown(): void {
    this.isShowDropdown = false;
  }

  /**
   * Undefined while the list is empty or holds no such id, as with the initial -1 when no race
   * bears it.
   */
  protected get selected(): RaceInfo | undefined {
    return this.racesInfo.find((race) => race.RaceID === this.selectedRaceId);
  }

  protected choose(race: RaceInfo): void {
    // Closed first, so that whoever handles the event finds the list already shut.
    this.closeDropdown();
    this.events.publish('raceDropdown:changeRace', race);
  }
}
