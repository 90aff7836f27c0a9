/*
 * Offers the films that the player can play as a row of buttons, with the film of the given race
 * in front. The list is worked out on each change of the inputs, and a tap hands the film's
 * address and a title to the player.
 */
import { Component, inject, Input, type OnChanges } from '@angular/core';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { type TipsterFilm } from '#app/providers/data/racing-data/queries/tipster-profile';
import { FilmsProvider } from '#app/providers/media/films/films';
import { Util } from '#app/util/util';

/** A tipster's films of the day. A title put inside shows along with them. */
@Component({
  selector: 'tipster-films',
  imports: [TranslatePipe],
  template: `
    @if (offered.length) {
      <ng-content />
      <div role="group" data-fits-row [attr.aria-label]="'tipsterFilms' | translate">
        @for (film of offered; track film.RaceID) {
          <button type="button" class="ui-chip" data-fits="always" (click)="play(film)">
            <img src="assets/imgs/ico-profile-blue-play-btn.svg" alt="" />
            {{ 'raceNum' | translate: { raceNum: film.RaceNum } }}
            <small>{{ film.length }}</small>
          </button>
        }
      </div>
    }
  `,
  styles: `
    div {
      display: flex;
      flex-wrap: wrap;
      gap: var(--space-3) var(--space-2);
    }

    img {
      width: 20px;
    }

    small {
      color: var(--ink-faint);
    }
  `,
})
export class TipsterFilmsComponent implements OnChanges {
  @Input({ required: true }) films: readonly TipsterFilm[] = [];
  @Input({ required: true }) tipsterName = '';
  /** The film of this race comes first. */
  @Input() raceId = -1;

  private readonly player = inject(FilmsProvider);
  private readonly translate = inject(TranslateService);
  /**
   * While this is empty the template draws nothing, not even the title put inside.
   */
  protected offered: (TipsterFilm & { length: string })[] = [];

  ngOnChanges(): void {
    // Gives 1 for the race's film and 0 for others, so the difference puts it first. Sorting is
    // stable: for race 5, films of races 3, 5 and 7 become 5, 3, 7. The default of -1 is meant to
    // match none.
    const isOfRace = ({ RaceID }: TipsterFilm) => Number(RaceID === this.raceId);
    // Filtering comes before sorting also because it makes a new array; sorting works in place and
    // would reorder the host's own list.
    this.offered = this.films
      .filter(({ VideoUrl }) => this.player.canPlay(VideoUrl))
      .sort((a, b) => isOfRace(b) - isOfRace(a))
      .map((film) => ({ ...film, length: Util.getFilmLength(film.VideoLength) }));
  }

  protected play({ RaceNum, VideoUrl }: TipsterFilm): void {
    const race = this.translate.instant('raceNum', { raceNum: RaceNum });
    void this.player.play(VideoUrl, `${this.tipsterName} · ${race}`);
  }
}
