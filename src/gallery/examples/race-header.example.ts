/*
 * Puts the parts around a race card on one page: headers, race tabs, the race menu, odds figures
 * and bonuses. Ten sample races are built once when the module loads and reach the parts either as
 * inputs or through a replaced DbProvider. The three responsive headers write the chosen order
 * back into orders, while the other header has fixed inputs.
 */
import { Component } from '@angular/core';
import { BonusComponent } from '#app/components/races/bonus/bonus.component';
import { CategoryTabsComponent } from '#app/components/races/race-card-header/header-of-boxes-and-comparison.component';
import { CategoryTabsResponsiveComponent } from '#app/components/races/race-card-header/header-of-rows.component';
import { OddsChangeComponent } from '#app/components/odds/odds-change/odds-change.component';
import { RaceCardFabComponent } from '#app/components/races/hide-results-button/hide-results-button.component';
import { RaceDropdownMenuComponent } from '#app/components/races/race-dropdown-menu/race-dropdown-menu.component';
import { RaceTabsComponent } from '#app/components/races/race-tabs/race-tabs.component';
import { RaceTabsSimpleComponent } from '#app/components/races/races-below-card/races-below-card.component';
import { WinPlaceComponent } from '#app/components/odds/win-place/win-place.component';
import { Odd } from '#app/model/odd';
import { type RaceCard } from '#app/providers/data/racing-data/queries/race-cards';
import { DbProvider } from '#app/providers/data/db';
import { type HorseViewMode, type OrderByType } from '#app/util/enums/index';
import { raceToday } from '#app/util/helpers/clock';
import { sampleRace } from '../races';

/**
 * Race numbers run from 1 to 10 while classes repeat every four races and tracks every three. Race
 * 5, for example, has i = 4: its class is entry 4 % 4 = 0 of the list, so 9, its track is 4 % 3 =
 * 1, and it is the only one with KeyRace 1.
 */
const races = Array.from({ length: 10 }, (_, i) =>
  sampleRace(i + 1, { Class: [9, 8, 10, 4][i % 4]!, KeyRace: i === 4 ? 1 : 0, RaceTrack: i % 3 }),
);

/**
 * The replaced DbProvider has getRaceNum and nothing else, so a part that calls another method of
 * it fails here. It returns the same ten races whatever it is asked for. The three odds-change
 * inputs cover a fall from 62 to 47, a rise from 98 to 121 and an unchanged 35.
 */
@Component({
  selector: 'app-race-header-example',
  imports: [
    BonusComponent,
    CategoryTabsComponent,
    CategoryTabsResponsiveComponent,
    OddsChangeComponent,
    RaceCardFabComponent,
    RaceDropdownMenuComponent,
    RaceTabsComponent,
    RaceTabsSimpleComponent,
    WinPlaceComponent,
  ],
  providers: [{ provide: DbProvider, useValue: { getRaceNum: async () => races } }],
  template: `
    @for (race of raceCards; track $index) {
      <category-tabs-responsive
        [raceCard]="race"
        [raceInfo]="races"
        [selectedRaceNum]="race.RaceNum"
        [selectedOrderBy]="orders[$index]!"
        [viewModes]="views"
        [showHorseViewCountMode]="true"
        (selectedOrder)="orders[$index] = $event"
      />
    }
    <category-tabs [raceCard]="raceCards[0]" [selectedOrderBy]="5" [viewModes]="views" [viewMode]="4" />
    <race-tabs raceDate="2026-01-08" [activeRaceNum]="5" />
    <race-tabs-simple [racesList]="races" [selectedRaceID]="5" />
    <div class="line">
      <race-dropdown-menu [selectedRaceId]="5" [racesInfo]="races" />
      <odds-change [prevOdd]="62" [currentOdd]="47" [color]="5" [showPercentage]="true" />
      <odds-change [prevOdd]="98" [currentOdd]="121" [color]="2" />
      <odds-change [prevOdd]="35" [currentOdd]="35" [color]="0" />
      <win-place [win]="win" [place]="place" [winExtra]="{ ColourCode: 1 }" [isShowGrayBottom]="true" />
      <race-card-fab [showFabButton]="true" />
    </div>
    <bonus [bonusList]="bonuses" />
  `,
  styles: `
    :host > * {
      margin-bottom: var(--space-3);
    }
    .line {
      position: relative;
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      gap: var(--space-3);
      min-height: 60px;
    }
    race-card-fab {
      bottom: 4px;
    }
  `,
})
export class RaceHeaderExample {
  protected readonly races = races;
  protected readonly views: HorseViewMode[] = [0, 1, 3, 4];
  /**
   * Runs parallel to raceCards: the header at index i reads and writes orders[i], so both lists
   * need the same length. readonly protects the array reference, not its elements.
   */
  protected readonly orders: OrderByType[] = [4, 2, 0];
  /**
   * The number is ten times the odds in the text: 47 for 4.7, and 18 for 1.8 below.
   */
  protected readonly win = new Odd(47, '4.7', 5);
  protected readonly place = new Odd(18, '1.8', 0);
  protected readonly bonuses = [
    { Bonus: 1_500_000, ImportType: 1, HorseNum: 3, HorseName: 'Galepin' },
    { Bonus: 500_000, ImportType: 2, HorseNum: 9, HorseName: 'Tile Roof' },
  ];
  /**
   * The short rows hold what differs: one race still to be run and two that have ended. race is
   * spread last so that its values win over both sampleRace and the common fields. sampleRace gets
   * only the number here, so the classes and tracks set for the ten races above do not carry over.
   * RaceDate is taken when the component is created.
   */
  protected readonly raceCards: RaceCard[] = [
    { IsRaceEnded: 0, KeyRace: 1, RaceNum: 5, TrackCondition: 2 },
    { IsRaceEnded: 1, KeyRace: 0, RaceNum: 1, TrackCondition: 10 },
    { IsRaceEnded: 1, KeyRace: 0, RaceNum: 2, TrackCondition: 15 },
  ].map((race) => ({
    ...sampleRace(race.RaceNum),
    RaceDate: raceToday(),
    RaceTime: '21:15',
    RaceTitle: 'Osmanthus Challenge Cup Handicap',
    RaceClass: 4,
    Track: 1,
    CleggHammerReading: null,
    CleggHammerReadingDisplayed: '--',
    PenetrometerReading: '2.74',
    PenetrometerReadingDisplayed: '2.74',
    Censored: 0,
    HasSpeedArticle: false,
    IsRaceEndedWithoutDevidend: 0,
    HorseList: [],
    ...race,
  }));
}
