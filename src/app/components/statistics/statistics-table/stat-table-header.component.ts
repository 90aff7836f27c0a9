import { Component, EventEmitter, Input, Output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '#app/components/controls/icon/icon.component';
import { StatComponent } from '#app/util/enums/index';

/** A tick box of a table. The table decides whether a tap changes it. */
export interface StatFilter {
  name: string;
  /** Translation key. */
  label: string;
  checked: boolean;
}

/** Names a statistics table, says which races count, and lets the user pin or hide it. */
@Component({
  selector: 'stat-table-header',
  imports: [IconComponent, TranslatePipe],
  templateUrl: './stat-table-header.component.html',
  styleUrl: './stat-table-header.component.scss',
})
export class StatTableHeaderComponent {
  @Input({ required: true }) statComponent!: StatComponent;
  /** Metres, for a table about one distance. */
  @Input() raceDistance = '';
  @Input() visible = true;
  @Input() pinnedToTop = false;
  /** There are no others to pin it above, nor to hide it from. */
  @Input() isAlone = false;
  @Input() filters: readonly StatFilter[] = [];

  @Output() readonly pinToTop = new EventEmitter<void>();
  @Output() readonly toggleVisibility = new EventEmitter<void>();
  /** The name of a tapped box. */
  @Output() readonly check = new EventEmitter<string>();

  protected get title(): string {
    return TITLES[this.statComponent];
  }

  /** The races that count, where the user has no choice. */
  protected get period(): string {
    return PERIODS[this.statComponent] ?? '';
  }
}

const TITLES: Readonly<Record<StatComponent, string>> = {
  [StatComponent.SameDistSimple]: 'statSameDistanceResult',
  [StatComponent.DrawStat]: 'statDrawStatHeader',
  [StatComponent.JockeyDraw]: 'statJockeyDrawHeader',
  [StatComponent.JockeySimple]: 'statJockeyVSHorses',
  [StatComponent.QuinellaJockeyCombo]: 'statJockeyQuinellaTable',
  [StatComponent.QuinellaTrainerCombo]: 'statTrainerQuinellaTable',
  [StatComponent.QuinellaJockeyTrainerCombo]: 'statJTCombo',
  [StatComponent.SameDistFastestFinishTime]: 'statSameDistanceTotalTime',
  [StatComponent.SameDistFastestLastSection]: 'statSameDistanceLastSectionTime',
  [StatComponent.GoingFirm]: 'statGoodGoing',
  [StatComponent.GoingYielding]: 'statYieldingGoing',
  [StatComponent.HorseRating]: 'statRating',
};

const PERIODS: Readonly<Partial<Record<StatComponent, string>>> = {
  [StatComponent.DrawStat]: 'statLast3Seasons',
  [StatComponent.JockeyDraw]: 'statLast3Seasons',
  [StatComponent.JockeySimple]: 'statLast3Seasons',
  [StatComponent.SameDistFastestFinishTime]: 'statLast3Seasons',
  [StatComponent.SameDistFastestLastSection]: 'statLast3Seasons',
  [StatComponent.HorseRating]: 'statLast2Years',
};
