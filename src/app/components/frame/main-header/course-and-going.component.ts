import { Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ResponsiveProvider } from '#app/providers/base/responsive/responsive';
import { whileShown } from '#app/providers/navigation/while-shown/while-shown';
import { LoggingService } from '#app/services/log-file.service';
import { WebSocketService } from '#app/services/web-socket.service';
import { Constants } from '#app/util/constants';
import {
  RaceCourse,
  RaceCourseShort,
  RaceTrack,
  RaceTrackShort,
  TrackConditionShort,
} from '#app/util/enums/index';
import { DownloadIndicatorComponent } from '#app/components/frame/new-data-sign/new-data-sign.component';
import { headerHost, MAIN_HEADER_DISPLAY_MODE } from './header-host';
import { ShownMeeting } from './shown-meeting';

/** Where the race is run, and on what going. The race cards name the going themselves. */
@Component({
  selector: 'header-course-and-going',
  imports: [DownloadIndicatorComponent, TranslatePipe],
  templateUrl: './course-and-going.component.html',
  styleUrl: './course-and-going.component.scss',
})
export class CourseAndGoingComponent {
  protected readonly header = headerHost();
  protected readonly meeting = inject(ShownMeeting);
  private readonly responsive = inject(ResponsiveProvider);
  protected readonly logging = inject(LoggingService);
  protected readonly server = inject(WebSocketService);
  protected updatingDb = false;

  constructor() {
    const shown = whileShown();
    shown.live('db:updating', () => (this.updatingDb = true));
    shown.on('db:completed', () => (this.updatingDb = false));
  }

  protected get isMobile(): boolean {
    return this.responsive.isMobile();
  }

  protected get isEnglish(): boolean {
    return Constants.isEnglish();
  }

  /** A page about the whole meeting has no race to name. */
  protected get course(): string {
    if (!this.race) return this.meeting.raceCourse;
    const isShort = this.isMobile || this.isEnglish;
    return (isShort ? RaceCourseShort : RaceCourse)[this.race.RaceCourse] ?? '';
  }

  protected get track(): string {
    return (this.race && RaceTrackShort[this.race.RaceTrack]) ?? '';
  }

  /** The analyses of a race need the whole line on a phone. */
  protected get hasBar(): boolean {
    return !this.isMobile || this.header.activeName !== 'ProAnalysisPage';
  }

  protected get going(): string {
    const condition = this.race?.TrackCondition;
    return condition == null ? '' : (TrackConditionShort[condition] ?? '');
  }

  protected get isAllWeather(): boolean {
    return this.race?.RaceTrack === RaceTrack.RaceTrack_AllWeather;
  }

  /** Each ground has its own instrument. */
  protected get reading(): string | number {
    return this.race?.[this.isAllWeather ? 'CleggHammerReading' : 'PenetrometerReading'] ?? '--';
  }

  protected getRaceDateWithoutYear(formattedRaceDate: string): string {
    return formattedRaceDate.slice(0, 5);
  }

  /** On a page about today's whole meeting, the next race, or in the end the last: its going is how the ground is now. */
  protected get race() {
    const { displayMode, isEntryCard } = this.header;
    const { isOnOtherDay, nextRace, racesInfo, selectedRace } = this.meeting;
    const isForAll = displayMode === MAIN_HEADER_DISPLAY_MODE.READONLY && !isEntryCard;
    return isForAll && !isOnOtherDay ? (nextRace ?? racesInfo.at(-1)) : selectedRace;
  }
}
