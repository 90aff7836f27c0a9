import { inject, Injectable } from '@angular/core';
import { type RaceCardHorse } from '#app/model/race-card-horse';
import { DbProvider } from '#app/providers/data/db';
import { OddsChangeProvider } from '#app/providers/odds/odds-engine/odds-engine';
import { HorseMarksProvider } from '#app/providers/runners/horse-marks/horse-marks';
import { LatestRequest } from '#app/util/latest-request';

/** The race that all tables are about: its runners, with their live odds and the user's marks. */
@Injectable()
export class RaceInView {
  private readonly db = inject(DbProvider);
  private readonly odds = inject(OddsChangeProvider);
  private readonly marks = inject(HorseMarksProvider);
  private readonly reading = new LatestRequest();

  raceId = -1;
  /** Metres; empty until it is known. */
  distance = '';
  horses: RaceCardHorse[] = [];
  /** The one runner that the tables are narrowed to. */
  selectedHorse: RaceCardHorse | null = null;

  /** Nothing of the former race may stay under the new one. */
  async open(raceId: number): Promise<void> {
    if (raceId !== this.raceId) {
      this.horses = [];
      this.distance = '';
      this.selectedHorse = null;
    }
    this.raceId = raceId;
    await this.reload();
  }

  /** What shows stays until the new rows are there. */
  async reload(): Promise<void> {
    const addLateMarks = this.marks.startReading();
    await this.reading.run(
      () => this.db.getRaceCard(this.raceId),
      (card) => {
        const horses = card?.HorseList ?? [];
        addLateMarks(horses);
        this.horses = horses;
        this.distance = card?.raceCourseDisplayed.raceDistanceDisplayedFull ?? '';
        this.followOdds();
        const chosen = this.selectedHorse?.HorseID;
        this.selectedHorse = horses.find(({ HorseID }) => HorseID === chosen) ?? null;
      },
    );
  }

  /** Onto the runners, where all tables read them. */
  followOdds(): void {
    for (const horse of this.horses) if (horse.HorseNum > 0) this.odds.renewHorseOdds(horse);
  }
}
