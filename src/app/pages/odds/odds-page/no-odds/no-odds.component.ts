import { Component, Input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { SocketErrorComponent } from '#app/components/frame/no-connection/no-connection.component';
import { OddsHotTrendTabs } from '#app/util/enums/index';

/** Stands in place of a view that has nothing to show for the race, and says why. */
@Component({
  selector: 'hot-trend-no-odds',
  imports: [SocketErrorComponent, TranslatePipe],
  template: `
    @if (!raceNum) {
      <div class="ui-empty" role="status">
        <strong class="noOddsText">{{ 'noOddsOfRace' | translate }}</strong>
      </div>
    } @else if (!isConnected) {
      <socket-error [isConnected]="false" />
    } @else {
      <div class="ui-empty" role="status">
        <img [src]="picture" alt="" />
        @switch (tab) {
          @case (OddsHotTrendTabs.lastTenMinSummary) {
            <strong class="noOddsText">{{ 'oddsWillPublishBeforeTenMin' | translate }}</strong>
          }
          @case (OddsHotTrendTabs.oddsHistory) {
            <strong class="noOddsText">{{ 'oddsHistPopoverNoRecord' | translate }}</strong>
            <p>{{ 'sharpMovesComeWithMoney' | translate }}</p>
          }
          @case (OddsHotTrendTabs.overseasOdds) {
            <strong class="noOddsText">{{ 'overseasOddsNotPublish' | translate: { raceNum } }}</strong>
            @if (!isRaceEnded) {
              <p>{{ 'overseasOddsComeOut' | translate }}</p>
            }
          }
          @default {
            <strong class="noOddsText">{{ 'oddsNotPublish' | translate: { raceNum } }}</strong>
            <p>{{ 'oddsComeOut' | translate }}</p>
          }
        }
      </div>
    }
  `,
  styles: `
    p {
      margin: 0;
      max-width: 32rem;
    }
  `,
})
export class HotTrendNoOddsComponent {
  @Input({ required: true }) tab: OddsHotTrendTabs = OddsHotTrendTabs.None;
  /** From 1; 0 for a race of which there will be no odds any more. */
  @Input({ required: true }) raceNum = 0;
  @Input({ required: true }) isConnected = true;
  /** What has not come until then never will. */
  @Input() isRaceEnded = false;

  protected readonly OddsHotTrendTabs = OddsHotTrendTabs;

  protected get picture(): string {
    const isOfNight = this.tab === OddsHotTrendTabs.overnightTracking;
    return `./assets/imgs/${isOfNight ? 'ico-not-publish' : 'no_odds'}.svg`;
  }
}
