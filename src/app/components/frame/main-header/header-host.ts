import { Directive, EventEmitter, inject, Injectable, Input, Output } from '@angular/core';
import { Router } from '@angular/router';
import { firstSegment } from '#app/providers/navigation/page-stack/first-segment';
import { HeaderButtonTab, JockeyTainerViewType } from '#app/util/enums/index';
import { type CodeOf, listed } from '#app/util/enums/enum';
import { HEADER_SECTIONS } from './header-sections';

/** `READONLY`: the entry cards, and the jockey and trainer page that leaves its switches to the header. */
export const MAIN_HEADER_DISPLAY_MODE = listed('SIMPLE', 'READONLY', 'DROPDOWN');
export type MAIN_HEADER_DISPLAY_MODE = CodeOf<typeof MAIN_HEADER_DISPLAY_MODE>;

/** A change of race: what `raceChanged` carries, and the `payload` of the step that Back restores. */
export interface RaceChangeParam {
  raceId: number;
  raceNum: number;
  raceCourse: number;
  /** The unattended run made it, on its way to the race cards. */
  isAutomatePages: boolean;
}

/** The header among its own providers: set before any of them is made. */
@Injectable()
export class OwnHeader {
  host!: HeaderHost;
}

/** For the header's parts and the components inside it: what the page has given, and the way to tell it something. */
export const headerHost = (): HeaderHost => inject(OwnHeader).host;

/** What a page gives the header, and what it hears from it. */
@Directive()
export abstract class HeaderHost {
  /** The page by the first part of its address. A dialog has none and names itself. */
  @Input() activeName = firstSegment(inject(Router).url);
  /** The page's section. The entry cards have none and name one. */
  @Input() activeBtn: HeaderButtonTab =
    HEADER_SECTIONS.find(({ route }) => route === this.activeName)?.tab ?? HeaderButtonTab.RaceCards;
  /** The day of the meeting. */
  @Input() raceDate = '';
  @Input() selectedRaceId = -1;
  @Input() displayMode: MAIN_HEADER_DISPLAY_MODE = MAIN_HEADER_DISPLAY_MODE.SIMPLE;
  /** The races are the entries of the coming meeting. */
  @Input() isEntryCard = false;
  @Input() isInRace = false;
  @Input() isPopover = false;
  @Input() fromRaceCards = false;
  @Input() isBroadcastPage = false;
  @Input() tipItemTab = 0;

  /** Shows the next of the page's own views in an unattended run; false after the last, when the run may move on. */
  @Input() showNextView?: () => boolean;

  /**
   * Raised by the page when `setIsChangingRace` says so, and lowered as soon as the load of the race has begun: until
   * then every tap on a race is ignored.
   */
  @Input() isChangingRace = false;
  /** True when a tap on a race begins; false when it has ended without anything for the page to do. */
  @Output() readonly setIsChangingRace = new EventEmitter<boolean>();
  @Output() readonly raceChanged = new EventEmitter<RaceChangeParam>();
  /** The analysis of the race on screen is asked for, beside its place in the header. See `ProAnalysisPopoverComponent`. */
  @Output() readonly showAnalysisPopoverEvent = new EventEmitter<{ raceNum: number; beside: Element }>();

  // The jockey and trainer page.
  /** 0 jockeys, 1 trainers. */
  @Input() selectedJockyTrainerTable = 0;
  @Input() selectedJockyTrainerView: JockeyTainerViewType = JockeyTainerViewType.Simple;
  /** 0 simple, 1 records, 2 odds. */
  @Input() selectedFilter = 0;
  @Input() isJockeyChallenge = false;
  @Output() readonly selectJockTrainerTableEvent = new EventEmitter<number>();
  @Output() readonly selectJockTrainerViewEvent = new EventEmitter<JockeyTainerViewType>();
  @Output() readonly JockyTrainerOrderChanged = new EventEmitter<boolean>();
  @Output() readonly filterChanged = new EventEmitter<number>();

  @Output() readonly showAutoNavigationEmitter = new EventEmitter<true>();
  @Output() readonly refreshBroadcastContent = new EventEmitter<Event>();

  constructor() {
    inject(OwnHeader).host = this;
  }
}
