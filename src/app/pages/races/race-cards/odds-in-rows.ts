import { inject, Injectable } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { type RaceCardHorse } from '#app/model/race-card-horse';
import { OddsChangeProvider } from '#app/providers/odds/odds-engine/odds-engine';
import { RaceCardManagerProvider } from '#app/providers/races/race-card-manager/race-card-manager';
import { OddsHotTrendTabs } from '#app/util/enums/index';
import { Util } from '#app/util/util';
import { OneAtATime } from '#app/util/one-at-a-time';
import { PassingWord } from '#app/util/passing-word';
import { RunnerSorting } from './runner-sorting';

/** Puts the live odds on the rows, in place, and tells how old they are. */
@Injectable()
export class OddsInRows {
  private readonly odds = inject(OddsChangeProvider);
  private readonly sorting = inject(RunnerSorting);
  private readonly state = inject(RaceCardManagerProvider);
  private readonly translate = inject(TranslateService);

  private shown?: { time: number; text: string };
  private said = { text: '', room: '' };
  private readonly opening = new OneAtATime(() => this.open());
  private isDbUpdated = false;
  private readonly failure = new PassingWord();

  /** The race on screen, as the odds engine numbers it: 0 while it holds another meeting. */
  get raceNum(): number {
    return this.odds.getRaceNumFromID(this.state.selectedRaceId);
  }

  /** Those of the race on screen may have moved since. */
  get areOld(): boolean {
    return !this.odds.areNewest && !this.areFinal;
  }

  private get areFinal(): boolean {
    return !!this.odds.racesFinalOddsTracker[this.raceNum - 1]?.IsFinalOdds;
  }

  /** How old they are, and a text as long as that which stays the same while the time goes on. */
  get updateTime(): { text: string; room: string } {
    const text = this.lastOddsUpdateTime;
    if (text !== this.said.text) this.said = { text, room: text.replace(/\d/g, '0') };
    return this.said;
  }

  /** Of the race on screen; empty while it has none. Newer ones that were asked for in vain have the word first. */
  private get lastOddsUpdateTime(): string {
    const { state, translate, failure } = this;
    if (failure.text) return translate.instant(failure.text);
    const time = this.odds.oddsTimes[this.raceNum - 1];
    if (!time || !state.raceCardList.some(({ Win }) => Win?.OddValue)) return '';
    if (this.areFinal) return translate.instant('finalOdds');
    if (this.shown?.time !== time)
      this.shown = { time, text: Util.getCurrentDateTimeFormat2(Util.toRaceDate(new Date(time))) };
    return `${translate.instant('oddsLastUpdateLabel')} ${Util.withoutToday(this.shown.text)}`;
  }

  /** The rows keep their places: a list that moves under the thumb sends the tap to another horse. */
  reloadOdds(): void {
    const { raceCardList: horses } = this.state;
    const hadOdds = horses.some(({ Win }) => Win);
    this.bind(horses);
    if (!hadOdds) this.sorting.takeFirstOdds();
  }

  bind(horses: readonly RaceCardHorse[]): void {
    for (const horse of horses) if (horse.HorseNum > 0) this.odds.mapHorseOdds(horse);
  }

  /**
   * Gets the engine ready for the meeting on screen, one call after the other; those that wait count as one. The odds
   * follow when the server sends them.
   */
  openMeeting(isDbUpdated: boolean): Promise<void> {
    this.isDbUpdated ||= isDbUpdated;
    return this.opening.run().catch((error) => console.error('[OddsInRows.openMeeting]', error));
  }

  private async open(): Promise<void> {
    const { isDbUpdated } = this;
    this.isDbUpdated = false;
    this.odds.setOddChangePage(OddsHotTrendTabs.raceCard, true, this.state.selectedRaceId);
    await this.odds.updateRaceDate(this.state.raceDate, isDbUpdated);
    this.reloadOdds();
    void this.loadOverseasOdds();
  }

  async loadOverseasOdds(): Promise<void> {
    await this.odds
      .setAllOverseasOdds()
      .catch((error) => console.error('[OddsInRows.loadOverseasOdds]', error));
  }

  async refresh(): Promise<void> {
    // They come by themselves with the connection: nobody waits for it with the list pulled down.
    if (!this.odds.isLive) return this.failure.say('noInternet1');
    const isReached = await this.odds
      .refreshOddsChange('RaceCardsDoRefresh', false, true, true, false)
      .catch((error) => console.warn('[OddsInRows.refresh]', error));
    if (!isReached) this.failure.say('noInternet1');
    this.reloadOdds();
  }
}
