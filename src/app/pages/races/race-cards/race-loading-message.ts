import { inject, Injectable, type OnDestroy } from '@angular/core';
import { CUSTOM_LOADING_ID } from '#app/providers/base/loading-overlay/loading-queue';
import { LoadingCtrlProvider } from '#app/providers/base/loading-overlay/loading-overlay';
import { RaceCardManagerProvider } from '#app/providers/races/race-card-manager/race-card-manager';
import { Constants } from '#app/util/constants';
import { sectionsOf, ToLoadSections } from './sections-to-load';

const { RACE_CARD_LOADING_PROGRESS } = CUSTOM_LOADING_ID;
/** Most races are there before anyone could read a line about them. */
const PATIENCE = 400;
/** The overlay covers the whole app: runners that never come must not keep it up. */
const LIMIT = 10_000;

/**
 * Follows the sections of the race that is being loaded. The overlay waits for the runners alone: tips and statistics
 * come in below them.
 */
@Injectable()
export class RaceLoadingMessage implements OnDestroy {
  private readonly state = inject(RaceCardManagerProvider);
  private readonly loadingCtrl = inject(LoadingCtrlProvider);

  loadedArr: ToLoadSections[] = [];
  private patience?: ReturnType<typeof setTimeout>;
  private limit?: ReturnType<typeof setTimeout>;

  /** Another race begins to load. */
  start(text: string): void {
    this.end();
    this.loadedArr = [];
    this.state.isAllLoaded = false;
    this.state.isAllStatsLoaded = false;
    this.patience = setTimeout(() => this.updateLoadingStatus(text), PATIENCE);
  }

  sectionLoadingComplete(section: ToLoadSections): void {
    if (!this.loadedArr.includes(section)) this.loadedArr.push(section);
    this.state.isAllLoaded = this.isAllSectionLoaded();
    if (section === ToLoadSections.Main) this.end();
  }

  /** Once a race is there whole it stays so, whatever is loaded anew, until another race begins. */
  isAllSectionLoaded(): boolean {
    const isComplete = sectionsOf(this.state.viewMode).every((section) => this.loadedArr.includes(section));
    return isComplete || this.state.isAllLoaded;
  }

  updateLoadingStatus(text: string): void {
    if (this.loadedArr.includes(ToLoadSections.Main) || !Constants.IS_LOGGED_IN) return;
    this.loadingCtrl.showCustomLoading(RACE_CARD_LOADING_PROGRESS, text);
    this.limit ??= setTimeout(() => this.end(), LIMIT);
  }

  /** Also after a failure: what is wrong then stands on the page. */
  end(): void {
    clearTimeout(this.patience);
    clearTimeout(this.limit);
    this.limit = undefined;
    this.loadingCtrl.dismissCustomLoading(RACE_CARD_LOADING_PROGRESS);
  }

  ngOnDestroy(): void {
    this.end();
  }
}
