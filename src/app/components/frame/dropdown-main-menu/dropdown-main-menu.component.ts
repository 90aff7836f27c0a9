/*
 * Lists the header's pages in a popover and passes the user's choice on over the event bus,
 * without navigating itself. A tap closes the menu and publishes the tab, except on the horse
 * entry when it is already active, which opens a second popover with the orders of the runners.
 * The chosen order is read from storage at creation and then follows the bus until the menu is
 * destroyed.
 */
import { Component, inject, type OnDestroy } from '@angular/core';
import { PopoverController } from '@ionic/angular';
import { TranslatePipe } from '@ngx-translate/core';
import { CustomNavParamService } from '#app/providers/navigation/page-stack/page-navigation';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { DbProvider } from '#app/providers/data/db';
import { SyncDbManagerProvider } from '#app/providers/data/racing-data/sync-job/sync-job';
import { TempCustomEventService } from '#app/providers/base/event-bus/event-bus';
import { Constants } from '#app/util/constants';
import { HeaderButtonTab, HorseOrder } from '#app/util/enums/index';
import { type HeaderSection, iconOf, knownSections } from '#app/components/frame/main-header/header-sections';
import { ReloadButtonComponent } from '#app/components/frame/main-header/reload-button.component';
import { MainHeaderSortPopoverPage } from '#app/components/frame/main-header-sort-popover/main-header-sort-popover.page';

/** All pages of the header in one list. The header on screen hears the choice and goes there. */
@Component({
  selector: 'dropdown-main-menu',
  imports: [ReloadButtonComponent, TranslatePipe],
  templateUrl: './dropdown-main-menu.component.html',
  styleUrl: './dropdown-main-menu.component.scss',
})
export class DropdownMainMenuComponent implements OnDestroy {
  private readonly db = inject(DbProvider);
  private readonly events = inject(TempCustomEventService);
  private readonly storage = inject(CustomStorageProvider);
  private readonly syncDbManager = inject(SyncDbManagerProvider);
  private readonly popoverCtrl = inject(PopoverController);

  // Set by the popover as plain members.
  activeBtn: HeaderButtonTab = HeaderButtonTab.RaceCards;
  isEntryCard = false;
  /**
   * Does nothing until the opener sets it, so closeDropdown can call it without a check.
   */
  onClick: () => void = () => {};

  /**
   * Falls back to the order by number only when nothing is stored: unlike ||, the ?? keeps a
   * stored value that is falsy.
   */
  horseOrder = this.storage.get<HorseOrder>(Constants.STORAGE_KEY_NEW_HORSE_SORTING) ?? HorseOrder.Number;

  protected readonly HeaderButtonTab = HeaderButtonTab;
  /**
   * Worked out once, when the menu is created.
   */
  protected readonly sections = knownSections(inject(CustomNavParamService));
  /**
   * Kept in a field so that subscribe and unsubscribe get the very same function, and an arrow so
   * that it keeps its this when the bus calls it.
   */
  private readonly followOrder = (order: HorseOrder) => (this.horseOrder = order);

  constructor() {
    this.events.subscribe('sortHorse', this.followOrder);
  }

  ngOnDestroy(): void {
    this.events.unsubscribe('sortHorse', this.followOrder);
  }

  /**
   * The mark for new race cards needs both the flag of the database provider and the race cards as
   * the active tab.
   */
  get hasNewRaceCard(): boolean {
    return this.db.showNewRaceCardIcon && this.isActiveBtn(HeaderButtonTab.RaceCards);
  }

  isActiveBtn(tab: HeaderButtonTab): boolean {
    return this.activeBtn === tab;
  }

  /**
   * Closes first and publishes afterwards, so the opener's callback has run before the header
   * hears of the new page. The result is true in every case.
   */
  setActiveBtn(tab: HeaderButtonTab): true {
    this.closeDropdown();
    this.events.publish('dropdownmenu:setActivePage', tab);
    this.activeBtn = tab;
    return true;
  }

  closeDropdown(): void {
    this.onClick();
  }

  /**
   * Keeps the tap from reaching handlers on enclosing elements, so that loading does not also
   * count as a choice there.
   */
  async loadNewRaceCards(event: Event): Promise<void> {
    event.preventDefault();
    event.stopPropagation();
    await this.syncDbManager.loadNewRaceCards(true);
  }

  /** On a horse's page its entry offers the order of the runners. */
  async showSortPopOver(event: Event): Promise<void> {
    // The type is written out because the callback below mentions popover inside its own
    // initializer, where it cannot be inferred. The callback must not run before create has
    // resolved, as the constant has no value until then.
    const popover: HTMLIonPopoverElement = await this.popoverCtrl.create({
      component: MainHeaderSortPopoverPage,
      event,
      componentProps: { onClick: () => void popover.dismiss() },
      cssClass: 'mainHeaderPopoverDropdown',
      mode: 'ios',
      showBackdrop: true,
      backdropDismiss: true,
    });
    // Resolves once the popover is presented, not when the user has chosen. The choice comes back
    // as the event "sortHorse".
    await popover.present();
  }

  protected choose(tab: HeaderButtonTab, event: Event): void {
    // With HorseDetails active, a tap on HorseDetails opens the orders and leaves the menu open.
    // With Odds active, the same tap goes to the horse's page.
    if (tab === HeaderButtonTab.HorseDetails && this.isActiveBtn(tab)) void this.showSortPopOver(event);
    else this.setActiveBtn(tab);
  }

  /**
   * The bare name in the body is the imported function, not this method. It gets the menu itself
   * as the source of its state.
   */
  protected iconOf(section: HeaderSection): string {
    return iconOf(section, this, this.storage);
  }
}
