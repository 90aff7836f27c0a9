/*
 * Shows the table of a horse's relatives and lets the user switch the generation tab and the kind
 * of track. The page holds little itself: the parameters of the navigation are handed to
 * Relatives, which keeps the tab, track and race that the page reads back. Each choice is awaited
 * there before a view is counted, because the count is taken from the tab then current. The page
 * also reloads on updated data or another language.
 */
import { Component, inject, type OnInit } from '@angular/core';
import { IonContent, IonHeader, IonTitle, IonToolbar } from '#app/platform/kit';
import { TranslatePipe } from '@ngx-translate/core';
import { NotReadComponent } from '#app/components/controls/not-read/not-read.component';
import { BasePage } from '#app/baseClasses/base.page';
import { ArrowsComponent } from '#app/components/controls/floating-arrows/floating-arrows.component';
import { TabChoiceComponent } from '#app/components/controls/tab-choice/tab-choice.component';
import { BackButtonComponent } from '#app/components/controls/back-button/back-button.component';
import { type HorsePedigreeParams } from '#app/components/horses/pedigree/comparison';
import { IconComponent } from '#app/components/controls/icon/icon.component';
import { AnalyticsProvider } from '#app/providers/navigation/analytics/analytics';
import { TOP } from '#app/providers/data/racing-data/queries/pedigree-table';
import { HorseOpener } from '#app/providers/horses/horse-opener/horse-opener';
import { OpenModal } from '#app/providers/navigation/nav-modal/open-modal';
import { Constants } from '#app/util/constants';
import {
  AnalyticsHorseDetails,
  ArrowKeys,
  HorsePedigreeTab,
  RaceTrackType,
  TrackConditionWithoutTrack,
} from '#app/util/enums/index';
import { HorsePedigreeTableComponent } from './relatives-table.component';
import { Relatives } from './relatives';

/**
 * The order here is the order in which the arrows step through the tracks.
 */
const TRACKS = [
  RaceTrackType.ShaTinTurfTrack,
  RaceTrackType.HappyValleyTurfTrack,
  RaceTrackType.AllWeatherTrack,
];

/** A horse among the other offspring of its ancestors. A relative opens on top, and Back finds all as it was. */
@Component({
  selector: 'page-horse-pedigree-popover',
  imports: [
    ArrowsComponent,
    NotReadComponent,
    BackButtonComponent,
    HorsePedigreeTableComponent,
    IconComponent,
    IonContent,
    IonHeader,
    IonTitle,
    IonToolbar,
    TabChoiceComponent,
    TranslatePipe,
  ],
  providers: [Relatives],
  templateUrl: './relatives.page.html',
  styleUrl: './relatives.page.scss',
})
export class HorsePedigreePopoverPage extends BasePage implements OnInit {
  /**
   * Provided by this component, so each open page has its own: a relative opened on top cannot
   * change the tab or track of the page beneath.
   */
  protected readonly relatives = inject(Relatives);
  protected readonly opener = inject(HorseOpener);
  private readonly analytics = inject(AnalyticsProvider);
  private readonly dialog = inject(OpenModal, { optional: true });

  protected readonly TOP = TOP;
  protected readonly TRACKS = TRACKS.map((type) => RaceTrackType[type]!);
  protected readonly GENERATIONS = ['pedigreeParents', 'pedigreeGrandparents', 'pedigreeGreatGrandparents'];

  constructor() {
    super();
    // Either event makes what has been read out of date; a reload is not counted as another view.
    for (const topic of ['db:updated', 'userSettings:changeLanguage'] as const)
      this.shown.on(topic, () => this.relatives.reload());
  }

  async ngOnInit(): Promise<void> {
    const params = this.navParams.get<HorsePedigreeParams>('horsePedigreeParams');
    if (!params) return;
    // Inside a dialog the screen itself is not counted, only the tab shown in it.
    if (!this.dialog) this.analytics.screenView(AnalyticsHorseDetails.pedigreeTree.value);
    await this.relatives.open(params);
    this.countView();
  }

  /** Key of its name; entries have none yet. */
  protected get going(): string | undefined {
    return TrackConditionWithoutTrack[this.relatives.race?.TrackCondition ?? -1];
  }

  protected get isEnglish(): boolean {
    return Constants.isEnglish();
  }

  protected async onChangeHorsePedigreeTab(tab: HorsePedigreeTab): Promise<void> {
    await this.relatives.choose({ tab });
    this.countView();
  }

  protected async onChangeRaceTrackType(trackType: RaceTrackType): Promise<void> {
    await this.relatives.choose({ trackType });
    this.countView();
  }

  /** To the next kind of track, or the one before; the last is followed by the first. */
  protected async arrowHandler(key: ArrowKeys): Promise<void> {
    // Left from the first track gives 0 - 1 = -1, which the remainder leaves at -1 and at() reads
    // as the last track; right from the last gives 3 % 3 = 0, the first. Plain indexing would find
    // nothing at -1.
    const step = key === ArrowKeys.Left ? -1 : 1;
    await this.onChangeRaceTrackType(
      TRACKS.at((TRACKS.indexOf(this.relatives.trackType) + step) % TRACKS.length)!,
    );
  }

  /**
   * Must run after the choice has been made, since it looks up the name by the current tab; a
   * change of track counts the same tab again.
   */
  private countView(): void {
    this.analytics.screenView(AnalyticsHorseDetails.pedigreeTree.popupTabs[this.relatives.tab]!);
  }
}
