/*
 * Picks the message for an empty view from two inputs in turn. A lost connection comes first and
 * hides whatever the tab would say; only when connected does the tab choose the text. The race
 * number goes into the message for immediate odds alone.
 */
import { Component, Input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '#app/components/controls/icon/icon.component';
import { OddsHotTrendTabs } from '#app/util/enums/index';

/** Stands in place of a view that has nothing to show for the race, and says why. */
@Component({
  selector: 'hot-trend-no-odds',
  imports: [IconComponent, TranslatePipe],
  template: `
    <div class="ui-empty" role="status">
      @if (!isConnected) {
        <app-icon name="offline" />
        <strong class="notConnectText">{{ 'noInternet1' | translate }}</strong>
        <p class="notConnectTextReason">{{ 'noInternet2' | translate }}</p>
      } @else {
        @switch (tab) {
          @case (OddsHotTrendTabs.immediateOdds) {
            <strong class="noOddsText">{{ 'oddsNotPublish' | translate: { raceNum } }}</strong>
            <p>{{ 'oddsComeOut' | translate }}</p>
          }
          @case (OddsHotTrendTabs.lastTenMinSummary) {
            <strong class="noOddsText">{{ 'oddsWillPublishBeforeTenMin' | translate }}</strong>
          }
          @case (OddsHotTrendTabs.oddsHistory) {
            <strong class="noOddsText">{{ 'oddsHistPopoverNoRecord' | translate }}</strong>
            <p>{{ 'sharpMovesComeWithMoney' | translate }}</p>
          }
        }
      }
    </div>
  `,
  styles: `
    app-icon {
      width: 32px;
      height: 32px;
    }

    p {
      margin: 0;
      max-width: 32rem;
    }
  `,
})
export class HotTrendNoOddsComponent {
  /**
   * A tab without a case in the template, such as None or overnightTracking, gets the empty box
   * without any text.
   */
  @Input({ required: true }) tab: OddsHotTrendTabs = OddsHotTrendTabs.None;
  /** From 1. */
  @Input({ required: true }) raceNum = 0;
  @Input({ required: true }) isConnected = true;

  protected readonly OddsHotTrendTabs = OddsHotTrendTabs;
}
