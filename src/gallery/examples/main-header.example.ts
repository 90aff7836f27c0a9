import { Component, inject, ViewChild } from '@angular/core';
import { HEADER_SECTIONS } from '#app/components/frame/main-header/header-sections';
import { MainHeaderComponent } from '#app/components/frame/main-header/main-header.component';
import { TimerComponent } from '#app/components/races/timer/timer.component';
import { CustomNavParamService } from '#app/providers/navigation/page-stack/go-to-page';
import { RaceCardManagerProvider } from '#app/providers/races/race-card-manager/race-card-manager';
import { raceToday } from '#app/util/helpers/clock';
import { Util } from '#app/util/util';
import { sampleRace } from '../races';

const asked = (name: string) => new URLSearchParams(location.search).get(name);

/** The pages that the header leads to are not in the gallery; here it shows as if they were. */
const everyPage = {
  get: () => null,
  isKnownPage: (page: string) => !asked('pages') || page === asked('pages'),
  navigateByUrl: async () => true,
  currentStack: () => undefined,
  setStackChildren: async () => undefined,
};

/**
 * A meeting that is half over: `?races=9` shows another number of races, `?race=6` another one of them, and
 * `?page=odds-hot-trend` the header as it stands there.
 */
@Component({
  selector: 'app-main-header-example',
  imports: [MainHeaderComponent, TimerComponent],
  providers: [{ provide: CustomNavParamService, useValue: everyPage }],
  template: `
    <main-header
      [activeName]="asked('page') ?? 'race-cards'"
      [activeBtn]="tab"
      [fromRaceCards]="!asked('page')"
      [raceDate]="state.raceDate"
      [selectedRaceId]="state.selectedRaceId"
      (raceChanged)="state.selectedRaceId = $event.raceId"
    />
    @if (!asked('page')) {
      <timer [endTime]="start" [raceTime]="start.slice(11, 16)" />
    }
  `,
})
export class MainHeaderExample {
  protected readonly asked = asked;
  protected readonly tab = HEADER_SECTIONS.find(({ route }) => route === asked('page'))?.tab ?? 0;
  protected readonly state = inject(RaceCardManagerProvider);
  @ViewChild(MainHeaderComponent) header!: MainHeaderComponent;

  /** Of the chosen race, which the race cards tell themselves. */
  protected get start(): string {
    const { racesInfo, selectedRaceId } = this.state;
    return racesInfo.find(({ RaceID }) => RaceID === selectedRaceId)?.RaceDate ?? '';
  }

  constructor() {
    const count = Number(asked('races') ?? 10);
    const now = Util.raceNowDate();
    this.state.racesInfo = Array.from({ length: count }, (_, i) => {
      const start = Util.addMinutes(now, (i - 5) * 30 + 28);
      const [RaceTrack, RaceDistance] = i % 4 === 2 ? [0, 14] : [3, 1 + (i % 4)];
      const TrackCondition = RaceTrack ? 1 : 10;
      const KeyRace = i === 7 ? 1 : 0;
      return sampleRace(i + 1, { RaceTrack, RaceDistance, TrackCondition, KeyRace }, start);
    });
    Object.assign(this.state, {
      raceDate: raceToday(),
      selectedRaceId: Number(asked('race') ?? 5),
      isAllLoaded: true,
    });
  }
}
