/*
 * Publishes the race that the user picks from the list on the event bus and then has the popover
 * dismissed by its opener's callback.
 */
import { Component, inject, Input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { type Row } from '#app/platform/sqlite/sqlite.types';
import { TempCustomEventService } from '#app/providers/base/event-bus/event-bus';

/** The other races of the meeting, in a list below the header. */
@Component({
  selector: 'page-main-header-horse-tabs-popover',
  imports: [TranslatePipe],
  templateUrl: './main-header-horse-tabs-popover.page.html',
  styleUrl: './main-header-horse-tabs-popover.page.scss',
})
export class MainHeaderHorseTabsPopoverPage {
  private readonly events = inject(TempCustomEventService);

  @Input() racesInfo?: Row[];
  @Input() selectedRaceId?: number;
  @Input() dismissPopover: () => void = () => {};

  /**
   * Hands on the whole row and not just its id. Picking the race already selected is published
   * too.
   */
  raceDropdownChangeRace(race: Row): void {
    this.events.publish('raceDropdown:changeRace', race);
    this.dismissPopover();
  }
}
