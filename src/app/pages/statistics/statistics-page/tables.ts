import { type Type } from '@angular/core';
import { StatJockeyDrawComponent } from '#app/components/statistics/jockey-tables/jockey-draw-table.component';
import { StatJockeySimpleComponent } from '#app/components/statistics/jockey-tables/jockey-horse-table.component';
import { StatQuinellaJockeyTrainerComboComponent } from '#app/components/statistics/jockey-tables/jockey-trainer-table.component';
import { StatSameDistSimpleComponent } from '#app/components/statistics/runner-tables/distance-table.component';
import { StatQuinellaJockeyComboComponent } from '#app/components/statistics/pairs/jockey-pairs.component';
import { StatQuinellaTrainerComboComponent } from '#app/components/statistics/pairs/trainer-pairs.component';
import { StatDrawStatComponent } from '#app/components/statistics/runner-tables/draw-table.component';
import {
  StatGoingFirmComponent,
  StatGoingYieldingComponent,
} from '#app/components/statistics/runner-tables/going-tables.component';
import { StatHorseRatingComponent } from '#app/components/statistics/runner-tables/rating-table.component';
import {
  StatSameDistFastestFinishTimeComponent,
  StatSameDistFastestLastSectionComponent,
} from '#app/components/statistics/runner-tables/fastest-tables.component';
import { type StatisticsTable } from '#app/components/statistics/statistics-table/statistics-table';
import { StatComponent } from '#app/util/enums/index';

/** What the page gives to each table and hears from it. */
export type AnyTable = Pick<
  StatisticsTable<never>,
  | 'raceId'
  | 'raceDistance'
  | 'horses'
  | 'selectedHorse'
  | 'visible'
  | 'pinnedToTop'
  | 'showFavPopover'
  | 'changeOrder'
  | 'toggle'
>;

/** Each table by its component: a line here brings it onto the page. A first visit shows them in this order. */
export const TABLES: Readonly<Partial<Record<StatComponent, Type<AnyTable>>>> = {
  [StatComponent.SameDistSimple]: StatSameDistSimpleComponent,
  [StatComponent.DrawStat]: StatDrawStatComponent,
  [StatComponent.JockeyDraw]: StatJockeyDrawComponent,
  [StatComponent.JockeySimple]: StatJockeySimpleComponent,
  [StatComponent.QuinellaJockeyCombo]: StatQuinellaJockeyComboComponent,
  [StatComponent.QuinellaTrainerCombo]: StatQuinellaTrainerComboComponent,
  [StatComponent.QuinellaJockeyTrainerCombo]: StatQuinellaJockeyTrainerComboComponent,
  [StatComponent.GoingFirm]: StatGoingFirmComponent,
  [StatComponent.GoingYielding]: StatGoingYieldingComponent,
  [StatComponent.HorseRating]: StatHorseRatingComponent,
  [StatComponent.SameDistFastestFinishTime]: StatSameDistFastestFinishTimeComponent,
  [StatComponent.SameDistFastestLastSection]: StatSameDistFastestLastSectionComponent,
};
