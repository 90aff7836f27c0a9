import { inject, Injectable } from '@angular/core';
import { HeaderButtonTab } from '#app/util/enums/index';
import { headerHost } from './header-host';
import { SectionNavigation } from './section-navigation';

/** One of the small lists, and what it hangs from. */
export interface OpenList {
  of: 'races' | 'tips' | 'orders' | 'pages';
  beside: Element;
}

/** The small lists that open from the header. */
@Injectable()
export class HeaderPopovers {
  private readonly host = headerHost();
  private readonly sections = inject(SectionNavigation);

  list?: OpenList;
  readonly close = (): void => (this.list = undefined);

  get isRaceTabsPopUpShown(): boolean {
    return this.list?.of === 'races';
  }

  /** The page has the analysis and opens it. */
  showAnalysisPopover(beside: Element, raceNum: number): void {
    this.close();
    this.host.showAnalysisPopoverEvent.emit({ beside, raceNum });
  }

  showRaceDropdown(event: Event): void {
    this.open('races', event);
  }

  /** On the tipsters' page its lists to choose from; elsewhere the way there. */
  async showTipsPopover(event: Event): Promise<void> {
    if (this.host.activeName !== 'horse-article') return this.sections.setActiveBtn(HeaderButtonTab.Tipster);
    this.open('tips', event);
  }

  /** On the horse's page the order of the runners; elsewhere the way there. */
  async showSortPopOver(event: Event): Promise<void> {
    if (!this.host.activeName.includes('in-race-horse-details'))
      return this.sections.setActiveBtn(HeaderButtonTab.HorseDetails);
    this.open('orders', event);
  }

  openDropdown(event: Event): void {
    this.open('pages', event);
  }

  private open(of: OpenList['of'], { currentTarget }: Event): void {
    this.list = { of, beside: currentTarget as Element };
  }
}
