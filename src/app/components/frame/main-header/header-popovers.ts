import { DOCUMENT, inject, Injectable, type Type } from '@angular/core';
import { PopoverController } from '@ionic/angular';
import { Constants } from '#app/util/constants';
import { HeaderButtonTab } from '#app/util/enums/index';
import { DropdownMainMenuComponent } from '#app/components/frame/dropdown-main-menu/dropdown-main-menu.component';
import { MainHeaderHorseTabsPopoverPage } from '#app/components/frame/main-header-horse-tabs-popover/main-header-horse-tabs-popover.page';
import { MainHeaderSortPopoverPage } from '#app/components/frame/main-header-sort-popover/main-header-sort-popover.page';
import { MainHeaderTipsPopoverPage } from '#app/components/frame/main-header-tips-popover/main-header-tips-popover.page';
import { headerHost } from './header-host';
import { RaceContext } from './race-context';
import { SectionNavigation } from './section-navigation';

interface Popover {
  cssClass: string[];
  /** What its component gets; `close` takes the popover away. */
  props: (close: () => void) => Record<string, unknown>;
  translucent?: boolean;
  animated?: boolean;
}

/** The small lists that open from the header. */
@Injectable()
export class HeaderPopovers {
  private readonly host = headerHost();
  private readonly meeting = inject(RaceContext);
  private readonly sections = inject(SectionNavigation);
  private readonly popoverCtrl = inject(PopoverController);
  private readonly document = inject(DOCUMENT);

  /** The list of races is open. */
  isRaceTabsPopUpShown = false;

  /** The page has the analysis and opens it. */
  showAnalysisPopover(event: Event): void {
    const raceNum: number = this.meeting.selectedRace?.['RaceNum'];
    this.host.showAnalysisPopoverEvent.emit({ event, raceNum });
  }

  async showRaceDropdown(event: Event): Promise<void> {
    const { racesInfo } = this.meeting;
    const { selectedRaceId, fromRaceCards } = this.host;
    this.isRaceTabsPopUpShown = true;
    const popover = await this.open(MainHeaderHorseTabsPopoverPage, event, {
      cssClass: ['mainHeaderPopoverDropdown', ...(fromRaceCards ? ['raceCards'] : [])],
      props: (dismissPopover) => ({ racesInfo, selectedRaceId, dismissPopover }),
    });
    void popover.onWillDismiss().then(() => (this.isRaceTabsPopUpShown = false));
  }

  /** On the tipsters' page its lists to choose from; elsewhere the way there. */
  async showTipsPopover(event: Event): Promise<void> {
    const { activeName, tipItemTab } = this.host;
    if (activeName !== 'horse-article') return this.sections.setActiveBtn(HeaderButtonTab.Tipster);
    await this.open(MainHeaderTipsPopoverPage, event, {
      cssClass: ['mainHeaderTipsPopover'],
      props: (onClick) => ({ tipItemTab, onClick }),
    });
  }

  /** On the horse's page the order of the runners; elsewhere the way there. */
  async showSortPopOver(event: Event): Promise<void> {
    if (!this.host.activeName.includes('in-race-horse-details'))
      return this.sections.setActiveBtn(HeaderButtonTab.HorseDetails);
    const look = Constants.isEnglish() ? 'mainHeaderPopoverEng' : 'mainHeaderPopover';
    await this.open(MainHeaderSortPopoverPage, event, {
      cssClass: [look, 'popover-ios', 'sortPopOver'],
      props: (onClick) => ({ onClick }),
    });
  }

  async openDropdown(): Promise<void> {
    const { activeBtn, isEntryCard } = this.host;
    // Pages below keep their button; the last one is the one in sight.
    const target = [...this.document.querySelectorAll('.mainMenuDropdownBtn')].at(-1);
    await this.open(DropdownMainMenuComponent, { target } as unknown as Event, {
      cssClass: ['dropDownMainMenu'],
      props: (onClick) => ({ activeBtn, isEntryCard, onClick }),
      translucent: true,
      animated: false,
    });
  }

  private async open(
    component: Type<unknown>,
    event: Event,
    popover: Popover,
  ): Promise<HTMLIonPopoverElement> {
    const { props, ...look } = popover;
    const element: HTMLIonPopoverElement = await this.popoverCtrl.create({
      component,
      event,
      componentProps: props(() => void element.dismiss()),
      mode: 'ios',
      showBackdrop: true,
      backdropDismiss: true,
      ...look,
    });
    await element.present();
    return element;
  }
}
