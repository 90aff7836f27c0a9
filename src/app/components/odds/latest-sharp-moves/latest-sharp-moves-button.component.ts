/*
 * A button that switches the list of sharp moves through MoveAlerts and takes its look from shared
 * odds state. The open flag belongs to OddsChangeProvider, which the list reads too, so both
 * agree. New moves are marked only while the list is closed.
 */
import { Component, inject, Input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '#app/components/controls/icon/icon.component';
import { MoveAlerts } from '#app/providers/odds/move-alerts/move-alerts';
import { OddsChangeProvider } from '#app/providers/odds/odds-engine/odds-engine';

/** Opens and closes the latest sharp moves, and tells of new ones while they are closed. */
@Component({
  selector: 'latest-sharp-moves-button',
  imports: [IconComponent, TranslatePipe],
  template: `
    <button
      type="button"
      class="ui-icon-button"
      [class.new]="!odds.isOddsHistPopoverOn && alerts.hasNew(raceNum)"
      [disabled]="!odds.racesOddsKeyRecords[raceNum - 1]?.hasPopHist"
      [attr.aria-label]="'oddsHistory' | translate"
      [attr.aria-expanded]="odds.isOddsHistPopoverOn"
      (click)="alerts.toggleList(raceNum)"
    >
      <app-icon name="alert" />
      <span class="word" data-fits>{{ 'oddsHistory' | translate }}</span>
    </button>
  `,
  styleUrl: './latest-sharp-moves-button.component.scss',
})
export class LatestSharpMovesButtonComponent {
  /**
   * Race 1 is read at index 0. Where a race has no entry yet, the optional chaining gives
   * undefined and the button is disabled.
   */
  protected readonly odds = inject(OddsChangeProvider);
  protected readonly alerts = inject(MoveAlerts);

  /** From 1. */
  @Input({ required: true }) raceNum = 0;
}
