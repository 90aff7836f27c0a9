import {
  VIDEO_QUALITY_EXTENSION,
  VIDEO_URL_DOMAIN_PROGRAMME,
} from '#app/util/constants/web-and-media-addresses';
import { RaceCourse } from '#app/util/enums/course';

/** Programmes that exist for a race day, as bits of one number. */
const PROGRAMMES = { early: 1, earlyEn: 2, banker: 4, barrierTrial: 8 } as const;

/** The racing authority's programmes for one race. Each covers a chapter of two or more races. */
export class VIRARaceVideo {
  showEarlyProgramBtn = false;
  showEarlyProgramBtnEn = false;
  showBankerProgramBtn = false;
  showBarrierTrialProgramBtn = false;
  earlyProgramVideoUrl = '';
  earlyProgramVideoUrlEn = '';
  bankerProgramVideoUrl = '';
  barrierTrialProgramVideoUrl = '';

  constructor(
    public raceDate: string,
    /** The race starts before 18:00. */
    public isDayRace: boolean,
    public raceNum: number,
    public track: RaceCourse | null,
    public raceCount: number | null,
    public programmeVideosDecimal: number,
  ) {
    this.initVideoUrl();
  }

  /** Fills the addresses; a programme that does not exist keeps an empty one and no button. */
  initVideoUrl(): void {
    this.earlyProgramVideoUrl = this.getVideoUrl('early', 'chi');
    this.earlyProgramVideoUrlEn = this.getVideoUrl('earlyEn', 'eng');
    this.bankerProgramVideoUrl = this.getVideoUrl('banker', 'chi');
    this.barrierTrialProgramVideoUrl = this.getVideoUrl('barrierTrial', 'chi');
    this.showEarlyProgramBtn = this.earlyProgramVideoUrl !== '';
    this.showEarlyProgramBtnEn = this.earlyProgramVideoUrlEn !== '';
    this.showBankerProgramBtn = this.bankerProgramVideoUrl !== '';
    this.showBarrierTrialProgramBtn = this.barrierTrialProgramVideoUrl !== '';
  }

  getVideoUrl(programme: keyof typeof PROGRAMMES, language: 'chi' | 'eng'): string {
    const chapter = this.processByRaceNum(this.raceNum);
    if (!chapter || !(this.programmeVideosDecimal & PROGRAMMES[programme])) return '';
    const day = this.raceDate.replaceAll('-', '');
    const time = this.isDayRace ? 'day' : 'night';
    const file = `${programme}_${day}_${time}_${chapter}_${language}${VIDEO_QUALITY_EXTENSION}`;
    return `${VIDEO_URL_DOMAIN_PROGRAMME}${day.slice(0, 4)}/${day}/${file}`;
  }

  /** Chapter of a race, or empty: the last races of a long day belong to none. */
  processByRaceNum(raceNum: number | string): string {
    const race = Number(raceNum);
    if (race >= 1 && race <= 8) return `0${Math.ceil(race / 2)}`;
    const isShatin = this.track === RaceCourse.RaceCourse_Shatin;
    if (race === 9 && this.track === RaceCourse.RaceCourse_HappyValley && this.raceCount === 9) return '04';
    if (isShatin && (race === 9 || race === 10 || (race === 11 && this.raceCount === 11))) return '05';
    return '';
  }
}
