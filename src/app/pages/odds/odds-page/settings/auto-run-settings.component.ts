/*
 * Lets the user tick the pages and tabs of an unattended run, set its interval, and start or stop
 * it. The ticks are read from storage when the component is created and live in arrays that the
 * checkboxes work on; `automationFeatures` derives the list of what to show from them.
 * `automationButton` stores all of it before it turns to the run.
 */
import { Component, EventEmitter, inject, Output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BramwixCheckboxComponent } from '#app/components/controls/checkbox/checkbox.component';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { AutoNavigationProvider } from '#app/providers/navigation/auto-navigation/auto-navigation';
import { type AutomationFeature } from '#app/providers/navigation/auto-navigation/ticked-tabs';
import { CustomNavParamService } from '#app/providers/navigation/page-stack/go-to-page';
import { Constants } from '#app/util/constants';
import { AutomationSettingPages } from '#app/util/enums/index';
import { RUN_PAGES } from './auto-run-pages';

const {
  STORAGE_KEY_AUTOMATION_FEATURES: FEATURES,
  STORAGE_KEY_AUTOMATION_PAGES: PAGES,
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

  /**
   * Only the list on offer is narrowed. The tick arrays still cover all of `RUN_PAGES`, because
   * they are read by page value.
   */
  protected readonly pages = RUN_PAGES.filter(({ route }) => this.navParams.isKnownPage(route));
  protected readonly Math = Math;

  /** By `AutomationSettingPages`. */
  protected readonly automationPageCheckbox = this.choices(PAGES, RUN_PAGES.length);
  /** The same, then by place among the page's tabs. */
  protected readonly tabCheckbox = RUN_PAGES.map(({ key, tabs }) => this.choices(key, tabs.length));
  /**
   * Stored in milliseconds, edited in seconds: 30000 shows as 30 and is saved as 30000 again. A
   * missing or zero value gives way to the default.
   */
  protected automationInput = (this.storage.get<number>(INTERVAL) || Constants.AUTO_TIME_INTERVAL) / SECOND;

  protected get isRunning(): boolean {
    return this.run.automationInterval !== undefined;
  }

  protected get automationFeatures(): AutomationFeature[] {
    // A ticked page without ticked tabs stays in the list, with an empty `tabs`.
    return this.pages
      .filter(({ page }) => this.automationPageCheckbox[page])
      .map(({ page, tabs }) => ({
        page,
        tabs: tabs.filter((_, i) => this.tabCheckbox[page]![i]).map(({ name }) => name),
      }));
  }

  protected saveAutomationSettings(): void {
    const { storage } = this;
    storage.set(FEATURES, this.automationFeatures);
    storage.set(PAGES, this.automationPageCheckbox);
    // `tabCheckbox` is filled in the order of `RUN_PAGES` but read by `page`: the two agree only
    // while that list keeps the order of the enum.
    for (const { page, key } of RUN_PAGES) storage.set(key, this.tabCheckbox[page]);
    storage.set(INTERVAL, this.automationInput * SECOND);
  }

  protected automationButton(isStart: boolean): void {
    const features = this.automationFeatures;
    // Counts pages and not tabs: one page with five tabs is still the same page.
    const isSamePage = features.length === 1;
    this.saveAutomationSettings();
    this.storage.set(PAGE_INDEX, 0);
    // 1 only when the odds page is the sole one; no page, several, or another one alone give 0.
    this.storage.set(TYPE, isSamePage && features[0]!.page === AutomationSettingPages.Odds ? 1 : 0);
    if (isStart) this.run.start(isSamePage);
    else this.run.stop();
    // Sent after a stop as well as after a start.
    this.started.emit();
  }

  /** Everything, until something else was chosen. */
  private choices(key: string, count: number): boolean[] {
    const stored = this.storage.get<boolean[]>(key) ?? [];
    // Filled up place by place: [false] stored for three tabs gives [false, true, true], so a tab
    // added later starts ticked. Stored places beyond `count` are dropped.
    return Array.from({ length: count }, (_, i) => stored[i] ?? true);
  }
}
