/*
 * Gives each tab of an unattended run a complete set of switches: a category joined with one of
 * three presets. The `Record` type makes the compiler ask for an entry as soon as `SettingJTTab`
 * gains a tab.
 */
import { JockeyTainerViewType, type SettingJTTab } from '#app/util/enums/index';
import { BoardCategory } from './board/board-reader';
import { BoardView } from './board/board-table.component';
import { type Switches } from './board-switches';

const { Simple, Detailed } = JockeyTainerViewType;
const { Jockeys, Trainers } = BoardCategory;

const PLAIN = { isChallenge: true, phoneView: Simple, filter: BoardView.Simple };
/**
 * Both fields are needed for odds: `BoardSwitches.view` goes by `phoneView` on a phone and by
 * `filter` elsewhere.
 */
const WITH_ODDS = { isChallenge: true, phoneView: Detailed, filter: BoardView.Odds };
const FAVOURITES_FIRST = { isChallenge: false, phoneView: Simple, filter: BoardView.Simple };

/** How the switches stand on each tab of an unattended run. */
export const AUTO_RUN_BOARDS: Readonly<Record<SettingJTTab, Switches>> = {
  Jockeys: { category: Jockeys, ...PLAIN },
  JockeyHot: { category: Jockeys, ...WITH_ODDS },
  JockeyPicked: { category: Jockeys, ...FAVOURITES_FIRST },
  Trainers: { category: Trainers, ...PLAIN },
  TrainersHot: { category: Trainers, ...WITH_ODDS },
  TrainersPicked: { category: Trainers, ...FAVOURITES_FIRST },
};
