import { inject, Injectable } from '@angular/core';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { Constants } from '#app/util/constants';
import { type AutomationSettingPages } from '#app/util/enums/index';
import { AutoNavigationProvider } from './auto-navigation';

/** A page that the user chose for the run, and its tabs. */
export interface AutomationFeature {
  page: AutomationSettingPages;
  /** Their names, in the order of the run. */
  tabs?: readonly string[];
}

/** What a page shows on each of its tabs, by the name that the store knows the tab by. */
type Views<View> = Readonly<Record<string, View>>;

/** The tabs that the user has ticked for the unattended run. */
@Injectable({ providedIn: 'root' })
export class TickedTabs {
  private readonly storage = inject(CustomStorageProvider);
  private readonly run = inject(AutoNavigationProvider);

  get features(): readonly AutomationFeature[] {
    return this.storage.get<AutomationFeature[]>(Constants.STORAGE_KEY_AUTOMATION_FEATURES) ?? [];
  }

  /** Where the page opens in a run; nothing on a user's own visit. */
  first<View>(page: AutomationSettingPages, views: Views<View>): View | undefined {
    return this.run.automationInterval === undefined ? undefined : this.of(page, views)[0];
  }

  /**
   * For a header's `showNextView`: shows what comes after the tab on screen, and after the last one the first again.
   * False then: the run may move on.
   */
  showNext<View>(
    page: AutomationSettingPages,
    views: Views<View>,
    isShown: (view: View) => boolean,
    show: (view: View) => unknown,
  ): boolean {
    const ticked = this.of(page, views);
    const next = ticked[ticked.findIndex(isShown) + 1];
    const view = next ?? ticked[0];
    if (view !== undefined && !isShown(view)) show(view);
    return next !== undefined;
  }

  private of<View>(page: AutomationSettingPages, views: Views<View>): View[] {
    const names = this.features.find((feature) => feature.page === page)?.tabs ?? [];
    return names.filter((name) => name in views).map((name) => views[name]!);
  }
}
