/*
 * Leads to a race's speed article, or shows the host's content where its own reading finds none.
 * An answer in hasArticle takes precedence; without one the database is asked after each change of
 * inputs and each update. Until that answer is in, nothing is drawn, so the content does not flash
 * up before a button.
 */
import { Component, inject, Input, type OnChanges } from '@angular/core';
import { DrawingDirective } from '#app/components/controls/drawing/drawing.directive';
import { TranslatePipe } from '@ngx-translate/core';
import { DbProvider } from '#app/providers/data/db';
import { whileShown } from '#app/providers/navigation/while-shown/while-shown';
import { LatestRequest } from '#app/util/latest-request';
import { SpeedMapOpener } from './speed-map-opener';

/** The way to a race's speed article. A race without one has no button, but what stands inside. */
@Component({
  selector: 'speed-map-button',
  imports: [DrawingDirective, TranslatePipe],
  template: `
    @if (hasArticle ?? isFound) {
      <button type="button" [attr.aria-label]="'speedArticle' | translate" (click)="opener.open(raceId)">
        <span class="icon" data-fits="always"
          ><img appDrawing="./assets/imgs/speed-article-icon.svg" alt=""
        /></span>
        <span class="word">{{ 'speedArticle' | translate }}</span>
      </button>
    } @else if (isFound === false) {
      <ng-content />
    }
  `,
  styleUrl: './speed-map-button.component.scss',
})
export class SpeedMapButtonComponent implements OnChanges {
  @Input({ required: true }) raceId = -1;
  /** Where the host does not know it, the button finds out. */
  @Input() hasArticle?: boolean;

  private readonly db = inject(DbProvider);
  protected readonly opener = inject(SpeedMapOpener);
  private readonly reading = new LatestRequest();
  /** Undefined until it is known. */
  protected isFound?: boolean;

  constructor() {
    whileShown().on('db:updated', () => this.read());
  }

  ngOnChanges(): void {
    // Cleared here and not in read(): after a database update the former answer stays drawn until
    // the new one replaces it.
    this.isFound = undefined;
    void this.read();
  }

  private async read(): Promise<void> {
    const { raceId } = this;
    // An id of 0 or less, such as the default -1, names no race, and a host that knows the answer
    // makes the lookup needless.
    if (raceId <= 0 || this.hasArticle !== undefined) return this.reading.drop();
    await this.reading.run(
      () => this.db.getSpeedArticle(raceId),
      ({ imgUrl }) => (this.isFound = imgUrl !== '-1'),
    );
  }
}
