/*
 * Lists the announced changes of one race and keeps the list current. A new `raceId`, a database
 * update and a change of language all lead to the same `load`, whose answer replaces the list as a
 * whole.
 */
import { Component, inject, Input, type OnChanges } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { DbProvider } from '#app/providers/data/db';
import { whileShown } from '#app/providers/navigation/while-shown/while-shown';
import { LatestRequest } from '#app/util/latest-request';

/** What was announced about a race since its card came out. Without news it takes no room. */
@Component({
  selector: 'race-changes',
  imports: [TranslatePipe],
  template: `
    @if (raceChangesList.length) {
      <h2 class="ui-section-head">{{ 'raceChanges' | translate }}</h2>
      <ul>
        @for (change of raceChangesList; track $index) {
          <li>{{ change }}</li>
        }
      </ul>
    }
  `,
  styleUrl: './race-changes.component.scss',
})
export class RaceChangesComponent implements OnChanges {
  private readonly db = inject(DbProvider);
  private readonly request = new LatestRequest();

  @Input({ required: true }) raceId!: number;

  protected raceChangesList: readonly string[] = [];

  /**
   * Inputs are not set yet at this point, so only the handlers are registered. The first load
   * comes from `ngOnChanges`.
   */
  constructor() {
    const shown = whileShown();
    shown.on('db:updated', () => this.load());
    shown.on('userSettings:changeLanguage', () => this.load());
  }

  ngOnChanges(): void {
    // Emptied before loading, lest the former race's changes stand under the new one. Reloads on
    // events keep the old lines until the answer comes.
    this.raceChangesList = [];
    void this.load();
  }

  private async load(): Promise<void> {
    await this.request.run(
      () => this.db.getRaceChanges(this.raceId),
      (changes) => (this.raceChangesList = changes),
    );
  }
}
