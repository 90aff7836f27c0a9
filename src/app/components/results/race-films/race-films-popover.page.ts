/*
 * Lists the films of one past race and plays the one that is tapped. On init, the result or the
 * record is brought to one shape, from which come both the list of films and the `race` that
 * play() hands on with the chosen film. The inputs are read only then, so another race needs a new
 * menu.
 */
import { Component, EventEmitter, inject, Input, type OnInit, Output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent, type IconName } from '#app/components/controls/icon/icon.component';
import { type HorseFormRecord } from '#app/model/horse-form-record';
import { type RaceHistoryInfo } from '#app/providers/data/racing-data/queries/race-history';
import { filmsOf, type RaceFilm } from '#app/providers/records/record-actions/race-films';
import { RecordActions, type RaceToWatch } from '#app/providers/records/record-actions/record-actions';
import { raceNow } from '#app/util/helpers/clock';

/** What the menu must know of a race that it has the result of. */
export type RaceWithResult = Pick<RaceHistoryInfo, 'RaceDate' | 'RaceNum' | 'RaceCourse'>;
export type RecordWithFilms = Pick<HorseFormRecord, 'RaceDateTime' | 'RaceNum' | 'RaceCourse'>;

/**
 * Keyed by the categories of RaceFilm: a category without an icon here does not compile.
 */
const ICONS: Readonly<Record<RaceFilm['category'], IconName>> = {
  'replay-full': 'play',
  patrol: 'camera',
  leading: 'ahead',
  drone: 'drone',
  'pass-through': 'post',
};

/** The films of one past race. Where both are given, the result says which race it is. */
@Component({
  selector: 'page-horse-records-popover',
  imports: [IconComponent, TranslatePipe],
  template: `
    @for (film of films; track film.category) {
      <button type="button" role="menuitem" (click)="play(film)">
        <app-icon [name]="ICONS[film.category]" /><span>{{ film.label | translate }}</span>
      </button>
    }
  `,
  styleUrl: '../race-finish-photo-popover/race-finish-photo-popover.page.scss',
  host: { role: 'menu' },
})
export class HorseRecordsPopoverPage implements OnInit {
  private readonly actions = inject(RecordActions);

  @Input() raceHistoryInfo?: RaceWithResult | null;
  @Input() horseFormRecord?: RecordWithFilms | null;
  /** The menu is done with. */
  @Output() readonly chosen = new EventEmitter<void>();

  protected readonly ICONS = ICONS;
  protected films: RaceFilm[] = [];
  private race?: RaceToWatch;

  ngOnInit(): void {
    const { raceHistoryInfo: result, horseFormRecord: record } = this;
    // RaceDate also takes the name RaceDateTime, so that result and record can be read alike
    // below.
    const found = result ? { ...result, RaceDateTime: result.RaceDate } : record;
    // With neither, the list stays empty and offers nothing to tap, so play() is not reached
    // without a race.
    if (!found) return;
    const { RaceDateTime, RaceNum, RaceCourse } = found;
    this.race = { RaceDateTime, RaceNum };
    this.films = filmsOf(RaceDateTime, RaceCourse, raceNow(), !!result);
  }

  protected play(film: RaceFilm): void {
    // Emitted first, so that the menu can close without waiting for the film.
    this.chosen.emit();
    void this.actions.playFilm(this.race!, film);
  }
}
