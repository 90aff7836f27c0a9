/*
 * Lets the user change the weight of a single alert in a small overlay beside the tapped element.
 * Opening clears what was there, remembers the element and the alert, and reads the settings; the
 * overlay appears once the setting is found or the reading has failed. A choice is saved straight
 * away and closes the overlay, while a failed save keeps it open with a message. From there the
 * user can also go on to the page with all weights.
 */
import { ChangeDetectorRef, Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { AnchoredOverlayComponent } from '#app/components/controls/anchored-overlay/anchored-overlay.component';
import { NotReadComponent } from '#app/components/controls/not-read/not-read.component';
import { DbProvider } from '#app/providers/data/db';
import { type FinesseSetting } from '#app/providers/data/user-data/queries/pros-and-cons-weights';
import { ProsAndConsWeightsOpener } from '#app/providers/tips/pros-and-cons-weights-opener/pros-and-cons-weights-opener';
import { FinesseSettingsProvider } from '#app/providers/tips/pros-and-cons-weights/pros-and-cons-weights';
import { finesseCategoryOf } from '#app/util/constants/pros-and-cons-categories';
import { LatestRequest } from '#app/util/latest-request';
import { FinesseWeightSelectionComponent } from './weight-selection.component';

/**
 * How much one alert counts, beside what was tapped. What is chosen is stored at once, and all scores follow.
 *
 *     <number-finesse-popover #weight />
 *     <button #button type="button" (click)="weight.open(button, alert.AlertID)">…</button>
 */
@Component({
  selector: 'number-finesse-popover',
  imports: [AnchoredOverlayComponent, FinesseWeightSelectionComponent, NotReadComponent, TranslatePipe],
  template: `
    @if (finesse || reading.error) {
      <app-anchored-overlay [label]="'finesseWeight' | translate" [anchor]="anchor" (closed)="close()">
        @if (finesse) {
          <finesse-weight-selection [finesse]="finesse" (closePopup)="save($event.weightValue)" />
          @if (isNotSaved) {
            <p role="alert">{{ 'oddsAlertNotSaved' | translate }}</p>
          }
          <button type="button" class="ui-button ui-button-plain" (click)="openSettings()">
            {{ 'finesseAllWeights' | translate }}
          </button>
        } @else {
          <not-read message="finesseNotRead" (again)="read()" />
        }
      </app-anchored-overlay>
    }
  `,
  styles: `
    p {
      max-width: 14rem;
      margin: 0;
      padding: var(--space-2) var(--space-3);
      background: var(--bad-tint);
      color: var(--bad);
    }

    .ui-button {
      width: 100%;
      border-top-color: var(--line);
      border-radius: 0 0 var(--radius) var(--radius);
    }
  `,
})
export class NumberFinessePopoverPage {
  private readonly db = inject(DbProvider);
  private readonly settings = inject(FinesseSettingsProvider);
  private readonly opener = inject(ProsAndConsWeightsOpener);
  private readonly changes = inject(ChangeDetectorRef);

  protected readonly reading = new LatestRequest();
  protected anchor?: Element;
  protected finesse?: FinesseSetting;
  protected isNotSaved = false;
  /**
   * Kept apart from finesse, so that a retry after a failed reading still knows which alert to
   * look for.
   */
  private alertID = 0;

  async open(target: Element, alertID: number): Promise<void> {
    // Clears the former alert first. Otherwise its weight would stand beside the new anchor until
    // the reading is done.
    this.close();
    this.anchor = target;
    this.alertID = alertID;
    await this.read();
  }

  protected async read(): Promise<void> {
    await this.reading.run(
      () => this.db.getFinesseSettings(),
      (all) => (this.finesse = all.find(({ AlertID }) => AlertID === this.alertID)),
    );
    // The result arrives after an await, so the view is marked by hand; under an OnPush parent it
    // might not be checked otherwise.
    this.changes.markForCheck();
  }

  /** A second click may come before the popover is out of sight. */
  protected async save(AlertWeight: number): Promise<void> {
    const { finesse } = this;
    if (!finesse) return;
    try {
      // A copy is saved, so a failure leaves the shown weight as it was. From weight 1 to 2, the
      // copy carries AlertWeight 2 and all other fields unchanged except IsIncluded, which becomes
      // 1 whatever it was.
      await this.settings.saveFinesseSettings([{ ...finesse, AlertWeight, IsIncluded: 1 }]);
      // During the saving the popover may have been closed or opened for another alert. Then
      // finesse is no longer the same object, and what is open now must stay open.
      if (this.finesse === finesse) this.close();
    } catch (error) {
      console.error('[NumberFinessePopoverPage]', error);
      this.isNotSaved = true;
    }
    this.changes.markForCheck();
  }

  close(): void {
    // A reading still under way is given up, so that its answer does not bring the overlay back.
    this.reading.drop();
    this.finesse = undefined;
    this.isNotSaved = false;
  }

  protected openSettings(): void {
    // Taken before close(), which clears the field that the tab is derived from. If the group
    // belongs to no category, the opener gets an undefined tab.
    const { finesse } = this;
    if (!finesse) return;
    this.close();
    void this.opener.open({ selectedTab: finesseCategoryOf(finesse.AlertGroup)?.tab });
  }
}
