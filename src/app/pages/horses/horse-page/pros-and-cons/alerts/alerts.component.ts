/*
 * Loads the alerts of one runner and lets the user react to them, weigh them and open the past
 * races they mention. The list itself lives in the injected FinesseCollectionProvider; a change of
 * inputs or one of three topics has it reloaded. A reaction travels from the picker to
 * saveClientFinesse, which changes the alert object in place, stores it, and undoes the change if
 * storing fails. Alerts are therefore shared, mutable objects, and whether one is still in the
 * list is a matter of identity.
 */
import { Component, inject, Input, type OnChanges, ViewChild } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { NotReadComponent } from '#app/components/controls/not-read/not-read.component';
import { WeightsButtonComponent } from '#app/components/tips/pros-and-cons-weight/weights-button.component';
import { FinesseWeightDropdownComponent } from '#app/components/tips/pros-and-cons-weight/weight-dropdown.component';
import { NumberFinessePopoverPage } from '#app/components/tips/pros-and-cons-weight/weight-popover.page';
import { LongPressDirective } from '#app/directives/long-press.directive';
import { type FinesseAlert } from '#app/model/pros-and-cons';
import { DbProvider } from '#app/providers/data/db';
import { whileShown } from '#app/providers/navigation/while-shown/while-shown';
import { BriefNotice } from '#app/providers/notices/brief-notice/brief-notice';
import { ResultsOpener } from '#app/providers/results/results-opener/results-opener';
import { FinesseCollectionProvider } from '#app/providers/tips/pros-and-cons/pros-and-cons';
import { CONS, FINESSE_CATEGORIES, type FinesseCategory } from '#app/util/constants/pros-and-cons-categories';
import { FinesseFavType, HorseFinesseLabels } from '#app/util/enums/pros-and-cons';
import { AlertWordsComponent } from './alert-words.component';
import { ClientFinessePopoverComponent, type ReactionChoice } from './likes-popover.component';
import { REACTIONS, reactionsTo } from '#app/util/constants/alert-reactions';
import { StillPageDirective } from './still-page.directive';

/**
 * The reaction is the first that reactionsTo gives for the type, so that list must not be empty
 * for either side.
 */
const SIDES = [
  {
    type: 'Pro',
    title: 'finesseForLegend',
    collections: 'alertCollectionPros',
    colour: 'blue',
    sign: '+',
    reaction: reactionsTo('Pro')[0]!,
  },
  {
    type: 'Con',
    title: 'finesseAgainstLegend',
    collections: 'alertCollectionCons',
    colour: 'red',
    sign: '−',
    reaction: reactionsTo('Con')[0]!,
  },
] as const;

/** What is worth knowing of a runner, then what speaks for and against it, by category, with what the user makes of it. */
@Component({
  selector: 'finesse-alerts',
  imports: [
    AlertWordsComponent,
    ClientFinessePopoverComponent,
    WeightsButtonComponent,
    FinesseWeightDropdownComponent,
    LongPressDirective,
    NotReadComponent,
    NumberFinessePopoverPage,
    StillPageDirective,
    TranslatePipe,
  ],
  templateUrl: './alerts.component.html',
  styleUrl: './alerts.component.scss',
})
export class FinesseAlertsComponent implements OnChanges {
  private readonly db = inject(DbProvider);
  private readonly results = inject(ResultsOpener);
  private readonly notice = inject(BriefNotice);
  protected readonly finesse = inject(FinesseCollectionProvider);

  @Input({ required: true }) raceId = 0;
  @Input({ required: true }) horseId = 0;

  @ViewChild(ClientFinessePopoverComponent) private readonly picker!: ClientFinessePopoverComponent;
  /**
   * Optional, because the first ngOnChanges runs before the view and its children exist.
   */
  @ViewChild(NumberFinessePopoverPage) private readonly weight?: NumberFinessePopoverPage;

  protected readonly sides = SIDES;
  protected readonly Neutral = HorseFinesseLabels.Neutral;
  protected readonly reactions = REACTIONS;
  protected readonly categoryOf = new Map<string, FinesseCategory>(
    FINESSE_CATEGORIES.map((category) => [category.label, category]),
  );

  constructor() {
    const shown = whileShown();
    // load reads raceId and horseId when it runs, so a topic that comes after a change of runner
    // reloads the present one.
    for (const topic of ['db:updated', 'dataChanged:finesse', 'userSettings:changeLanguage'] as const)
      shown.on(topic, () => this.load());
  }

  ngOnChanges(): void {
    this.weight?.close();
    void this.load();
  }

  protected load(): Promise<void> {
    return this.finesse.reloadFinesseData(this.raceId, this.horseId);
  }

  /** The page scrolls to it by this. */
  protected getContentID(label: string, isPro: boolean): string {
    // Tab 2 gives "finesseTab-2" for the runner and 2 + CONS against it, in line with the numbers
    // that BlockPlace reads from these ids. A label without a category, or a tab of 0, gets no
    // number at all.
    const tab = this.categoryOf.get(label)?.tab;
    return `finesseTab-${tab ? tab + (isPro ? 0 : CONS) : ''}`;
  }

  protected showReactionPopover(target: Element, alert: FinesseAlert, type: FinesseAlert['AlertType']): void {
    this.picker.show(target, alert, type);
  }

  /** The reaction that an alert has already is taken back. */
  protected async saveClientFinesse({ alertMessage, reaction }: ReactionChoice): Promise<void> {
    const former = alertMessage.FavType;
    // On an alert that has FAV, tapping FAV stores NORMAL; on one that has NORMAL, it stores FAV.
    const chosen = reaction === former ? FinesseFavType.NORMAL : reaction;
    // Set before storing, so that the choice shows without waiting for the database. The former
    // value has to be read before this.
    alertMessage.FavType = chosen;
    try {
      await this.db.updateClientFinesse(alertMessage, chosen);
    } catch (error) {
      console.error('[FinesseAlertsComponent]', error);
      // Another tap may have come while this one was being stored. If the first set A and the
      // second B, a failure of the first finds B here and must leave it; only its own value is
      // undone.
      if (alertMessage.FavType === chosen) alertMessage.FavType = former;
      await this.notice.say('tipsterNotStored');
    }
    // Read anew while the picker was open, the list does not know of it.
    if (!this.finesse.alerts.includes(alertMessage)) await this.load();
  }

  /** The race that the details tell of. */
  protected showFinesseItemPopup({ PastRaceID }: FinesseAlert): void {
    // Without a past race, null or 0, the tap does nothing. The race is opened for the runner on
    // this page.
    if (PastRaceID) void this.results.open({ raceID: PastRaceID, horseID: this.horseId });
  }
}
