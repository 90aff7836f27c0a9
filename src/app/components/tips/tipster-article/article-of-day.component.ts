/*
 * Reads one tipster's tips on all races of a date and keeps them as one flat list, with the key
 * races grouped besides. Another tipster or date empties the view before reading; database, horse
 * and language changes read again while the old picks stay. Each result passes through show(),
 * which sets both lists and hands the same tips to LivePicks, so that the three stay in step.
 */
import {
  Component,
  EventEmitter,
  inject,
  Input,
  type OnChanges,
  Output,
  type SimpleChanges,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { NotReadComponent } from '#app/components/controls/not-read/not-read.component';
import { TipsterPicksComponent } from '#app/components/tips/tipster-pick/tipster-picks.component';
import { type TipsterTip } from '#app/model/tipster-tips';
import { DbProvider } from '#app/providers/data/db';
import { whileShown } from '#app/providers/navigation/while-shown/while-shown';
import { ShownResults } from '#app/providers/races/shown-results/shown-results';
import { HorseMarksProvider } from '#app/providers/runners/horse-marks/horse-marks';
import { LatestRequest } from '#app/util/latest-request';
import { LivePicks } from './live-picks';

/** One tipster's picks race by race, the key races apart. It reads them by itself. */
@Component({
  selector: 'horse-article-tips-list',
  imports: [NotReadComponent, TipsterPicksComponent, TranslatePipe],
  templateUrl: './article-of-day.component.html',
  styleUrl: './article-of-day.component.scss',
})
export class HorseArticleTipsListComponent implements OnChanges {
  @Input({ required: true }) tipsterId!: number;
  /** "YYYY-MM-DD" */
  @Input({ required: true }) raceDate!: string;
  /** The race whose words are being read is marked. */
  @Input() raceId = -1;
  /** The id of the race that was tapped. */
  @Output() readonly raceChosen = new EventEmitter<number>();

  private readonly db = inject(DbProvider);
  private readonly results = inject(ShownResults);
  private readonly marks = inject(HorseMarksProvider);

  protected readonly live = new LivePicks();
  protected readonly reading = new LatestRequest();
  protected tips: readonly TipsterTip[] = [];
  /** Those that the tipster is sure of, and those they would still think about. */
  protected keyRaces: { isSure: boolean; tips: readonly TipsterTip[] }[] = [];

  constructor() {
    const shown = whileShown();
    for (const topic of ['db:updated', 'dataChanged:horse', 'userSettings:changeLanguage'] as const)
      shown.on(topic, () => this.read());
  }

  ngOnChanges({ tipsterId, raceDate }: SimpleChanges): void {
    // The raceId only marks a race in the list, so a change of it alone must not empty and read
    // everything again.
    if (!tipsterId && !raceDate) return;
    this.show([]);
    void this.read();
  }

  protected async read(): Promise<void> {
    const { tipsterId, raceDate } = this;
    // Begun before the database is asked; the function it returns is applied to the horses once
    // the tips are there.
    const putMarks = this.marks.startReading();
    await this.reading.run(
      async () => {
        const races = await this.db.getRaceNum(raceDate);
        const raceIds = races.map(({ RaceID }) => RaceID);
        const tips = await this.db.getHorseArticleTipsterTips(raceIds, tipsterId);
        // One entry per race becomes one list of tips, still in the order of the entries. A race
        // with an empty list adds nothing.
        return tips.flatMap((race) => race.tipsterTips);
      },
      (tips) => {
        putMarks(tips.flatMap(({ horses }) => horses));
        this.show(tips);
      },
    );
  }

  private show(tips: readonly TipsterTip[]): void {
    this.tips = tips;
    // Sure ones come first, and an empty group is left out. Tips with keyRace 1, 0, -1 and 1 give
    // a sure group of two and an unsure one of one; the tip with 0 stands in the full list alone.
    this.keyRaces = [1, -1]
      .map((keyRace) => ({ isSure: keyRace === 1, tips: tips.filter((tip) => tip.keyRace === keyRace) }))
      .filter((group) => group.tips.length);
    // Called with the empty list too, so that live hears when the former picks go.
    this.live.follow(tips);
  }

  protected get areResultsShown(): boolean {
    return this.results.areShown(this.raceDate);
  }
}
