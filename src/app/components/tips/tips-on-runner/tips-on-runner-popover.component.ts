import { Component, EventEmitter, inject, Input, type OnChanges, Output } from '@angular/core';
import {
  JockeyTrainerPopoverComponent,
  type Runner,
} from '#app/components/runners/runner-popover/runner-popover.component';
import { IN_RACE_HORSE_MENU } from '#app/util/enums/index';
import { TipsOnRunnerComponent } from './tips-on-runner.component';
import { RaceTips } from './race-tips';

/** A runner that somebody picks: who it is, its odds and marks, and what all who pick it say. */
@Component({
  selector: 'horse-article-race-card-tips-popover',
  imports: [TipsOnRunnerComponent, JockeyTrainerPopoverComponent],
  providers: [RaceTips],
  template: `
    <jockey-trainer-popover
      [horse]="horse"
      [anchor]="anchor"
      [medal]="medal"
      [page]="page"
      (closePopup)="closePopup.emit()"
    >
      <tips-on-runner [horseId]="horse.HorseID" [tipsterId]="tipsterId" />
    </jockey-trainer-popover>
  `,
})
export class HorseArticleRaceCardTipsPopoverComponent implements OnChanges {
  @Input({ required: true }) horse!: Runner;
  /** Whose pick was tapped. */
  @Input({ required: true }) tipsterId!: number;
  /** What was tapped. */
  @Input({ required: true }) anchor!: Element;
  /** Picture of the place it came in at; none for those who watch the replay first. */
  @Input() medal?: string;
  @Output() readonly closePopup = new EventEmitter<void>();

  private readonly race = inject(RaceTips);
  protected readonly page = { selectedCategory: IN_RACE_HORSE_MENU.SUMMARY_N_PAST_RESULT };

  ngOnChanges(): void {
    this.race.open(this.horse.RaceID);
  }
}
