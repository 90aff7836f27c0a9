/*
 * Lists the header's pages and announces the chosen one on the event bus, leaving the navigation
 * to whoever listens. A tap on the horse entry while it is active does not navigate but remembers
 * the entry's element, and the orders of the runners belong beside it. An order chosen there is
 * stored and published by the list of orders, and this menu picks it up from the bus.
 */
import { Component, inject, Input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { CustomNavParamService } from '#app/providers/navigation/page-stack/go-to-page';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { DbProvider } from '#app/providers/data/db';
import { SyncDbManagerProvider } from '#app/providers/data/racing-data/sync-job/sync-job';
import { TempCustomEventService } from '#app/providers/base/event-bus/event-bus';
import { whileShown } from '#app/providers/navigation/while-shown/while-shown';
import { Constants } from '#app/util/constants';
import { HeaderButtonTab, HorseOrder } from '#app/util/enums/index';
import { AnchoredOverlayComponent } from '#app/components/controls/anchored-overlay/anchored-overlay.component';
import {
  type HeaderSection,
  iconOf,
  inMenuOrder,
  knownSections,
} from '#app/components/frame/main-header/header-sections';
import { ReloadButtonComponent } from '#app/components/frame/main-header/reload-button.component';
import { MainHeaderSortPopoverPage } from '#app/components/frame/list-of-orders/list-of-orders.page';

/** All pages of the header in one list. The header on screen hears the choice and goes there. */
@Component({
  selector: 'dropdown-main-menu',
  imports: [AnchoredOverlayComponent, MainHeaderSortPopoverPage, ReloadButtonComponent, TranslatePipe],
  templateUrl: './list-of-pages.component.html',
  styleUrl: './list-of-pages.component.scss',
})
export class DropdownMainMenuComponent {
  private readonly db = inject(DbProvider);
  private readonly events = inject(TempCustomEventService);
  private readonly storage = inject(CustomStorageProvider);
  private readonly syncDbManager = inject(SyncDbManagerProvider);

  @Input() activeBtn: HeaderButtonTab = HeaderButtonTab.RaceCards;
  @Input() isEntryCard = false;
  @Input() onClick: () => void = () => {};

  /**
   * The order at the time the menu is created. Later changes come in through the subscription in
   * the constructor.
   */
  horseOrder = this.storage.get<HorseOrder>(Constants.STORAGE_KEY_NEW_HORSE_SORTING) ?? HorseOrder.Number;

  /** The entry beside which the orders of the runners show. */
  protected sortedFrom?: Element;
  /**
   * An arrow in a field, so it can be handed on as a callback and still clear the entry of this
   * menu.
   */
  protected readonly closeOrders = () => (this.sortedFrom = undefined);
  protected readonly HeaderButtonTab = HeaderButtonTab;
  /**
   * Filtered and sorted once, when the menu is created.
   */
  protected readonly sections = inMenuOrder(knownSections(inject(CustomNavParamService)));

  constructor() {
    // Keeps the menu in step with an order chosen while it is open, without reading the storage
    // again.
    whileShown().on('sortHorse', (order) => (this.horseOrder = order));
  }

  /**
   * Both must hold: the database provider has raised its flag, and the race cards are the active
   * tab.
   */
  get offersNewRaceCard(): boolean {
    return this.db.showNewRaceCardIcon && this.isActiveBtn(HeaderButtonTab.RaceCards);
  }

  isActiveBtn(tab: HeaderButtonTab): boolean {
    return this.activeBtn === tab;
  }

  /**
   * The menu's callback runs before the event goes out, so the closing is under way when a
   * listener starts to navigate. The result is true in every case.
   */
  setActiveBtn(tab: HeaderButtonTab): true {
    this.closeDropdown();
    this.events.publish('dropdownmenu:setActivePage', tab);
    // Changes only this menu's copy. Angular writes the input again when the value bound by the
    // parent changes.
    this.activeBtn = tab;
    return true;
  }

  /**
   * Only calls back: the menu cannot take itself off the screen, and without a bound onClick
   * nothing happens.
   */
  closeDropdown(): void {
    this.onClick();
  }

  /**
   * The tap is stopped here, so handlers on enclosing elements do not take it for a choice as
   * well.
   */
  async loadNewRaceCards(event: Event): Promise<void> {
    event.preventDefault();
    event.stopPropagation();
    await this.syncDbManager.loadNewRaceCards(true);
  }

  /** On a horse's page its entry offers the order of the runners. */
  protected choose(tab: HeaderButtonTab, entry: Element): void {
    // With HorseDetails active, a tap on its entry sets sortedFrom and the menu stays open. From
    // any other tab, the same tap closes the menu and publishes HorseDetails.
    if (tab === HeaderButtonTab.HorseDetails && this.isActiveBtn(tab)) this.sortedFrom = entry;
    else this.setActiveBtn(tab);
  }

  /**
   * Calls the imported function of the same name, with this menu as the source of its state.
   */
  protected iconOf(section: HeaderSection): string {
    return iconOf(section, this, this.storage);
  }
}
