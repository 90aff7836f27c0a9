import { DOCUMENT, inject, Injectable } from '@angular/core';
import { type SelectedAnalysis } from '#app/model/race-analyses';
import { VIRARaceVideo } from '#app/model/vira-race-video';
import { PointerSide } from '#app/util/enums/index';
import { Util } from '#app/util/util';
import { CustomPlatformService } from '#app/providers/base/custom-platform/custom-platform';
import { DbProvider } from '#app/providers/data/db';
import { ResponsiveProvider } from '#app/providers/base/responsive/responsive';

const WIDTH = { tablet: 800, phone: 600 };
const ARROW = { width: 20, height: 10 };
/** Taken off the width of the app. */
const MARGIN = 5;
const EVENING = 18;

export interface AnalysisPlacement {
  /** The arrow. */
  pointer: { x: number; y: number };
  /** The box. With a `side` it lies at that edge of the screen, whatever its x. */
  position: { x: number; y: number; side?: PointerSide };
}

/** What the screens need for the popover with a race's analyses. */
@Injectable({ providedIn: 'root' })
export class ProAnalysisProvider {
  private readonly customPlatform = inject(CustomPlatformService);
  private readonly dbProvider = inject(DbProvider);
  private readonly responsive = inject(ResponsiveProvider);
  private readonly page = inject(DOCUMENT).documentElement;

  readonly isMobile = this.responsive.isMobile();

  /** Puts the box below the tapped spot, with its arrow at it. */
  getAnalysisPopoverParam(event: { clientX: number }, offsetX: number, marginTop: number): AnalysisPlacement {
    const isIosPhone = this.isMobile && this.customPlatform.is('ios');
    const appWidth = this.customPlatform.width() - MARGIN;
    const boxWidth = this.isMobile ? WIDTH.phone : WIDTH.tablet;
    const tap = event.clientX - (this.page.clientWidth - appWidth) / 2;

    let arrow = tap - ARROW.width / 2 - (isIosPhone ? this.leftInset() : 0);
    if (tap < ARROW.width) arrow = ARROW.width / 2;
    else if (tap + ARROW.width > appWidth) arrow = appWidth - ARROW.width;

    const centred = arrow - boxWidth / 2 + ARROW.width / 2;
    const left = (centred + boxWidth > appWidth ? appWidth - boxWidth : centred) - offsetX;
    const position = { x: Math.max(0, left), y: marginTop + ARROW.height };
    const isRight = isIosPhone && Util.getPointerSide(event) === PointerSide.Right;
    return {
      pointer: { x: arrow, y: marginTop },
      position: isRight ? { ...position, side: PointerSide.Right } : position,
    };
  }

  /** Whether the race has a speed map. */
  async proAnalysisSpeedArticleAvailable(selectedRaceId: number): Promise<boolean> {
    return (await this.dbProvider.getSpeedArticle(selectedRaceId)).imgUrl !== '-1';
  }

  /** What the popover shows of a race: the tipsters' articles, and its programmes from the page's list. */
  async retrieveSelectedAnalysis(
    raceId: number,
    viraVideos: readonly VIRARaceVideo[],
  ): Promise<SelectedAnalysis> {
    const proAnalysisRaceCard = await this.dbProvider.getRaceAnalyses(raceId);
    const proAnalysisViraVideo = viraVideos.find(({ raceNum }) => raceNum === proAnalysisRaceCard?.raceNum);
    return { proAnalysisRaceCard, proAnalysisViraVideo };
  }

  /** The racing authority's programmes about the race. */
  getVIRAVideosForOneRace(
    raceNum: number,
    raceDateTime: string | null | undefined,
    _viraVideos: unknown,
    track: number,
    raceCount: number,
    programmeVideos: number,
  ): VIRARaceVideo | undefined {
    if (!raceDateTime) return undefined;
    const [raceDate = '', time = ''] = raceDateTime.split(' ');
    const isDayRace = parseInt(time, 10) < EVENING;
    return new VIRARaceVideo(raceDate, isDayRace, raceNum, track as never, raceCount, programmeVideos);
  }

  /** The part of the screen beside a phone's camera, when it lies on its side. */
  private leftInset(): number {
    return parseInt(getComputedStyle(this.page).getPropertyValue('--ion-safe-area-left'), 10) || 0;
  }
}
