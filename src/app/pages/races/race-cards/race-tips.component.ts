import { Component, inject, Input, type OnChanges, type SimpleChanges } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { FoldHeadComponent } from '#app/components/controls/fold-head/fold-head.component';
import { NotReadComponent } from '#app/components/controls/not-read/not-read.component';
import { type OverseasIcons, overseasIcons } from '#app/components/odds/odds-list/overseas-icons';
import { RaceCardHorseArticleComponent } from '#app/components/tips/tips-on-race/tips-on-race.component';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { whileShown } from '#app/providers/navigation/while-shown/while-shown';
import { TipsPageOpener } from '#app/providers/tips/tips-page-opener/tips-page-opener';
import { Constants } from '#app/util/constants';
import { TIPSTER_FAV_TYPE } from '#app/util/enums/tips';
import { missingTips } from '#app/util/helpers/missing-tips';
import { type LoadedCard } from './runners-and-reserves';
import { TipsLoader } from './tips-loader';

/** Whom the tipsters pick in the race on screen, behind their fold. Folded, they are not read either. */
@Component({
  selector: 'race-tips',
  imports: [FoldHeadComponent, NotReadComponent, RaceCardHorseArticleComponent, TranslatePipe],
  providers: [TipsLoader],
  templateUrl: './race-tips.component.html',
  styleUrl: './race-tips.component.scss',
})
export class RaceTipsComponent implements OnChanges {
  protected readonly articles = inject(TipsPageOpener);
  protected readonly loader = inject(TipsLoader);
  private readonly storage = inject(CustomStorageProvider);
  private readonly iconsOf = overseasIcons({ showsNeutral: true });

  @Input({ required: true }) card!: LoadedCard;
  /** Some want to see the replay first: no medals for them. */
  @Input({ required: true }) isResultShown = false;

  protected icons: OverseasIcons = new Map();
  protected tipsterSectionShown =
    this.storage.get<boolean>(Constants.STORAGE_KEY_RACE_CARD_SHOW_HIDE_TIPS) ?? true;

  constructor() {
    const shown = whileShown();
    shown.on('dataChanged:tipster', () => this.load());
    shown.on('oddsChange:overseasOdds', () => this.readIcons());
  }

  /** The page hands over another card when the race changes, and whenever its rows were read anew. */
  ngOnChanges({ card }: SimpleChanges): void {
    if (!card) return;
    this.readIcons();
    this.load();
  }

  toggleTipsterSection(): void {
    this.tipsterSectionShown = !this.tipsterSectionShown;
    this.storage.set(Constants.STORAGE_KEY_RACE_CARD_SHOW_HIDE_TIPS, this.tipsterSectionShown);
    this.load();
  }

  protected load(): void {
    if (this.tipsterSectionShown) void this.loader.load(this.card);
    else this.loader.report();
  }

  /** What stands in place of the picks when there are none to show. */
  protected get emptyText(): string {
    const { tips } = this.loader;
    if (!tips?.length) return missingTips(this.card.race.RaceDate);
    return tips.every(({ favType }) => favType === TIPSTER_FAV_TYPE.HIDE) ? 'allTipstersHidden' : '';
  }

  private readIcons(): void {
    this.icons = this.iconsOf(this.card.race.RaceID);
  }
}
