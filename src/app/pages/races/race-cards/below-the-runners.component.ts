import { Component, EventEmitter, inject, Input, Output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BonusComponent } from '#app/components/races/bonus/bonus.component';
import { JockeySuspensionComponent } from '#app/components/races/jockey-suspension/jockey-suspension.component';
import { RaceChangesComponent } from '#app/components/races/race-changes/race-changes.component';
import { RaceTabsSimpleComponent } from '#app/components/races/races-below-card/races-below-card.component';
import { DividendComponent } from '#app/components/results/dividend/dividend.component';
import { RunnerBoxesComponent } from '#app/components/runners/runner-boxes/runner-boxes.component';
import { RunnerListComponent } from '#app/components/runners/runner-list/runner-list.component';
import { ResultsOpener } from '#app/providers/results/results-opener/results-opener';
import { type EntryTab } from '#app/providers/data/racing-data/queries/races';
import { RaceCardManagerProvider } from '#app/providers/races/race-card-manager/race-card-manager';
import { HorseViewMode } from '#app/util/enums/index';
import { type LoadedCard } from './runners-and-reserves';
import { RaceStatisticsComponent } from './race-statistics.component';
import { RaceTipsComponent } from './race-tips.component';

/** All that stands below the runners, in the order in which a punter asks for it. Each section loads by itself. */
@Component({
  selector: 'below-the-runners',
  imports: [
    RunnerBoxesComponent,
    BonusComponent,
    DividendComponent,
    JockeySuspensionComponent,
    RaceChangesComponent,
    RaceStatisticsComponent,
    RaceTabsSimpleComponent,
    RaceTipsComponent,
    RunnerListComponent,
    TranslatePipe,
  ],
  templateUrl: './below-the-runners.component.html',
  styleUrl: './below-the-runners.component.scss',
})
export class BelowTheRunnersComponent {
  protected readonly state = inject(RaceCardManagerProvider);
  protected readonly results = inject(ResultsOpener);
  protected readonly HorseViewMode = HorseViewMode;

  @Input({ required: true }) card!: LoadedCard;
  @Input({ required: true }) isEnglish = false;
  /** How the runners stand above: other horses do the same. */
  @Input({ required: true }) view: HorseViewMode = HorseViewMode.RaceCardSimple;
  /** What the race paid tells who won it. */
  @Input({ required: true }) raceResultsShowHide = true;

  /** A race of the strip at the end. */
  @Output() readonly chosen = new EventEmitter<EntryTab>();
}
