import { Component, EventEmitter, inject, Input, Output, ViewChild } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { AnchoredOverlayComponent } from '#app/components/controls/anchored-overlay/anchored-overlay.component';
import { IconComponent } from '#app/components/controls/icon/icon.component';
import { type RaceChangeParam } from '#app/components/frame/main-header/header-host';
import { MainHeaderComponent } from '#app/components/frame/main-header/main-header.component';
import { TickedTabs } from '#app/providers/navigation/auto-navigation/ticked-tabs';
import { CustomNavParamService } from '#app/providers/navigation/page-stack/go-to-page';
import { OddsChangeProvider } from '#app/providers/odds/odds-engine/odds-engine';
import { AutomationSettingPages, OddsHotTrendTabs, StackChildrenType } from '#app/util/enums/index';
import { ODDS_TABS, ODDS_TABS_BY_NAME } from '../odds-tabs';
import { OddsSettingsPopoverComponent } from '../settings/odds-colours.component';
import { SharpMovesBarComponent } from './sharp-moves-bar.component';
import { OvernightBarComponent } from './overnight-bar.component';

/** Above the odds: the races, the views, and what the view on screen can be asked for. */
@Component({
  selector: 'odds-hot-trend-header',
  imports: [
    AnchoredOverlayComponent,
    IconComponent,
    OddsSettingsPopoverComponent,
    SharpMovesBarComponent,
    MainHeaderComponent,
    OvernightBarComponent,
    TranslatePipe,
  ],
  templateUrl: './odds-header.component.html',
  styleUrl: './odds-header.component.scss',
})
export class OddsHotTrendHeaderComponent {
  private readonly navParams = inject(CustomNavParamService);
  private readonly ticked = inject(TickedTabs);
  protected readonly odds = inject(OddsChangeProvider);

  @ViewChild(MainHeaderComponent, { static: true }) readonly mainHeader!: MainHeaderComponent;

  @Input({ required: true }) raceDate = '';
  @Input({ required: true }) selectedRaceId = -1;
  @Input({ required: true }) selectedTab: OddsHotTrendTabs = OddsHotTrendTabs.None;
  /** From 1; 0 for a race that the odds engine doesn't hold. */
  @Input({ required: true }) raceNum = 0;
  /** The night's odds: 0 win, 1 place, 2 quinella, 3 quinella place. */
  @Input({ required: true }) currentToggle = 0;
  @Input({ required: true }) listingType = 0;
  @Input() isChangingRace = false;

  @Output() readonly setIsChangingRace = new EventEmitter<boolean>();
  @Output() readonly raceChanged = new EventEmitter<RaceChangeParam>();
  @Output() readonly changeTabEvent = new EventEmitter<OddsHotTrendTabs>();

  @Output() readonly changeToggleEvent = new EventEmitter<number>();
  @Output() readonly listingTypeChange = new EventEmitter<number>();

  protected readonly ODDS_TABS = ODDS_TABS;
  /** The user has just found the hidden switch of the unattended run: its settings are here. */
  protected isSettingsOpen = !!this.navParams.get('showAutoNavigation');
  protected readonly OddsHotTrendTabs = OddsHotTrendTabs;

  /** The user's tap on a view. Back finds its way to the one before. */
  changeTab(tab: OddsHotTrendTabs): void {
    if (tab === this.selectedTab) return;
    const { Category } = StackChildrenType;
    const lastStep = this.navParams.currentStack()?.children.at(-1);
    if (lastStep?.type !== Category) this.addStep(this.selectedTab);
    this.selectedTab = tab;
    this.changeTabEvent.emit(tab);
    this.addStep(tab);
  }

  /** Whoever looks at the odds may be about to fill in a ticket. */
  protected showChances(): void {
    void this.navParams.navigate(['/guide-chance']);
  }

  /** In an unattended run, which leaves no steps for Back. */
  protected readonly showNextView = (): boolean =>
    this.ticked.showNext(
      AutomationSettingPages.Odds,
      ODDS_TABS_BY_NAME,
      (tab) => tab === this.selectedTab,
      (tab) => this.changeTabEvent.emit(tab),
    );

  private addStep(tab: OddsHotTrendTabs): void {
    const payload = { raceId: this.selectedRaceId, tab: Number(tab) };
    void this.navParams.setStackChildren(StackChildrenType.Category, { payload });
  }
}
