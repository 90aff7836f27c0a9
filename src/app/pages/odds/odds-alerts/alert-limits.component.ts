/*
 * Edits the odds alert limits of the set that currentTab names, along with signs that are shared
 * by both sets. A set is fetched once and kept in drafts beside a JSON snapshot; the controls
 * change that same object, so edits survive a switch of tabs. Confirming compares each draft with
 * its snapshot and saves the changed ones together.
 */
import { Component, EventEmitter, inject, Input, type OnChanges, Output } from '@angular/core';
import { AlertController } from '#app/providers/base/dialogs/dialogs';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { ToggleSwitchComponent } from '#app/components/controls/toggle-switch/toggle-switch.component';
import { Vibration } from '#app/platform/device/vibration';
import { type OddSettings } from '#app/providers/data/user-data/queries/odds-settings';
import { AlertChoices, type AlertSigns, firstSet } from '#app/providers/odds/alert-choices/alert-choices';
import { AllUpHotMoneyDropdownList } from '#app/util/enums/odds';
import { LatestRequest } from '#app/util/latest-request';
import { LimitChoiceComponent } from './limit-choice.component';

/** The rows of a pool in `OddSettings`, and how its limits are called. */
const POOLS = [
  {
    name: 'Dividend_Win',
    ceiling: 'WMaxDividend',
    leastBet: 'OddAlertWMinBetAmount',
    leastAllUp: 'AllUpAlertWMinBetAmount',
    alert: 'WinAlert',
    below: 'oddWinLessThan',
    over: 'oddWinMoreThan',
  },
  {
    name: 'Dividend_Place',
    ceiling: 'PMaxDividend',
    leastBet: 'OddAlertPMinBetAmount',
    leastAllUp: 'AllUpAlertPMinBetAmount',
    alert: 'PlaceAlert',
    below: 'oddPlaceLessThan',
    over: 'oddPlaceMoreThan',
  },
  {
    name: 'Dividend_Quinella',
    ceiling: 'QMaxDividend',
    leastBet: 'OddAlertQMinBetAmount',
    leastAllUp: 'AllUpAlertQMinBetAmount',
    alert: 'QuinellaAlert',
    below: 'oddQuinellaLessThan',
    over: 'oddQuinellaMoreThan',
  },
  {
    name: 'Dividend_QuinellaPlace',
    ceiling: 'QpMaxDividend',
    leastBet: 'OddAlertQpMinBetAmount',
    leastAllUp: 'AllUpAlertQpMinBetAmount',
    alert: 'QuinellaPlaceAlert',
    below: 'oddPlacePlaceLessThan',
    over: 'oddQPMoreThan',
  },
] as const;

const TEN_THOUSAND = 10_000;
/** Percent. Odds never fall by all that they are, not even where the second colour begins: at twice as much. */
const FALLS = [5, 10, 15, 20, 25, 30, 35, 40, 45];

/** Edits the limits of one set. What was changed in the other one is kept and saved with it. */
@Component({
  selector: 'qqpd-odds-setting-latest',
  imports: [LimitChoiceComponent, ToggleSwitchComponent, TranslatePipe],
  templateUrl: './alert-limits.component.html',
  styleUrl: './alert-limits.component.scss',
})
export class QqpdOddsSettingLatestComponent implements OnChanges {
  private readonly choices = inject(AlertChoices);
  private readonly alertCtrl = inject(AlertController);
  private readonly translate = inject(TranslateService);

  /** The `Type` of the set on show: 0 for the race day, 1 for the night before. */
  @Input({ required: true }) currentTab = 0;
  /** Everything is stored. */
  @Output() readonly saveSettings = new EventEmitter<void>();
  @Output() readonly cancelled = new EventEmitter<void>();

  protected readonly POOLS = POOLS;
  /**
   * The list's values are divided for display, 50,000 becoming 5, with 0 put in front as a further
   * choice.
   */
  protected readonly ALL_UP_CHOICES = [
    0,
    ...AllUpHotMoneyDropdownList.map(({ value }) => value / TEN_THOUSAND),
  ];
  protected readonly TEN_THOUSAND = TEN_THOUSAND;
  protected readonly FALLS = FALLS;
  protected readonly canVibrate = inject(Vibration).isAvailable;
  /** Missing until it is known. */
  protected oddSettings?: OddSettings;
  protected signs?: AlertSigns;
  protected isSaving = false;

  /** What was opened, by `Type`, each with its stored state. */
  private readonly drafts = new Map<number, { set: OddSettings; stored: string }>();
  /**
   * Empty until the first load. The JSON of loaded signs is never empty, so this also tells
   * whether a snapshot was taken.
   */
  private storedSigns = '';
  protected readonly loading = new LatestRequest();

  ngOnChanges(): void {
    void this.load();
  }

  protected flip(column: 'Sound' | 'AllUpAlertFinal' | (typeof POOLS)[number]['alert']): void {
    // The set must be loaded. It is the object held in drafts, so the flip counts as a change on
    // confirm; going from 0 to 1 and back to 0 makes the strings equal again, and the set is not
    // saved for it.
    const set = this.oddSettings!;
    set[column] = set[column] ? 0 : 1;
  }

  protected toggleAllUpAlertFinal(): void {
    this.flip('AllUpAlertFinal');
  }

  /** Nothing is stored before the user saves it. */
  protected restore(): void {
    const { ID, Type } = this.oddSettings!;
    // Assigned into the existing object, since confirm looks at the one in drafts; a new object
    // would be shown but not saved. ID and Type come last, so that the first values can't replace
    // those of the stored row.
    Object.assign(this.oddSettings!, firstSet(this.currentTab), { ID, Type });
  }

  protected async confirm(): Promise<void> {
    // A second tap during a save is dropped.
    if (this.isSaving) return;
    this.isSaving = true;
    try {
      const changed = [...this.drafts.values()].filter(({ set, stored }) => JSON.stringify(set) !== stored);
      const areSignsNew = JSON.stringify(this.signs) !== this.storedSigns;
      await this.choices.save(
        changed.map(({ set }) => set),
        areSignsNew ? this.signs : undefined,
      );
      this.saveSettings.emit();
    } catch (error) {
      console.warn('[QqpdOddsSettingLatestComponent.confirm]', error);
      // The drafts stay as edited and saveSettings is not emitted, so the user can try again.
      await this.tell('oddsAlertNotSaved', 'error');
    } finally {
      this.isSaving = false;
    }
  }

  protected async load(): Promise<void> {
    // Fixed before the wait: currentTab may change meanwhile, and the set must go into drafts
    // under the type it was fetched for.
    const type = this.currentTab;
    const draft = this.drafts.get(type)?.set;
    // A set opened before shows at once. For a new one the field is emptied, so that the other set
    // can't be edited under this tab.
    this.oddSettings = draft;
    await this.loading.run(
      () => Promise.all([draft ?? this.choices.getSet(type), this.signs ?? this.choices.getSigns()]),
      ([set, signs]) => {
        if (!draft) this.drafts.set(type, { set, stored: JSON.stringify(set) });
        // Taken once only. Later loads get this.signs back, perhaps edited by then, and a new
        // snapshot would hide those edits from confirm.
        this.storedSigns ||= JSON.stringify(signs);
        this.signs = signs;
        this.oddSettings = set;
      },
    );
    if (this.loading.error) await this.tell('noInternet');
  }

  private async tell(message: string, header?: string): Promise<void> {
    const text = (key: string) => this.translate.instant(key) as string;
    const alert = await this.alertCtrl.create({
      header: header && text(header),
      message: text(message),
      buttons: [text('ok')],
    });
    await alert.present();
  }
}
