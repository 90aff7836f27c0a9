import { Component, inject, Input, type OnChanges } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { DbProvider } from '#app/providers/data/db';
import { type JockeySuspension } from '#app/providers/data/racing-data/queries/race-notices';
import { type Entry } from '#app/providers/data/racing-data/queries/races';
import { Constants } from '#app/util/constants';
import { LatestRequest } from '#app/util/latest-request';

/** What is known of each kind; of any other it only shows who they are. */
const KINDS: Readonly<Record<string, string>> = { A: 'suspendedToday', B: 'suspendedForLonger' };

interface SuspendedJockey {
  id: number;
  name: string;
  /** In Chinese, which of them stand for the name where space is short. */
  characters: { text: string; isAbbr: boolean }[];
}

/** The jockeys who may not ride on a race day, by kind of suspension. Without any it takes no room. */
@Component({
  selector: 'jockey-suspension',
  imports: [TranslatePipe],
  templateUrl: './jockey-suspension.component.html',
  styleUrl: './jockey-suspension.component.scss',
})
export class JockeySuspensionComponent implements OnChanges {
  private readonly db = inject(DbProvider);
  private readonly reading = new LatestRequest();

  /** Of the day on show. A new list is read anew. */
  @Input({ required: true }) races: readonly Pick<Entry, 'RaceID'>[] = [];

  jockeySuspensionTypes: { type: string; title?: string; jockeys: SuspendedJockey[] }[] = [];
  protected isEnglish = false;

  /** When they cannot be read, the former ones stay. */
  async ngOnChanges(): Promise<void> {
    // Suspensions of the day are published with its first race.
    const [first] = this.races;
    if (!first) return;
    await this.reading.run(
      () => this.db.getJockeySuspensions(first.RaceID),
      (types) => {
        this.isEnglish = Constants.isEnglish();
        this.jockeySuspensionTypes = [...types].map(([type, rows]) => ({
          type,
          title: KINDS[type],
          jockeys: rows.map(describe),
        }));
      },
    );
  }
}

function describe({ JockeyID, JockeyName, JockeyAbbrName }: JockeySuspension): SuspendedJockey {
  const characters = [...JockeyName].map((text) => ({ text, isAbbr: text === JockeyAbbrName }));
  return { id: JockeyID, name: JockeyName, characters };
}
