import { inject, Injectable } from '@angular/core';
import { type JockeyTrainerStepParam } from '#app/components/frame/main-header/steps-of-jockeys-and-trainers';
import { SessionProvider } from '#app/providers/base/session/session';
import { ResponsiveProvider } from '#app/providers/base/responsive/responsive';
import { CustomNavParamService } from '#app/providers/navigation/page-stack/go-to-page';
import { type StackChild } from '#app/providers/navigation/page-stack/steps-to-restore';
import { Constants } from '#app/util/constants';
import { JockeyTainerViewType, StackChildrenType } from '#app/util/enums/index';
import { BoardCategory } from './board/board-reader';
import { BoardView } from './board/board-table.component';

const { Simple, Detailed } = JockeyTainerViewType;
const { Records, Odds, Short } = BoardView;

/** Each switch under the name that the session keeps it by. */
const KEYS = {
  category: Constants.SESSION_KEY_JOCKEY_TRAINER_CATEGORY,
  isChallenge: Constants.SESSION_KEY_JOCKEY_TRAINER_IS_CHALLENGE,
  phoneView: Constants.SESSION_KEY_JOCKEY_TRAINER_PHONE_VIEW,
  filter: Constants.SESSION_KEY_JOCKEY_TRAINER_FILTER,
};

export interface Switches {
  category: BoardCategory;
  /** In the order of the challenge; else those with the most favourites first. */
  isChallenge: boolean;
  /** A phone's short form, or the detailed one. */
  phoneView: JockeyTainerViewType;
  /** How much a tablet's cells tell: 0 simple, 1 records, 2 odds. */
  filter: number;
}

/** How the switches in the page's header stand. The next visit finds them so. */
@Injectable()
export class BoardSwitches {
  private readonly session = inject(SessionProvider);
  private readonly responsive = inject(ResponsiveProvider);
  private readonly isEntryCard = !!inject(CustomNavParamService).get<boolean>('isEntryCard');

  readonly now: Readonly<Switches> = {
    // The entry cards lead to their trainers; who rides is mostly not known yet.
    category: this.isEntryCard
      ? BoardCategory.Trainers
      : (this.session.get<BoardCategory>(KEYS.category) ?? BoardCategory.Jockeys),
    isChallenge: this.session.get<boolean>(KEYS.isChallenge) ?? true,
    phoneView: this.session.get<JockeyTainerViewType>(KEYS.phoneView) ?? Simple,
    // Nobody bets on entries yet.
    filter: Math.min(this.session.get<number>(KEYS.filter) ?? 0, this.isEntryCard ? Records : Odds),
  };

  set(changed: Partial<Switches>): void {
    Object.assign(this.now, changed);
    for (const [name, value] of Object.entries(changed))
      // The board of the race day keeps its own.
      if (!this.isEntryCard || name !== 'category') this.session.put(KEYS[name as keyof Switches], value);
  }

  /** All of them stand so already. */
  stand(wanted: Partial<Switches>): boolean {
    return Object.entries(wanted).every(([name, value]) => this.now[name as keyof Switches] === value);
  }

  get view(): BoardView {
    if (!this.responsive.isMobile()) return this.now.filter as BoardView;
    if (!this.isInWindows) return Short;
    // A phone has no switch for the odds: its detailed form is for them.
    return this.isEntryCard ? Records : Odds;
  }

  /** The races do not all fit, and show in turn. */
  get isInWindows(): boolean {
    return this.responsive.isMobile() && this.now.phoneView === Detailed;
  }

  /** The switch that a step of Back sets, as it stood before. */
  before({ type, state }: StackChild): Partial<Switches> {
    const { tab } = state.payload as JockeyTrainerStepParam;
    if (type === StackChildrenType.JT_JockeyTable) return { category: tab as BoardCategory };
    if (type === StackChildrenType.JT_Order) return { isChallenge: !!tab };
    if (type === StackChildrenType.JT_ViewMode) return { phoneView: tab ? Detailed : Simple };
    return type === StackChildrenType.JT_Filter ? { filter: tab } : {};
  }
}
