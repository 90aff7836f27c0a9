/*
 * Gives the template what it needs to draw the small list that is open. `HeaderPopovers` holds
 * that list, with its kind and the element it hangs from, and is shared with the parts of the
 * header that open it. The kinds in `OpenList` are also the keys of `names` and `looks`, so a new
 * kind needs an entry in both.
 */
import { Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { AnchoredOverlayComponent } from '#app/components/controls/anchored-overlay/anchored-overlay.component';
import { DropdownMainMenuComponent } from '#app/components/frame/list-of-pages/list-of-pages.component';
import { MainHeaderHorseTabsPopoverPage } from '#app/components/frame/list-of-races/list-of-races.page';
import { MainHeaderSortPopoverPage } from '#app/components/frame/list-of-orders/list-of-orders.page';
import { MainHeaderTipsPopoverPage } from '#app/components/frame/list-of-tipsters/list-of-tipsters.page';
import { Constants } from '#app/util/constants';
import { ChangeOfRace } from './change-of-race';
import { headerHost } from './header-host';
import { HeaderPopovers } from './header-popovers';
import { ShownMeeting } from './shown-meeting';

/** Whichever of the header's small lists is open. */
@Component({
  selector: 'header-list',
  imports: [
    AnchoredOverlayComponent,
    DropdownMainMenuComponent,
    MainHeaderHorseTabsPopoverPage,
    MainHeaderSortPopoverPage,
    MainHeaderTipsPopoverPage,
    TranslatePipe,
  ],
  templateUrl: './header-list.component.html',
  styles: `
    /* Lists that carry the header's colours, and so must their pointers. */
    .dropDownMainMenu {
      --popover: var(--brand);
    }

    .mainHeaderPopoverDropdown {
      --popover: #393939;
    }
  `,
})
export class HeaderListComponent {
  protected readonly header = headerHost();
  protected readonly popovers = inject(HeaderPopovers);
  protected readonly meeting = inject(ShownMeeting);

  protected readonly selection = inject(ChangeOfRace);

  /** On a narrow screen, where a second tap on the race opens this list. */
  protected readonly showAnalysis = (): void => {
    // The anchor of the list is handed on, so the analysis hangs from the same element.
    // `showAnalysisPopover` closes the list before it tells the page.
    const { list } = this.popovers;
    const race = this.meeting.selectedRace;
    if (list && race) this.popovers.showAnalysisPopover(list.beside, race.RaceNum);
  };

  protected readonly names = {
    races: 'otherRaces',
    tips: 'fbTipster',
    orders: 'horseSorting',
    pages: 'pages',
  };
  /**
   * The language is asked once, when the component is made. In English `orders` gets two classes,
   * "mainHeaderPopoverEng sortPopOver".
   */
  protected readonly looks = {
    races: 'mainHeaderPopoverDropdown',
    tips: 'mainHeaderTipsPopover',
    orders: `${Constants.isEnglish() ? 'mainHeaderPopoverEng' : 'mainHeaderPopover'} sortPopOver`,
    pages: 'dropDownMainMenu',
  };
}
