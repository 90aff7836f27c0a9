import { Directive, inject } from '@angular/core';
import { TempCustomEventService } from '#app/providers/base/event-bus/event-bus';
import { HeaderButtonTab } from '#app/util/enums/index';

/** Behind a runner's odds: leads to all odds of the race on screen, as the header's own button does. */
@Directive({
  selector: 'button[appOddsLink]',
  host: { type: 'button', class: 'toOdds', '(click)': 'open($event)' },
})
export class OddsLinkDirective {
  private readonly events = inject(TempCustomEventService);

  protected open(event: Event): void {
    event.stopPropagation();
    this.events.publish('dropdownmenu:setActivePage', HeaderButtonTab.Odds);
  }
}
