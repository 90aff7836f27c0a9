/*
 * Lets the user set the weight of finesse alerts in a dialog. `loadAlertsData` keeps two sets:
 * `alerts`, which the choices write into, and `stored`, copies of what was loaded. After a load or
 * a choice `checkChanges` compares them and rebuilds `changed`, the list that
 * `saveFinesseSettings` stores. That method answers the dialog's question before closing and also
 * runs on pause. Choices need a finished load, since there are no `alerts` before it.
 */
import { Component, inject } from '@angular/core';
import { IonContent, IonTitle, IonToolbar } from '#app/platform/kit';
import { TranslatePipe } from '@ngx-translate/core';
import { BasePage } from '#app/baseClasses/base.page';
import { AnchoredOverlayComponent } from '#app/components/controls/anchored-overlay/anchored-overlay.component';
import { CloseNavModalButtonComponent } from '#app/components/controls/close-nav-modal-button/close-nav-modal-button.component';
import { IconComponent } from '#app/components/controls/icon/icon.component';
import { NotReadComponent } from '#app/components/controls/not-read/not-read.component';
import { FinesseWeightDropdownComponent } from '#app/components/tips/pros-and-cons-weight/weight-dropdown.component';
import {
  type ChosenWeight,
  FinesseWeightSelectionComponent,
} from '#app/components/tips/pros-and-cons-weight/weight-selection.component';
import { type FinesseSetting } from '#app/providers/data/user-data/queries/pros-and-cons-weights';
import { CustomPlatformService } from '#app/providers/base/custom-platform/custom-platform';
import { OpenModal } from '#app/providers/navigation/nav-modal/open-modal';
import { openedWith } from '#app/providers/navigation/page-stack/go-to-page';
import {
  type ProsAndConsWeights,
  FinesseSettingsProvider,
} from '#app/providers/tips/pros-and-cons-weights/pros-and-cons-weights';
import { type FinesseSettingsParams } from '#app/providers/tips/pros-and-cons-weights-opener/pros-and-cons-weights-opener';
import { FINESSE_CATEGORIES, type FinesseCategory } from '#app/util/constants/pros-and-cons-categories';
import { type finesseTabs } from '#app/util/enums/pros-and-cons';
import { LatestRequest } from '#app/util/latest-request';
import { type CategoryStatus, FinesseSettingsTabsComponent } from './weights-tabs.component';
import { textOfKind } from './kind-of-alert';

const SIDES = [
  { name: 'pros', title: 'finesseForLegend', colour: 'blue' },
  { name: 'cons', title: 'finesseAgainstLegend', colour: 'red' },
] as const;

/**
 * How much each kind of finesse alert counts for the user. The dialog stores what was changed however it is closed, and
 * stays open when it can't.
 */
@Component({
  selector: 'page-finesse-settings',
  imports: [
    AnchoredOverlayComponent,
    CloseNavModalButtonComponent,
    FinesseSettingsTabsComponent,
    FinesseWeightDropdownComponent,
    FinesseWeightSelectionComponent,
    IconComponent,
    IonContent,
    IonTitle,
    IonToolbar,
    NotReadComponent,
    TranslatePipe,
  ],
  templateUrl: './pros-and-cons-weights.page.html',
  styleUrl: './pros-and-cons-weights.page.scss',
})
export class FinesseSettingsPage extends BasePage {
  private readonly settings = inject(FinesseSettingsProvider);
  private readonly dialog = inject(OpenModal);

  protected readonly SIDES = SIDES;
  protected readonly reading = new LatestRequest();
  protected selectedCategory = categoryOf(openedWith<FinesseSettingsParams>()('selectedTab'));
  protected alerts?: ProsAndConsWeights;
  protected tabStatus = statusOf();
  /** What the user has changed and not stored yet. */
  protected changed: FinesseSetting[] = [];
  protected isNotSaved = false;
  /** The alert that is being weighed, and what was tapped for it. */
  protected selectedFinesse?: FinesseSetting;
  protected anchor?: Element;
  /** By `AlertID`. */
  private stored = new Map<number, FinesseSetting>();

  constructor() {
    super();
    this.dialog.askBeforeClosing(() => this.saveFinesseSettings());
    // A phone may end the app there.
    this.shown.follow(inject(CustomPlatformService).pause, () => this.saveFinesseSettings());
    void this.loadAlertsData();
    for (const topic of ['db:updated', 'dataChanged:finesse', 'userSettings:changeLanguage'] as const)
      this.shown.on(topic, () => this.loadAlertsData());
  }

  /** What the user has changed here outlasts what other devices say. */
  protected async loadAlertsData(): Promise<void> {
    await this.reading.run(
      () => this.settings.loadFinesseSettings(),
      (alerts) => {
        if (!alerts) return;
        const kinds = kindsOf(alerts);
        for (const kind of kinds) kind.AlertMsg = textOfKind(kind.AlertMsg);
        // Copies, because `setWeight` writes into the kinds themselves: with the same objects
        // here, no change would ever be found. Taken before the user's changes are put back, so
        // that these still count as changed.
        this.stored = new Map(kinds.map((kind) => [kind.AlertID, { ...kind }]));
        // The newly loaded kinds know nothing of unsaved choices. One whose alert is gone is
        // written into an empty object and so dropped.
        for (const { AlertID, AlertWeight, IsIncluded } of this.changed)
          Object.assign(kinds.find((kind) => kind.AlertID === AlertID) ?? {}, { AlertWeight, IsIncluded });
        this.alerts = alerts;
        // Drops from `changed` what the loaded data now agrees with: an unsaved weight of 2 is no
        // change once 2 is stored.
        this.checkChanges();
      },
    );
  }

  protected weigh(finesse: FinesseSetting, anchor: Element): void {
    this.selectedFinesse = finesse;
    this.anchor = anchor;
  }

  protected closeWeightSelectedPopup(choice?: ChosenWeight): void {
    this.selectedFinesse = undefined;
    if (!choice) return;
    this.setWeight(choice.weightValue, ({ AlertID }) => AlertID === choice.alertID);
  }

  protected restoreDefault(): void {
    // Meant for the kinds of all categories, not just the selected one. Nothing is stored before
    // the dialog closes or the app pauses.
    this.setWeight(1, () => true);
  }

  protected close(): void {
    void this.dialog.close();
  }

  protected closeWithoutSaving(): void {
    // Emptied first: the save that runs before closing then finds nothing to store and answers
    // true.
    this.changed = [];
    this.close();
  }

  /**
   * True lets the dialog close. A failed save is caught here and answered with false, so the
   * caller gets no rejection.
   */
  private async saveFinesseSettings(): Promise<boolean> {
    try {
      if (this.changed.length) await this.settings.saveFinesseSettings(this.changed);
      // Only after the save has succeeded; after a failure the list is still there for the next
      // try.
      this.changed = [];
      return true;
    } catch (error) {
      console.error('[FinesseSettingsPage]', error);
      this.isNotSaved = true;
      return false;
    }
  }

  /**
   * Works on the kinds inside `alerts`, which must be loaded. A kind that was left out is included
   * again, whatever the weight.
   */
  private setWeight(AlertWeight: number, isMeant: (kind: FinesseSetting) => boolean): void {
    for (const kind of kindsOf(this.alerts!).filter(isMeant))
      Object.assign(kind, { AlertWeight, IsIncluded: 1 });
    this.checkChanges();
  }

  private checkChanges(): void {
    // Rebuilt from scratch, not added to: a weight taken from 1 to 2 and back to 1 leaves the list
    // again.
    this.changed = kindsOf(this.alerts!).filter(({ AlertID, AlertWeight, IsIncluded }) => {
      const stored = this.stored.get(AlertID)!;
      return AlertWeight !== stored.AlertWeight || IsIncluded !== stored.IsIncluded;
    });
    this.tabStatus = statusOf(this.alerts);
    // The message of a failed save goes with the next choice or load.
    this.isNotSaved = false;
  }
}

const categoryOf = (tab: finesseTabs | null | undefined): FinesseCategory =>
  FINESSE_CATEGORIES.find((category) => category.tab === tab) ?? FINESSE_CATEGORIES[0];

/**
 * Gives the kinds themselves, not copies, so what is written into them shows in `alerts`.
 */
const kindsOf = (alerts: Partial<ProsAndConsWeights>): FinesseSetting[] =>
  Object.values(alerts).flatMap(({ pros, cons }) => [...pros, ...cons]);

/** All count before it is known. */
function statusOf(alerts?: ProsAndConsWeights): CategoryStatus {
  // One weight other than 0 is enough: 0, 0 and 2 count, while 0, 0 and 0 do not, nor does a
  // category without kinds.
  const counts = ({ name }: FinesseCategory) =>
    !alerts || kindsOf({ [name]: alerts[name] }).some(({ AlertWeight }) => AlertWeight);
  return Object.fromEntries(
    FINESSE_CATEGORIES.map((category) => [category.name, counts(category)]),
  ) as CategoryStatus;
}
