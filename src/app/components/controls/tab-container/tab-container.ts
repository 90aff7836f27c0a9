import { Directive, EventEmitter, Output, type QueryList, ViewChildren } from '@angular/core';
import { BramwixTabComponent } from '#app/components/controls/tab-button/tab-button.component';

/** The base of the strips of tabs for items `T`: keeps exactly one of its tabs active and tells which. */
@Directive()
export abstract class TabContainer<T> {
  @ViewChildren(BramwixTabComponent) tabs!: QueryList<BramwixTabComponent<T>>;
  @Output() readonly selectedTab = new EventEmitter<BramwixTabComponent<T>>();

  /** For the strip's template, which hands them to every tab. */
  readonly activeBgColor = this.getActiveBgColor();
  readonly activeTextColor = this.getActiveTextColor();
  readonly inactiveBgColor = this.getInactiveBgColor();
  readonly inactiveTextColor = this.getInactiveTextColor();

  abstract getActiveBgColor(): string;
  abstract getActiveTextColor(): string;
  abstract getInactiveBgColor(): string;
  abstract getInactiveTextColor(): string;

  selectTab(index: number): void {
    const tab = this.tabs.get(index);
    if (tab) this.changedTab(tab);
  }

  changedTab(bramwixTab: BramwixTabComponent<T>): void {
    if (bramwixTab.active) return;
    this.tabs.forEach((tab) => (tab.active = tab === bramwixTab));
    this.selectedTab.emit(bramwixTab);
  }
}
