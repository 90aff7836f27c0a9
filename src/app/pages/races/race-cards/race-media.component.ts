/*
 * Offers a button for each film or photo of a race and hands the chosen one to the media opener.
 * Setting the race starts a numbered request: `find` gathers the addresses from the database and
 * `show` puts them on screen. A running photo that the database does not confirm is shown only
 * after a check that it exists, and is added later to buttons that are there already.
 */
import { Component, inject, Input } from '@angular/core';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { COPYRIGHT_TYPE } from '#app/providers/media/copyright-manager/copyright-manager';
import { DbProvider } from '#app/providers/data/db';
import { type Race } from '#app/providers/data/racing-data/queries/races';
import { MediaOpenerProvider } from '#app/providers/media/media-opener/media-opener';
import { Constants } from '#app/util/constants';
import { LatestRequest } from '#app/util/latest-request';
import { Util } from '#app/util/util';

interface RaceMedium {
  type: COPYRIGHT_TYPE;
  /** Translation key. */
  label: string;
  /**
   * Also the identity of a medium: the template tracks its buttons by it, and `show` recognises a
   * photo already on screen by it.
   */
  address: string;
  place: string;
}

/**
 * The running photo is either among `media` or in `maybe`, not in both.
 */
interface Found {
  media: RaceMedium[];
  /** Lies at its usual address, or nowhere. */
  maybe?: RaceMedium;
}

/** The films and photos of a race that was run. */
@Component({
  selector: 'race-media',
  host: { class: 'ui-strip' },
  imports: [TranslatePipe],
  template: `
    @for (medium of media; track medium.address) {
      <button type="button" class="ui-chip" (click)="open(medium)">
        {{ medium.label | translate }} {{ medium.place }}
      </button>
    }
  `,
  styles: `
    :host {
      display: flex;
      gap: var(--space-2);
      /* from the start: buttons that come later must not push the runners down */
      min-height: 36px;
    }
  `,
})
export class RaceMediaComponent {
  private readonly db = inject(DbProvider);
  private readonly opener = inject(MediaOpenerProvider);
  private readonly translate = inject(TranslateService);
  private readonly request = new LatestRequest();
  /**
   * Set before its media are read. `open` takes the race number for the title from it, and `show`
   * notices by it that the race was replaced.
   */
  private shown?: Race;

  protected media: RaceMedium[] = [];

  @Input({ required: true })
  set race(race: Race) {
    // A new object for the same race keeps its buttons while they are read again; only another
    // race empties the strip at once.
    if (race.RaceID !== this.shown?.RaceID) this.media = [];
    this.shown = race;
    void this.request.run(
      () => this.find(race),
      (found) => this.show(found),
    );
  }

  protected open({ type, label, address }: RaceMedium): void {
    const race = this.translate.instant('raceNum', { raceNum: this.shown?.RaceNum });
    const title = `${race} ${this.translate.instant(label)}`;
    void this.opener.open({ type, address, title });
  }

  /** On a weak connection, what is there does not wait for the answer about what may be. */
  private async show({ media, maybe }: Found): Promise<void> {
    // Remembered across the check below, which may take long. Objects are compared, not ids: even
    // a fresh object of the same race voids the answer, as it starts a request of its own.
    const race = this.shown;
    // True when the same race is read again and its photo was found before. It then stays on
    // screen without a second check.
    const isKnown = this.media.some(({ address }) => address === maybe?.address);
    this.media = maybe && isKnown ? [...media, maybe] : media;
    if (!maybe || isKnown || !(await Util.checkRunningRosPhotoExists(maybe.address))) return;
    if (this.shown === race) this.media = [...media, maybe];
  }

  private async find(race: Race): Promise<Found> {
    const { RaceID, RaceDateTime, RaceNum } = race;
    // The three reads run side by side; if one fails, the whole search fails.
    const [hasReplay, finish, history] = await Promise.all([
      this.db.isRaceVideoAvailable(Util.raceNow(), RaceID),
      this.db.getRaceFinishPhoto(RaceID),
      this.db.getRaceHistoryInfo(RaceID),
    ]);
    // The history may be null, which spreads to nothing. The race's own time and number come last,
    // so they win over fields of the same name.
    const address = this.db.getImageUrl({ ...history, RaceDateTime, RaceNum });
    const running = { type: COPYRIGHT_TYPE.RACE_IMAGE, label: 'runningPhoto', address, place: '' };
    const replay = this.db.getVideoUrl({ RaceDateTime, RaceNum });
    const media = [
      ...(hasReplay
        ? [{ type: COPYRIGHT_TYPE.RACE_VIDEO, label: 'raceReplay', address: replay, place: '' }]
        : []),
      ...photosOf(finish),
    ];
    return history?.RunningPosPhoto ? { media: [...media, running] } : { media, maybe: running };
  }
}

/** "20261223-2-1.jpg,20261223-2-3.jpg" are the photos for first and for third place. */
function photosOf(names: string | null): RaceMedium[] {
  // Null and an empty text both give no photos, and a trailing comma adds none.
  const photos = names?.split(',').filter(Boolean) ?? [];
  // The place is the number between the last hyphen and the extension, so the two names above give
  // 1 and 3. A single photo gets no place, nor does a name without such an ending.
  return photos.map((name) => ({
    type: COPYRIGHT_TYPE.RACE_FINISH_PHOTO,
    label: 'finishPhoto',
    address: Constants.IMAGE_URL_DOMAIN_RACERESULT + encodeURIComponent(name.trim()),
    place: photos.length > 1 ? (/-(\d+)\.\w+$/.exec(name)?.[1] ?? '') : '',
  }));
}
