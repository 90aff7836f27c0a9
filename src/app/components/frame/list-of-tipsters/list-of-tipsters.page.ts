/*
 * Offers two lists of tips and publishes the chosen one on the event bus, then closes through the
 * opener's callback. It does not switch the page's list itself.
 */
import { Component, inject, Input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { CustomNavParamService } from '#app/providers/navigation/page-stack/go-to-page';
import { TempCustomEventService } from '#app/providers/base/event-bus/event-bus';
import { TipsterTipsTab } from '#app/util/enums/index';
import { IconComponent } from '#app/components/controls/icon/icon.component';

/** Whose tips the tipsters' page lists. */
@Component({
  selector: 'page-main-header-tips-popover',
  imports: [IconComponent, TranslatePipe],
  templateUrl: './list-of-tipsters.page.html',
})
export class MainHeaderTipsPopoverPage {
  private readonly events = inject(TempCustomEventService);

  /**
   * Starts with the tab from the navigation parameters, or 0 if there is none. A value bound by
   * the parent replaces it, as inputs are set after construction.
   */
  @Input() tipItemTab = inject(CustomNavParamService).get<number>('tipItemTab') ?? 0;
  @Input() onClick: () => void = () => {};

  protected readonly tabs = [
    { tab: TipsterTipsTab.tipster, label: 'fbTipster' },
    { tab: TipsterTipsTab.favourite, label: 'OrderBy_Fav' },
  ];

  /**
   * The event may be missing, in which case nothing is stopped and listeners get ev as undefined.
   */
  changeTipsTab(event: Event | undefined, tabNum: TipsterTipsTab): void {
    event?.stopPropagation();
    this.events.publish('changeTipsterTipsOption', { ev: event, tab: tabNum });
    this.onClick();
  }
}
