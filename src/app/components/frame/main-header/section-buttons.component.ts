import { Component, inject, Input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { Constants } from '#app/util/constants';
import { HeaderButtonTab } from '#app/util/enums/index';
import { type HeaderSection, iconOf } from './header-sections';
import { type MainHeaderComponent } from './main-header.component';
import { ReloadButtonComponent } from './reload-button.component';

/** One button for each page that the header leads to. */
@Component({
  selector: 'header-section-buttons',
  imports: [ReloadButtonComponent, TranslatePipe],
  templateUrl: './section-buttons.component.html',
  styleUrl: './section-buttons.component.scss',
})
export class SectionButtonsComponent {
  @Input({ required: true }) header!: MainHeaderComponent;
  @Input() isNarrow = false;

  protected readonly HeaderButtonTab = HeaderButtonTab;
  private readonly storage = inject(CustomStorageProvider);

  /** In the wide header the names have room in Chinese only, on the race cards and on a horse's page. */
  get isShowIconOnly(): boolean {
    if (this.isNarrow) return false;
    const { activeName } = this.header;
    const hasRoom = ['race-cards', 'in-race-horse-details'].some((page) => activeName.includes(page));
    return Constants.isEnglish() || !hasRoom;
  }

  protected get sections(): readonly HeaderSection[] {
    const { all, narrow } = this.header.sections;
    return this.isNarrow ? narrow : all;
  }

  /** On these pages a tap on their own button lists something to choose from. */
  protected hasList(tab: HeaderButtonTab): boolean {
    const { HorseDetails, Tipster } = HeaderButtonTab;
    return (tab === HorseDetails || tab === Tipster) && this.header.sections.isActiveBtn(tab);
  }

  protected iconOf(section: HeaderSection): string {
    return iconOf(section, this.header, this.storage);
  }

  protected open(tab: HeaderButtonTab, event: Event): Promise<void> {
    const { sections, popovers } = this.header;
    if (tab === HeaderButtonTab.HorseDetails) return popovers.showSortPopOver(event);
    if (tab === HeaderButtonTab.Tipster) return popovers.showTipsPopover(event);
    if (tab === HeaderButtonTab.RaceCards && this.isNarrow) return sections.raceCardMenuAction();
    return sections.setActiveBtn(tab);
  }
}
