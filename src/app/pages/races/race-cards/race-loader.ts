import { inject, Injectable } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { CustomNavParamService } from '#app/providers/navigation/page-stack/go-to-page';
import { type RaceTab } from '#app/providers/data/racing-data/queries/races';
import { RaceCardManagerProvider } from '#app/providers/races/race-card-manager/race-card-manager';
import { type Meeting, RaceReader, raceToBeginWith } from '#app/providers/races/race-reader/race-reader';
import { Constants } from '#app/util/constants';
import { HorseCountViewMode, HorseViewMode, StacksRoute } from '#app/util/enums/index';
import { LatestRequest } from '#app/util/latest-request';
import { RaceCardCache } from './race-card-cache';
import { type LoadedCard } from './runners-and-reserves';
import { RaceLoadingMessage } from './race-loading-message';
import { OddsInRows } from './odds-in-rows';
import { RunnerSorting } from './runner-sorting';
import { keepRows } from './new-data-in-rows';
import { VisibleRowsFirst } from './visible-rows-first';
import { ToLoadSections, VIEW_MODES } from './sections-to-load';

/**
 * Brings the meeting and the selected race into the race card state. Its loads are numbered: however fast the user
 * changes the race, only the last one is shown.
 */
@Injectable()
export class RaceLoader {
  private readonly reader = inject(RaceReader);
  private readonly state = inject(RaceCardManagerProvider);
  private readonly cache = inject(RaceCardCache);
  private readonly loadingMessage = inject(RaceLoadingMessage);
  private readonly odds = inject(OddsInRows);
  private readonly sorting = inject(RunnerSorting);
  private readonly rows = inject(VisibleRowsFirst);
  private readonly storage = inject(CustomStorageProvider);
  private readonly navParams = inject(CustomNavParamService);
  private readonly translate = inject(TranslateService);

  private readonly meeting = new LatestRequest();
  private readonly race = new LatestRequest();
  /** The race on screen. */
  card: LoadedCard | null = null;

  get isLoading(): boolean {
    return this.meeting.isLoading || this.race.isLoading;
  }

  get hasFailed(): boolean {
    return !this.isLoading && !!(this.meeting.error ?? this.race.error);
  }

  /**
   * Reads everything anew. The race on screen stays if the meeting has it; else the next one to run shows. False
   * when there is no race to show, or when a later load took over.
   */
  async reload(): Promise<boolean> {
    const hasRead = await this.meeting.run(
      () => this.reader.meeting(),
      (meeting) => this.takeMeeting(meeting),
    );
    const race = this.selectedRace() ?? raceToBeginWith(this.state);
    if (!hasRead || !race) return false;
    return this.reloadCard(race.RaceID);
  }

  /** Reads the rows anew, and those of the other races when they are wanted. */
  async reloadCard(raceId = this.state.selectedRaceId): Promise<boolean> {
    // Marks from another device may come right after a sign-in, before there is a race. Its first load brings them.
    if (!this.state.races.some(({ RaceID }) => RaceID === raceId)) return false;
    this.cache.expire();
    return this.open(raceId);
  }

  /** Resolves with true when the race is on screen, with false when another one was asked for meanwhile. */
  async open(raceId: number): Promise<boolean> {
    this.choose(raceId);
    if (this.cache.isCurrent(raceId)) {
      this.race.drop();
      return true;
    }
    const isShown = await this.race.run(
      () => this.cache.load(raceId),
      (card) => this.show(card),
    );
    if (this.race.error) this.loadingMessage.end();
    return isShown;
  }

  /** Shows what is known of the race already: the next `reload` reads it. */
  choose(raceId: number): void {
    const isOther = this.card?.race.RaceID !== raceId;
    if (isOther) this.clear();
    this.state.selectedRaceId = raceId;
    this.state.selectedRaceNum = this.selectedRace()?.RaceNum ?? 1;
    const known = this.cache.find(raceId);
    if (known && isOther) this.show(known);
  }

  /** Texts are read in the language of the app: what was read before it changed is of no use. */
  forgetTexts(): void {
    this.cache.clear();
  }

  /** The other races, once the one on screen has all that it needs. The next is the likeliest. */
  readAhead(): void {
    const races = this.state.races.map((race) => race.RaceID);
    const place = races.indexOf(this.state.selectedRaceId);
    void this.cache.readAhead([...races.slice(place), ...races.slice(0, place)]);
  }

  private takeMeeting(meeting: Meeting): void {
    if (this.state.raceDate !== meeting.raceDate) {
      this.cache.clear();
      this.state.clearRaceCardCacheData();
      this.sorting.forget();
      // They would lead back to races of the former meeting.
      this.navParams.forgetSteps(StacksRoute.RaceCards);
    }
    Object.assign(this.state, meeting, { raceCardRaces: meeting.races });
    this.state.viewMode ??= this.storedViewMode();
    this.state.horsesViewCount ??=
      this.storage.get<number>(Constants.STORAGE_KEY_RACE_CARD_HORSES_EXPANDED) ??
      HorseCountViewMode.AllHorses;
  }

  /** The user's own. */
  storedViewMode(): HorseViewMode {
    const stored = this.storage.get<HorseViewMode>(Constants.STORAGE_KEY_RACE_CARD_VIEW_MODE);
    return VIEW_MODES.find((mode) => mode === stored) ?? HorseViewMode.RaceCardSimple;
  }

  private selectedRace(): RaceTab | undefined {
    return this.state.races.find((race) => race.RaceID === this.state.selectedRaceId);
  }

  /** Nothing of the former race may stay under the new one. */
  private clear(): void {
    this.race.drop();
    this.card = null;
    this.state.clearRace();
    this.loadingMessage.start(this.translate.instant('loading'));
  }

  private show(card: LoadedCard): void {
    if (!this.card) void this.rows.begin();
    else if (this.card !== card) keepRows(card, this.card);
    const areInPlace = this.sorting.areInPlace(card.runners);
    this.odds.bind(card.runners);
    this.card = card;
    this.state.raceCard = card.race;
    this.state.statisticsHorses = card.runners;
    if (!areInPlace) this.sorting.arrange();
    this.loadingMessage.sectionLoadingComplete(ToLoadSections.Main);
  }
}
