/*
 * Offers three orders for the runners and starts from the stored one, or from the order by number
 * if there is none. A choice is stored, announced on the event bus and then closes the list
 * through the callback of whoever opened it.
 */
import { Component, inject, Input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { TempCustomEventService } from '#app/providers/base/event-bus/event-bus';
import { Constants } from '#app/util/constants';
import { HorseOrder } from '#app/util/enums/index';
import { IconComponent } from '#app/components/controls/icon/icon.component';

/** The order in which a horse's page lists the runners. */
@Component({
  selector: 'page-main-header-sort-popover',
  imports: [IconComponent, TranslatePipe],
  templateUrl: './list-of-orders.page.html',
})
export class MainHeaderSortPopoverPage {
  private readonly storage = inject(CustomStorageProvider);
  private readonly events = inject(TempCustomEventService);

  horseOrder = this.storage.get<HorseOrder>(Constants.STORAGE_KEY_NEW_HORSE_SORTING) ?? HorseOrder.Number;
  @Input() onClick: () => void = () => {};

  /**
   * The labels are keys for translation, listed in the order of the choices.
   */
  protected readonly orders = [
    { label: 'OrderBy_HorseNum', order: HorseOrder.Number },
    { label: 'OrderBy_Fav', order: HorseOrder.Fav },
    { label: 'OrderBy_Draw', order: HorseOrder.Draw },
  ];

  /**
   * Stores before it publishes, so a listener that reads the storage on "sortHorse" already finds
   * the new order.
   */
  chooseOrder(order: HorseOrder): void {
    this.horseOrder = order;
    this.storage.set(Constants.STORAGE_KEY_NEW_HORSE_SORTING, order);
    this.events.publish('sortHorse', order);
    this.onClick();
  }
}
