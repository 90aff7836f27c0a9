import { Component, inject, Input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { TempCustomEventService } from '#app/providers/base/event-bus/event-bus';
import { type RaceInfo } from '#app/providers/data/racing-data/queries/races';

/** The other races of the meeting, in a list below the header. */
@Component({
  selector: 'page-main-header-horse-tabs-popover',
  imports: [TranslatePipe],
  templateUrl: './list-of-races.page.html',
  styleUrl: './list-of-races.page.scss',
})
export class MainHeaderHorseTabsPopoverPage {
  private readonly events = inject(TempCustomEventService);

  @Input() racesInfo?: RaceInfo[];
  @Input() selectedRaceId?: number;
  /** Of the race on screen, where the page has one. */
  @Input() showAnalysis?: () => void;
  @Input() dismissPopover: () => void = () => {};

  protected get selectedRace(): RaceInfo | undefined {
    return this.racesInfo?.find(({ RaceID }) => RaceID === this.selectedRaceId);
  }

  raceDropdownChangeRace(race: RaceInfo): void {
    this.events.publish('raceDropdown:changeRace', race);
    this.dismissPopover();
  }
}
