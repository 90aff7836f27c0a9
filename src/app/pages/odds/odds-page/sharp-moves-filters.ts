import { inject, Injectable } from '@angular/core';
import { ResponsiveProvider } from '#app/providers/base/responsive/responsive';
import { SessionProvider } from '#app/providers/base/session/session';
import { DbProvider } from '#app/providers/data/db';
import { Constants } from '#app/util/constants';

/** Win, place, quinella, quinella place. */
export type PoolFlags = readonly [boolean, boolean, boolean, boolean];

export const ALL_POOLS: PoolFlags = [true, true, true, true];
export const THRESHOLDS = [10, 15, 20, 25, 50, 100] as const;

const {
  SESSION_ODDS_HOT_TREND_FILTER_VIEW_TYPE: VIEW,
  SESSION_ODDS_HOT_TREND_FILTER_POOL_TYPE_MOBILE: POOL,
  SESSION_ODDS_HOT_TREND_FILTER_POOL_TYPE_NOT_MOBILE: POOLS,
  SESSION_ODDS_HOT_TREND_FILTER_ODDS_FALL: FALL,
  SESSION_ODDS_HOT_TREND_FILTER_ODDS_RISE: RISE,
  SESSION_ODDS_HOT_TREND_FILTER_HIDE_RISE_TOGGLE: HIDE_RISE,
} = Constants;

/**
 * Which sharp moves the user wants to see. The choice holds until the app closes and follows the user to other
 * devices; only the runner is that of one race.
 */
@Injectable()
export class SharpMovesFilters {
  private readonly db = inject(DbProvider);
  private readonly session = inject(SessionProvider);
  private readonly isMobile = inject(ResponsiveProvider).isMobile();

  /** 0 a list, 1 cards. */
  currentView = 0;
  currentCheckbox: PoolFlags = ALL_POOLS;
  /** Percent. */
  currentFallPercentage: number = THRESHOLDS[0];
  currentRisePercentage: number = THRESHOLDS[0];
  hideRise = false;
  /** A runner's number, or the empty text for all horses. */
  currentHorse: number | '' = '';
  /** Something was changed on this visit of the page. */
  hasUpdatedSharpConfig = false;

  get poolCount(): number {
    return this.currentCheckbox.filter(Boolean).length;
  }

  /** A phone offers one pool, or all of them: 0. -1 for others, which were chosen on a tablet. */
  get selectedPoolType(): number {
    const { currentCheckbox: flags, poolCount } = this;
    if (poolCount === 1) return flags.indexOf(true) + 1;
    return poolCount === flags.length ? 0 : -1;
  }

  /** What was chosen since the app started; else what another device, or an earlier day, has left. */
  async restore(): Promise<void> {
    const [view, pools, fall, rise, hideRise] = await Promise.all(
      [VIEW, POOL, FALL, RISE, HIDE_RISE].map((name) => this.db.getClientParam(name)),
    );
    // Changed meanwhile.
    if (this.hasUpdatedSharpConfig) return;
    this.currentView = this.session.get<number>(VIEW) ?? (view === '1' ? 1 : 0);
    this.currentFallPercentage = this.session.get<number>(FALL) ?? thresholdOf(fall);
    this.currentRisePercentage = this.session.get<number>(RISE) ?? thresholdOf(rise);
    this.hideRise = this.session.get<boolean>(HIDE_RISE) ?? hideRise === '1';
    this.currentCheckbox = this.poolsOfSession() ?? poolsOf(pools);
  }

  changeView(view: number): void {
    this.currentView = Number(view);
    this.session.put(VIEW, this.currentView);
    void this.store(VIEW, view, 'oddHotTrendChangeView');
  }

  onChangeFallPercentage(percent: number): void {
    this.currentFallPercentage = percent;
    this.session.put(FALL, percent);
    void this.store(FALL, percent, 'oddHotTrendonChangeFillPercentage');
  }

  onChangeRisePercentage(percent: number): void {
    this.currentRisePercentage = percent;
    this.session.put(RISE, percent);
    void this.store(RISE, percent, 'oddHotTrendonChangeRidePercentage');
  }

  onChangeHideRise(isHidden: boolean): void {
    this.hideRise = isHidden;
    this.session.put(HIDE_RISE, isHidden);
    void this.store(HIDE_RISE, isHidden ? 1 : 0, 'oddHotTrendonChangeHideRise');
  }

  /** On a tablet: one pool more or less. */
  changeCheckboxSelected(index: number): void {
    const flags = this.currentCheckbox.map((isOn, i) => (i === index ? !isOn : isOn));
    this.session.put(POOLS, flags);
    this.session.put(Constants.SESSION_ODDS_HOT_TREND_HIST_FILTER, flags);
    this.takePools(flags as unknown as PoolFlags);
  }

  /** On a phone: one pool, or 0 for all. */
  changePoolType(poolType: number): void {
    this.session.put(POOL, poolType);
    this.takePools(onlyPool(poolType));
  }

  /** Ends with the page. Whatever has not gone to the server yet goes now, in one upload. */
  async leave(): Promise<void> {
    if (!this.hasUpdatedSharpConfig) return;
    this.hasUpdatedSharpConfig = false;
    await this.storing;
    await this.db.updateClientDb2Server('oddsHotTrendionViewWillLeave', null, null, false);
  }

  private storing: Promise<unknown> = Promise.resolve();

  /** Several pools are tapped in a row: no upload for each. */
  private takePools(flags: PoolFlags): void {
    this.currentCheckbox = flags;
    void this.store(POOL, flags.join(','));
  }

  private async store(name: string, value: string | number, uploadTag?: string): Promise<void> {
    this.hasUpdatedSharpConfig = true;
    const stored = this.storing.then(() => this.db.updateClientParam(name, value));
    this.storing = stored;
    await stored;
    if (uploadTag) await this.db.updateClientDb2Server(uploadTag, null, null, false);
  }

  private poolsOfSession(): PoolFlags | null {
    if (!this.isMobile) return this.session.get<PoolFlags>(POOLS);
    const pool = this.session.get<number>(POOL);
    return pool === null ? null : onlyPool(pool);
  }
}

function onlyPool(poolType: number): PoolFlags {
  return poolType >= 1 && poolType <= 4
    ? (ALL_POOLS.map((_, i) => i === poolType - 1) as unknown as PoolFlags)
    : ALL_POOLS;
}

/** "true,false,true,true" */
function poolsOf(stored: string): PoolFlags {
  const flags = stored.split(',').map((flag) => flag === 'true');
  return flags.length === ALL_POOLS.length ? (flags as unknown as PoolFlags) : ALL_POOLS;
}

function thresholdOf(stored: string): number {
  return THRESHOLDS.find((percent) => percent === Number(stored)) ?? THRESHOLDS[0];
}
