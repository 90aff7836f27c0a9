import { inject, Injectable } from '@angular/core';
import { AlertController } from '#app/providers/base/dialogs/dialogs';
import { TranslateService } from '@ngx-translate/core';
import { DbProvider } from '#app/providers/data/db';
import { COPYRIGHT_TYPE } from '#app/providers/media/copyright-manager/copyright-type';
import { MediaOpenerProvider } from '#app/providers/media/media-opener/media-opener';
import { Constants } from '#app/util/constants';
import { RaceCourse } from '#app/util/enums/course';
import { Util } from '#app/util/util';
import { FULL_REPLAY, type RaceFilm } from './race-films';

export interface RaceToWatch {
  RaceDateTime: string;
  RaceNum: number;
  /** Where the film lies when it is not at its usual place. */
  VideoUrl?: string | null;
  /** The same of the photo. */
  RunningPosPhoto?: string | null;
}

export interface TrialToWatch {
  TrialDate: string;
  BatchNo: number;
  RaceCourse: number;
  VideoUrl?: string | null;
}

/**
 * What can be opened from a record, the same from every list, day and page. Each asks for consent first, and tells
 * whether it opened anything.
 */
@Injectable({ providedIn: 'root' })
export class RecordActions {
  private readonly opener = inject(MediaOpenerProvider);
  private readonly db = inject(DbProvider);
  private readonly alertCtrl = inject(AlertController);
  private readonly translate = inject(TranslateService);

  playRace(race: RaceToWatch): Promise<boolean> {
    return this.playFilm(race, FULL_REPLAY, () => this.tellWhoseFilm());
  }

  /** One of those that `filmsOf` offers. */
  playFilm(race: RaceToWatch, film: RaceFilm, notice?: () => Promise<boolean>): Promise<boolean> {
    const ownAddress = film === FULL_REPLAY && race.VideoUrl;
    return this.opener.open({
      type: film.consent,
      address: ownAddress || this.db.getVideoUrl(race, film.category),
      title: this.titleOf(race, film.label),
      notice,
    });
  }

  /** The horses as they pass the post. */
  showRacePhoto(race: RaceToWatch): Promise<boolean> {
    const address = this.db.getImageUrl(race);
    const title = this.titleOf(race, 'runningPhoto');
    return this.opener.open({ type: COPYRIGHT_TYPE.RACE_IMAGE, address, title });
  }

  playTrial({ TrialDate, BatchNo, RaceCourse: course, VideoUrl }: TrialToWatch): Promise<boolean> {
    const usual = Util.getBarrierTrialUrl(TrialDate, BatchNo, COURSE_NAMES[course] ?? '');
    const batch = this.translate.instant('trialBatch', { batch: BatchNo });
    return this.opener.open({
      type: COPYRIGHT_TYPE.BARRIER_TRIAL_VIDEO,
      address: VideoUrl || usual,
      title: `${Util.convertDate2DDMMYY(TrialDate)} ${batch}`,
    });
  }

  /** A film, or a page about the race. */
  playRaceAbroad(address: string, title: string): Promise<boolean> {
    return this.opener.open({ type: COPYRIGHT_TYPE.OVERSEAS_VIDEO, address, title });
  }

  /** What stands under a film or photo; `label` is a translation key. */
  titleOf({ RaceDateTime, RaceNum }: RaceToWatch, label: string): string {
    const race = this.translate.instant('raceNum', { raceNum: RaceNum });
    return `${Util.convertDate2DDMMYY(RaceDateTime)} ${race} ${this.translate.instant(label)}`;
  }

  /** Before the user's first replay. Only its button goes on to the film. */
  private async tellWhoseFilm(): Promise<boolean> {
    const name = Constants.STORAGE_KEY_AUTHORITY_PROGRAM_PLAYED;
    if ((await this.db.getClientParam(name)) === 'true') return true;
    const alert = await this.alertCtrl.create({
      header: this.translate.instant('copyright'),
      message: this.translate.instant('thisVideoProvidedByVIRA'),
      buttons: [{ text: this.translate.instant('ok'), role: 'play' }],
    });
    await alert.present();
    // The film does not wait for it.
    if (await this.db.updateClientParam(name, 'true'))
      void this.db.updateClientDb2Server('formRecordsPlayVideo1');
    return (await alert.onDidDismiss()).role === 'play';
  }
}

/** As the addresses of trial films spell them. */
const COURSE_NAMES: Readonly<Record<number, string>> = {
  [RaceCourse.RaceCourse_Shatin]: 'Sha Tin',
  [RaceCourse.RaceCourse_HappyValley]: 'Happy Valley',
  [RaceCourse.RaceCourse_CongHua]: 'Conghua',
};
