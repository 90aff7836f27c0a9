import { Component, EventEmitter, inject, Output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { type AutomationFeature } from '#app/components/frame/main-header/auto-steps';
import { BramwixCheckboxComponent } from '#app/components/controls/checkbox/checkbox.component';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { AutoNavigationProvider } from '#app/providers/navigation/auto-navigation/auto-navigation';
import { CustomNavParamService } from '#app/providers/navigation/page-stack/page-navigation';
import { Constants } from '#app/util/constants';
import { AutomationSettingPages, OddsHotTrendTabs } from '#app/util/enums/index';
import { ODDS_TABS } from '../odds-tabs';

const {
  STORAGE_KEY_AUTOMATION_FEATURES: FEATURES,
  STORAGE_KEY_AUTOMATION_PAGES: PAGES,
  STORAGE_KEY_AUTOMATION_ODDS_TABS: ODDS_VIEWS,
  STORAGE_KEY_AUTOMATION_TIME_INTERVAL: INTERVAL,
  STORAGE_KEY_AUTOMATION_CURRENT_PAGE_IDX: PAGE_INDEX,
  STORAGE_KEY_AUTOMATION_TYPE: TYPE,
} = Constants;
const SECOND = 1000;

/** The run through the pages that nobody attends to: what it shows, for how long, and its start and end. */
@Component({
  selector: 'auto-run-settings',
  imports: [BramwixCheckboxComponent, TranslatePipe],
  templateUrl: './auto-run-settings.component.html',
  styleUrl: './auto-run-settings.component.scss',
})
export class AutoRunSettingsComponent {
  private readonly storage = inject(CustomStorageProvider);
  private readonly run = inject(AutoNavigationProvider);
  private readonly navParams = inject(CustomNavParamService);

  @Output() readonly started = new EventEmitter<void>();

  /** In the order of `AutomationSettingPages`. */
  protected readonly pages = [
    { page: AutomationSettingPages.RaceCard, route: 'race-cards', label: 'raceCardHeaderMobile' },
    { page: AutomationSettingPages.Horse, route: 'in-race-horse-details', label: 'horseDetailsHeaderMobile' },
    { page: AutomationSettingPages.Odds, route: 'odds-hot-trend', label: 'oddsTrendMobile' },
    { page: AutomationSettingPages.JTCombo, route: 'jockey-trainer', label: 'jockeyTrainerHeaderMobile' },
  ].map((page) => ({ ...page, isThere: this.navParams.isKnownPage(page.route) }));
  protected readonly oddsViews = ODDS_TABS;
  protected readonly Math = Math;
  protected readonly Odds = AutomationSettingPages.Odds;

  protected readonly automationPageCheckbox = this.choices(PAGES, this.pages.length);
  protected readonly oddsTabs = this.choices(ODDS_VIEWS, ODDS_TABS.length);
  protected automationInput = (this.storage.get<number>(INTERVAL) || Constants.AUTO_TIME_INTERVAL) / SECOND;

  protected get isRunning(): boolean {
    return this.run.automationInterval !== undefined;
  }

  protected get automationFeatures(): AutomationFeature[] {
    const views = ODDS_TABS.filter((_, i) => this.oddsTabs[i]).map(({ tab }) => OddsHotTrendTabs[tab]!);
    return this.pages
      .filter(({ isThere }, i) => isThere && this.automationPageCheckbox[i])
      .map(({ page }) => ({ page, tabs: page === this.Odds ? views : [] }));
  }

  protected saveAutomationSettings(): void {
    const { storage } = this;
    storage.set(FEATURES, this.automationFeatures);
    storage.set(PAGES, this.automationPageCheckbox);
    storage.set(ODDS_VIEWS, this.oddsTabs);
    storage.set(INTERVAL, this.automationInput * SECOND);
  }

  protected automationButton(isStart: boolean): void {
    const features = this.automationFeatures;
    const isSamePage = features.length === 1;
    this.saveAutomationSettings();
    this.storage.set(PAGE_INDEX, 0);
    this.storage.set(TYPE, isSamePage && features[0]!.page === this.Odds ? 1 : 0);
    if (isStart) this.run.start(isSamePage);
    else this.run.stop();
    this.started.emit();
  }

  /** Everything, until something else was chosen. */
  private choices(key: string, count: number): boolean[] {
    const stored = this.storage.get<boolean[]>(key) ?? [];
    return Array.from({ length: count }, (_, i) => stored[i] ?? true);
  }
}
