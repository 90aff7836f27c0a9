import { inject, Injectable } from '@angular/core';
import { CustomNavParamService } from '#app/providers/navigation/page-stack/go-to-page';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { type RaceInfo } from '#app/providers/data/racing-data/queries/races';
import { ResponsiveProvider } from '#app/providers/base/responsive/responsive';
import { SessionProvider } from '#app/providers/base/session/session';
import { Constants } from '#app/util/constants';
import { ArrowKeys, ScreenBreakpoint, StackChildrenType } from '#app/util/enums/index';
import { headerHost, type RaceChangeParam } from './header-host';
import { HeaderPopovers } from './header-popovers';
import { ShownMeeting } from './shown-meeting';

/** Below this width a second tap on the race lists the others, in place of the race's analysis. */
export const DROP_DOWN_BREAKPOINT = ScreenBreakpoint.Screen860;

/** Takes the user from race to race. Each change is a step that Back can undo. */
@Injectable()
export class ChangeOfRace {
  private readonly host = headerHost();
  private readonly meeting = inject(ShownMeeting);
  private readonly popovers = inject(HeaderPopovers);
  private readonly navParams = inject(CustomNavParamService);
  private readonly storage = inject(CustomStorageProvider);
  private readonly session = inject(SessionProvider);
  private readonly responsive = inject(ResponsiveProvider);

  /** The strip of races stands at its end. */
  isScrolledToRight = false;

  /** Those of the meeting, in order. */
  get all(): readonly RaceInfo[] {
    return this.meeting.racesInfo;
  }

  /** The page has more to tell of the race on screen, with a second tap. */
  get hasAnalysis(): boolean {
    return !this.host.isEntryCard && this.host.showAnalysisPopoverEvent.observed;
  }

  /** A tap on a race; without an event, a choice that was made elsewhere. */
  changeRace(event: Event | null, raceId: number, isAutomatePages = false): void {
    const { host } = this;
    if (host.isChangingRace) return;
    host.setIsChangingRace.emit(true);
    const isSame = raceId === host.selectedRaceId;
    if (!isSame) this.setDefaultRaceStack(isAutomatePages);
    if (isSame && this.responsive.currentScreenWidth.value < DROP_DOWN_BREAKPOINT) {
      if (event) this.popovers.showRaceDropdown(event);
      return host.setIsChangingRace.emit(false);
    }
    const { selectedRace } = this.meeting;
    if (isSame && event && selectedRace && this.hasAnalysis)
      this.popovers.showAnalysisPopover(event.currentTarget as Element, selectedRace.RaceNum);
    // The page has nothing to do and would ignore every later tap.
    else if (isSame || !this.setSelectedRace(raceId, isAutomatePages)) host.setIsChangingRace.emit(false);
    this.session.put(Constants.SESSION_KEY_CURRENT_VIEW_RACE_ID, raceId);
  }

  /** To the race before or after the one on screen. The list goes round at its ends. */
  step(key: ArrowKeys): void {
    const { all } = this;
    const index = all.findIndex(({ RaceID }) => RaceID === this.host.selectedRaceId);
    if (index < 0) return;
    this.changeRace(null, all.at(key === ArrowKeys.Left ? index - 1 : (index + 1) % all.length)!.RaceID);
  }

  /** False when the meeting has no such race. */
  setSelectedRace(raceId: number, isAutomatePages = false): boolean {
    const race = this.meeting.racesInfo.find(({ RaceID }) => RaceID === raceId);
    if (!race) return false;
    this.host.selectedRaceId = raceId;
    this.storage.set(Constants.STORAGE_KEY_AUTOMATION_CURRENT_RACE, race);
    const change = changeTo(race, isAutomatePages);
    void this.navParams.setStackChildren(StackChildrenType.Races, { payload: change });
    this.host.raceChanged.emit(change);
    return true;
  }

  /** Before the first change: notes the race on screen, so that Back finds its way to it. */
  setDefaultRaceStack(isAutomatePages: boolean): void {
    const race = this.meeting.selectedRace;
    const lastStep = this.navParams.currentStack()?.children.at(-1);
    if (!race || lastStep?.type === StackChildrenType.Races) return;
    const payload = changeTo(race, isAutomatePages);
    void this.navParams.setStackChildren(StackChildrenType.Races, { payload });
  }
}

function changeTo(race: RaceInfo, isAutomatePages: boolean): RaceChangeParam {
  return {
    raceId: race.RaceID,
    raceNum: race.RaceNum,
    raceCourse: race.RaceCourse,
    isAutomatePages,
  };
}
