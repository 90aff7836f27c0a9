import { Component, inject, Input, type OnChanges } from '@angular/core';
import { type RaceCardHorse } from '#app/model/race-card-horse';
import { DbProvider } from '#app/providers/data/db';
import { type RunnerReaction } from '#app/providers/data/racing-data/queries/pros-and-cons';
import { type AlertGrades } from '#app/providers/data/racing-data/queries/pros-and-cons-scores';
import { type RaceCard } from '#app/providers/data/racing-data/queries/race-cards';
import { LatestRequest } from '#app/util/latest-request';
import { groupRows } from '#app/providers/data/connection/query';
import { RaceHorseAlertBoxComponent } from './runner-box.component';

const UNGRADED = {};

/** Horses as boxes, as many side by side as the screen has room for. */
@Component({
  selector: 'runner-boxes',
  imports: [RaceHorseAlertBoxComponent],
  template: `
    @for (horse of horses; track horse.HorseID) {
      @if ($index < limit) {
        <race-horse-alert-box
          [horse]="horse"
          [grades]="race ? gradesOf(horse) : null"
          [reactions]="reactions.get(horse.HorseID) ?? []"
          [raceResultsShowHide]="raceResultsShowHide"
        />
      }
    }
  `,
  styleUrl: './runner-boxes.component.scss',
})
export class RunnerBoxesComponent implements OnChanges {
  private readonly db = inject(DbProvider);

  @Input({ required: true }) horses: readonly RaceCardHorse[] = [];
  /** Whose alerts grade the horses; none for those that do not run. Read anew, it is another record. */
  @Input() race?: RaceCard;
  @Input() limit = Infinity;
  @Input() raceResultsShowHide?: boolean;

  private grades: ReadonlyMap<number, AlertGrades> = new Map();
  protected reactions: ReadonlyMap<number, RunnerReaction[]> = new Map();
  private readonly reading = new LatestRequest();
  private shown?: RaceCard;

  ngOnChanges(): void {
    const { race, shown } = this;
    if (race === shown) return;
    this.shown = race;
    if (race?.RaceID !== shown?.RaceID) this.grades = this.reactions = new Map();
    if (!race) return;
    void this.reading.run(
      () => Promise.all([this.db.getAlertGrade(race.RaceID), this.db.getFinesseReactions(race.RaceID)]),
      ([grades, reactions]) => {
        this.grades = new Map(grades.map((row) => [row.HorseID, row]));
        this.reactions = groupRows(reactions, 'HorseID');
      },
    );
  }

  /** A race that has been read lacks only the runners that no alert speaks for or against. */
  protected gradesOf({ HorseID }: RaceCardHorse): Partial<AlertGrades> | undefined {
    return this.grades.get(HorseID) ?? (this.grades.size ? UNGRADED : undefined);
  }
}
