/*
 * Finds the replay, the running photo and the finish photos of a race, and opens them with a
 * caption. Setting `race` starts the reading: find() asks the database, show() puts the answer
 * into `media`, and the methods behind the buttons take the addresses from there. A running photo
 * without a stored address is a mere guess at first and joins `media` once a check has found it.
 * `shown` keeps the race last set, for captions and for telling late answers apart.
 */
import { Component, inject, Input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { AnchoredOverlayComponent } from '#app/components/controls/anchored-overlay/anchored-overlay.component';
import { MoreFilmsComponent } from '#app/components/results/race-films/more-films.component';
import {
  type FinishPhoto,
  RaceFinishPhotoPopoverPage,
} from '#app/components/results/race-finish-photo-popover/race-finish-photo-popover.page';
import { DbProvider } from '#app/providers/data/db';
import { type RaceHistoryInfo } from '#app/providers/data/racing-data/queries/race-history';
import { type Race } from '#app/providers/data/racing-data/queries/races';
import { COPYRIGHT_TYPE } from '#app/providers/media/copyright-manager/copyright-manager';
import { MediaOpenerProvider } from '#app/providers/media/media-opener/media-opener';
import { RecordActions } from '#app/providers/records/record-actions/record-actions';
import { Constants } from '#app/util/constants';
import { LatestRequest } from '#app/util/latest-request';
import { Util } from '#app/util/util';

interface RaceMedia {
  /** Addresses; empty when there is nothing to show. */
  replay: string;
  runningPhoto: string;
  finishPhoto: FinishPhoto[];
  /** By it the menu finds the other films. */
  result: RaceHistoryInfo | null;
}

type RunRace = Pick<Race, 'RaceID' | 'RaceDateTime' | 'RaceNum'>;

/**
 * Shared by each clearing, so `media` is replaced whole and not changed in place: a write into
 * this object would turn up at the next race.
 */
const NOTHING: RaceMedia = { replay: '', runningPhoto: '', finishPhoto: [], result: null };

/** The films and photos of a race that was run. */
@Component({
  selector: 'replays-and-photos',
  host: { class: 'ui-strip', 'data-fits-row': '' },
  imports: [AnchoredOverlayComponent, MoreFilmsComponent, RaceFinishPhotoPopoverPage, TranslatePipe],
  templateUrl: './replays-and-photos.component.html',
  styles: `
    :host {
      display: flex;
      gap: var(--space-2);
      /* from the start: buttons that come later must not push the runners down */
      min-height: 36px;
    }

    /* All four in sight on every phone: closer together first, then in two lines of words rather than of buttons. */
    @container (width < 26rem) {
      :host {
        gap: var(--space-1);
      }

      .ui-chip {
        padding: 0 var(--space-2);
      }
    }

    @container (width < 22rem) {
      .ui-chip {
        flex: 1 1 auto;
        justify-content: center;
        min-width: 0;
        padding: 0 var(--space-1);
        font-size: var(--text-xs);
        line-height: var(--lead-tight);
        text-align: center;
        white-space: normal;
      }
    }
  `,
})
export class ReplaysAndPhotosComponent {
  private readonly db = inject(DbProvider);
  private readonly opener = inject(MediaOpenerProvider);
  private readonly actions = inject(RecordActions);
  private readonly request = new LatestRequest();
  private shown?: RunRace;

  protected media = NOTHING;
  /** The button whose list of photos is open. */
  protected tapped?: Element;

  @Input({ required: true })
  set race(race: RunRace) {
    // The same race set again keeps its buttons and an open list while it is read anew; only
    // another RaceID clears them.
    if (race.RaceID !== this.shown?.RaceID) {
      this.media = NOTHING;
      this.tapped = undefined;
    }
    this.shown = race;
    void this.request.run(
      () => this.find(race),
      (found) => this.show(found),
    );
  }

  /** They tell who won: whoever wants to watch the replay first has the films alone. */
  @Input() hasPhotos = true;

  protected showRaceReplay(): Promise<boolean> {
    return this.open(COPYRIGHT_TYPE.RACE_VIDEO, this.media.replay, 'raceReplay');
  }

  protected showImage(): Promise<boolean> {
    return this.open(COPYRIGHT_TYPE.RACE_IMAGE, this.media.runningPhoto, 'runningPhoto');
  }

  /** One opens at once, several are offered. */
  protected async showFinishPhoto(button: Element): Promise<void> {
    // Needs at least one photo: with an empty list, `photo` is undefined and reading its url
    // throws.
    const [photo, second] = this.media.finishPhoto;
    if (second) this.tapped = button;
    else await this.open(COPYRIGHT_TYPE.RACE_FINISH_PHOTO, photo!.url, 'finishPhoto');
  }

  protected captionOf(label: string): string {
    return this.shown ? this.actions.titleOf(this.shown, label) : '';
  }

  private open(type: COPYRIGHT_TYPE, address: string, label: string): Promise<boolean> {
    return this.opener.open({ type, address, title: this.captionOf(label) });
  }

  /** On a weak connection, what is there does not wait for the answer about what may be. */
  private async show({ maybe, ...found }: RaceMedia & { maybe: string }): Promise<void> {
    // Kept for the comparison after the wait, during which another race may be set.
    const race = this.shown;
    // When the same race is read again, a photo already found at its usual address stays, without
    // a second check or a gap among the buttons.
    const isKnown = !!maybe && this.media.runningPhoto === maybe;
    this.media = isKnown ? { ...found, runningPhoto: maybe } : found;
    if (!maybe || isKnown || !(await Util.checkRunningRosPhotoExists(maybe))) return;
    // Compared by object, so even the same race set anew drops this answer; the reading started
    // then brings its own.
    if (this.shown === race) this.media = { ...found, runningPhoto: maybe };
  }

  private async find({ RaceID, RaceDateTime, RaceNum }: RunRace) {
    // None needs the answer of another, so they are asked at once; if one fails, the whole reading
    // does.
    const [hasReplay, names, result] = await Promise.all([
      this.db.isRaceVideoAvailable(Util.raceNow(), RaceID),
      this.db.getRaceFinishPhoto(RaceID),
      this.db.getRaceHistoryInfo(RaceID),
    ]);
    const runningPhoto = result?.RunningPosPhoto ?? '';
    // A voided race gets no replay, even where a video is available. `maybe` is filled only where
    // `runningPhoto` is empty, so with a stored address show() has nothing to check.
    return {
      replay: hasReplay && !result?.Censored ? this.db.getVideoUrl({ RaceDateTime, RaceNum }) : '',
      finishPhoto: photosOf(names),
      runningPhoto,
      result,
      /** Without a stored address, the photo lies at its usual one, or nowhere. */
      maybe: runningPhoto ? '' : this.db.getImageUrl({ RaceDateTime, RaceNum }),
    };
  }
}

/** "20261223-2-1.jpg,20261223-2-3.jpg" are the photos for first and for third place. */
function photosOf(names: string | null): FinishPhoto[] {
  // Blank names drop out, so "a-1.jpg," gives one photo, and null gives none. The place is the
  // number between the last hyphen and the extension, here 1; a name without one gets an empty
  // place.
  const photos = names?.split(',').filter((name) => name.trim()) ?? [];
  return photos.map((name) => ({
    url: Constants.IMAGE_URL_DOMAIN_RACERESULT + encodeURIComponent(name.trim()),
    place: /-(\d+)\.\w+$/.exec(name.trim())?.[1] ?? '',
  }));
}
