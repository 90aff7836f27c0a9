import { inject, Injectable } from '@angular/core';
import { DbProvider } from '#app/providers/data/db';
import { type RaceInfo } from '#app/providers/data/racing-data/queries/races';
import { RaceCardManagerProvider } from '#app/providers/races/race-card-manager/race-card-manager';
import { ResponsiveProvider } from '#app/providers/base/responsive/responsive';
import { Constants } from '#app/util/constants';
import { RaceCourse, RaceCourseShort, ScreenBreakpoint } from '#app/util/enums/index';
import { raceToday } from '#app/util/helpers/clock';
import { LatestRequest } from '#app/util/latest-request';
import { Util } from '#app/util/util';
import { minutesToGo } from '#app/components/races/timer/minutes-to-go';
import { type RacePhase, racePhases } from '#app/components/races/timer/running-or-over';
import { headerHost } from './header-host';

/** The meeting that the header shows, and the race of it that is on screen. */
@Injectable()
export class ShownMeeting {
  private readonly host = headerHost();
  private readonly db = inject(DbProvider);
  private readonly state = inject(RaceCardManagerProvider);
  private readonly responsive = inject(ResponsiveProvider);
  private readonly reading = new LatestRequest();

  /** The races, or the entries, in order. */
  racesInfo: RaceInfo[] = [];
  /** Of the first race: that is the meeting's. */
  raceDate = '';
  formattedRaceDate = '';
  raceCourse = '';
  raceCourseID?: number;

  /** How far each race is. */
  phases = new Map<number, RacePhase>();
  /** Until the next race starts. */
  minutesToNext = Infinity;

  get selectedRace(): RaceInfo | undefined {
    return this.racesInfo.find(({ RaceID }) => RaceID === this.host.selectedRaceId);
  }

  get nextRace(): RaceInfo | undefined {
    return this.racesInfo.find(({ RaceID }) => this.phases.get(RaceID) === 'next');
  }

  /** The day alone, as the pages take it. */
  get day(): string {
    return (this.host.raceDate || this.raceDate).slice(0, 10);
  }

  /** Neither today's nor unknown: each page must say so, or its times would be taken for today's. */
  get isOnOtherDay(): boolean {
    return !!this.raceDate && this.raceDate.slice(0, 10) !== raceToday();
  }

  get isOver(): boolean {
    return this.isOnOtherDay && this.raceDate < raceToday();
  }

  /** Shows the meeting that the page names. The one of the race cards is at hand. */
  async open(): Promise<void> {
    const { state, host, day } = this;
    if (!day) return;
    if (this.raceDate.slice(0, 10) !== day) this.racesInfo = [];
    if (host.isEntryCard || state.raceDate !== day || !state.racesInfo.length) return this.reload();
    this.reading.drop();
    this.take(state.racesInfo);
  }

  /** Reads the meeting anew. What is on screen stays until the answer is there. */
  async reload(): Promise<void> {
    const { db, day, state } = this;
    const { isEntryCard } = this.host;
    if (!day) return;
    await this.reading.run(
      () => (isEntryCard ? db.getEntriesInfo(day) : db.getRacesInfo(day)),
      (races) => {
        // The race cards read no news while they are covered, and the next page takes theirs.
        if (!isEntryCard && state.raceDate === day) state.racesInfo = races;
        this.take(races);
      },
    );
  }

  setRaceDateRaceCourse(): void {
    const first = this.racesInfo[0];
    if (!first) return;
    this.raceDate = first.RaceDate;
    this.formattedRaceDate = first.FormattedRaceDate;
    this.raceCourse = this.getRaceCourse(first.RaceCourse);
    this.raceCourseID = first.RaceCourse;
  }

  getRaceCourse(code: number): string {
    const isShort = Constants.isEnglish()
      ? this.responsive.isMobile() || this.host.activeName.includes('jockey-trainer')
      : this.responsive.currentScreenWidth.value < ScreenBreakpoint.Screen860;
    return (isShort ? RaceCourseShort : RaceCourse)[code] ?? '';
  }

  /** True when there is news since the last look. */
  lookAtClock(): boolean {
    const former = [...this.phases.values(), this.minutesToNext].join();
    this.phases = racePhases(this.racesInfo);
    const next = this.nextRace;
    this.minutesToNext = next ? minutesToGo(Util.createDateFromString(next.RaceDate)) : Infinity;
    return former !== [...this.phases.values(), this.minutesToNext].join();
  }

  private take(races: RaceInfo[]): void {
    this.racesInfo = races;
    this.lookAtClock();
    this.setRaceDateRaceCourse();
  }
}
