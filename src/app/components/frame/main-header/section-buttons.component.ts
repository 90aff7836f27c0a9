/*
 * Turns the sections held by SectionNavigation into buttons and sends a tap on one to the handler
 * for its tab. Horse and tipster taps go to HeaderPopovers along with their event, the others to
 * SectionNavigation, which opens the page. The active tab is read from the header host on each
 * call, so no copy of it can go stale here. Only the horse order is kept, read once from storage
 * and then replaced by each `sortHorse` event.
 */
import { Component, inject, Input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { DrawingDirective } from '#app/components/controls/drawing/drawing.directive';
import { CustomPlatformService } from '#app/providers/base/custom-platform/custom-platform';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { whileShown } from '#app/providers/navigation/while-shown/while-shown';
import { Constants } from '#app/util/constants';
import { HeaderButtonTab, HorseOrder } from '#app/util/enums/index';
import { headerHost } from './header-host';
import { HeaderPopovers } from './header-popovers';
import { type HeaderSection, iconOf } from './header-sections';
import { ReloadButtonComponent } from './reload-button.component';
import { SectionNavigation } from './section-navigation';

/** One button for each page that the header leads to. */
@Component({
  selector: 'header-section-buttons',
  imports: [DrawingDirective, ReloadButtonComponent, TranslatePipe],
  templateUrl: './section-buttons.component.html',
  styleUrl: './section-buttons.component.scss',
})
export class SectionButtonsComponent {
  @Input() isNarrow = false;

  protected readonly HeaderButtonTab = HeaderButtonTab;
  protected readonly header = headerHost();
  protected readonly navigation = inject(SectionNavigation);
  private readonly popovers = inject(HeaderPopovers);
  private readonly storage = inject(CustomStorageProvider);
  private readonly platform = inject(CustomPlatformService);

  protected readonly isWindows = this.platform.is('windows');
  protected readonly isAndroid = this.platform.is('android');
  /**
   * Number applies only when storage gives null or undefined; `??` lets a stored 0 through.
   */
  horseOrder = this.storage.get<HorseOrder>(Constants.STORAGE_KEY_NEW_HORSE_SORTING) ?? HorseOrder.Number;

  constructor() {
    whileShown().on('sortHorse', (order) => (this.horseOrder = order));
  }

  /** In the wide header the names have room in Chinese only, on the race cards and on a horse's page. */
  get isShowIconOnly(): boolean {
    if (this.isNarrow) return false;
    const { activeName } = this.header;
    // Matches part of the name. In Chinese, 'in-race-horse-details' gives false here and the names
    // show, while 'jockey-trainer' gives true and leaves icons only.
    const hasRoom = ['race-cards', 'in-race-horse-details'].some((page) => activeName.includes(page));
    return Constants.isEnglish() || !hasRoom;
  }

  protected get sections(): readonly HeaderSection[] {
    const { all, narrow } = this.navigation;
    return this.isNarrow ? narrow : all;
  }

  /** On these pages a tap on their own button lists something to choose from. */
  protected hasList(tab: HeaderButtonTab): boolean {
    const { HorseDetails, Tipster } = HeaderButtonTab;
    return (tab === HorseDetails || tab === Tipster) && this.navigation.isActiveBtn(tab);
  }

  protected iconOf(section: HeaderSection): string {
    // `activeBtn` changes as soon as `setActiveBtn` begins and is put back when it ends, so the
    // icon can follow a tap before the page opens.
    return iconOf(section, { activeBtn: this.header.activeBtn, horseOrder: this.horseOrder }, this.storage);
  }

  protected open(tab: HeaderButtonTab, event: Event): Promise<void> {
    const { navigation, popovers } = this;
    if (tab === HeaderButtonTab.HorseDetails) return popovers.showSortPopOver(event);
    if (tab === HeaderButtonTab.Tipster) return popovers.showTipsPopover(event);
    // In the narrow header this tap also loads a newer race card when one is offered;
    // `setActiveBtn` alone would return at once on the page already open.
    if (tab === HeaderButtonTab.RaceCards && this.isNarrow) return navigation.raceCardMenuAction();
    return navigation.setActiveBtn(tab);
  }
}
