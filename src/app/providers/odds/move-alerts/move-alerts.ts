import { inject, Injectable } from '@angular/core';
import { type LastOdds } from '#app/model/last-odds';
import { Vibration } from '#app/platform/device/vibration';
import { ShortSounds } from '#app/platform/media/short-sounds';
import { type OddSettings } from '#app/providers/data/user-data/queries/odds-settings';
import { whileShown } from '#app/providers/navigation/while-shown/while-shown';
import { AlertChoices } from '#app/providers/odds/alert-choices/alert-choices';
import { OddsChangeProvider } from '#app/providers/odds/odds-engine/odds-engine';
import { settingsFor } from '#app/providers/odds/odds-engine/sharp-moves';
import { PoolType } from '#app/util/enums/odds';

const SOUND = 'assets/audio/notification-up-ii.wav';
const SHAKES = [120, 80, 120];
/** Older moves are no news: they come by the dozen after a break of the link. */
const NEWS = 120_000;

const ALERTS = {
  [PoolType.Dividend_Win]: 'WinAlert',
  [PoolType.Dividend_Place]: 'PlaceAlert',
  [PoolType.Dividend_Quinella]: 'QuinellaAlert',
  [PoolType.Dividend_QuinellaPlace]: 'QuinellaPlaceAlert',
} as const;

/** For a page that shows a race, by its number in the odds engine: the device speaks up for it while it is on screen. */
export function announceMoves(raceNum: () => number): void {
  const alerts = inject(MoveAlerts);
  whileShown().live('oddsChange:keyRecords', () => alerts.look(raceNum()));
}

/** Has the device speak up when a sharp move comes in the race on screen, and knows which ones are new to the user. */
@Injectable({ providedIn: 'root' })
export class MoveAlerts {
  private readonly odds = inject(OddsChangeProvider);
  private readonly choices = inject(AlertChoices);
  private readonly sounds = inject(ShortSounds);
  private readonly vibration = inject(Vibration);
  /** By race id: each meeting has races of the same numbers. */
  private readonly latest = new Map<number, number>();
  private readonly unseen = new Map<number, LastOdds[]>();

  isNew(raceNum: number, move: LastOdds): boolean {
    return !!this.unseen.get(this.odds.getRaceIDFromNum(raceNum))?.includes(move);
  }

  hasNew(raceNum: number): boolean {
    const known = this.odds.racesOddsKeyRecords[raceNum - 1]?.odd;
    // Those of a horse that left the race are gone.
    return !!this.unseen.get(this.odds.getRaceIDFromNum(raceNum))?.some((move) => known?.includes(move));
  }

  /** Opens or closes the list of moves, on all pages at once. What was new in it has been seen when it closes. */
  toggleList(raceNum: number): void {
    if (this.odds.isOddsHistPopoverOn) this.unseen.delete(this.odds.getRaceIDFromNum(raceNum));
    this.odds.isOddsHistPopoverOn = !this.odds.isOddsHistPopoverOn;
  }

  /** Looks for moves that have come since the last look at this race. */
  async look(raceNum: number): Promise<void> {
    const raceId = this.odds.getRaceIDFromNum(raceNum);
    const known = this.odds.racesOddsKeyRecords[raceNum - 1]?.odd ?? [];
    const last = Math.max(this.latest.get(raceId) ?? 0, Date.now() - NEWS);
    const news = known.filter(({ time }) => time > last);
    if (!news.length) return;
    const newest = Math.max(...news.map(({ time }) => time));
    this.latest.set(raceId, newest);
    const set = await this.choices.getSet(settingsFor(this.odds, raceId, newest));
    const wanted = news.filter(({ poolType }) => set[ALERTS[poolType as keyof typeof ALERTS]]);
    if (!wanted.length) return;
    this.unseen.set(raceId, [...(this.unseen.get(raceId) ?? []), ...wanted]);
    await this.ring(set);
  }

  /** As the user wants it, and as far as the device can. */
  async ring({ Sound }: Pick<OddSettings, 'Sound'>): Promise<void> {
    if (Sound) void this.sounds.play(SOUND);
    if ((await this.choices.getSigns()).oddAlertVibration) this.vibration.vibrate(...SHAKES);
  }
}
