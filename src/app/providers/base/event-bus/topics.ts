import type { EndOfSignIn } from '#protocol/accounts';
import { CODES, type CommandReply } from '#protocol/commands';
import type { FinalOddsReply } from '#protocol/odds-replies';
import type { UploadOutcome } from '#app/providers/data/user-data/changes-to-server/exchange-changes';
import type { ReplayProgress } from '#app/providers/data/racing-data/change-log/fetch-change-log';
import type { Entry } from '#app/providers/data/racing-data/queries/races';
import type { ImportProgress } from '#app/providers/data/racing-data/trackwork/import-trackwork-text';
import type { StackChild } from '#app/providers/navigation/page-stack/steps-to-restore';
import { EventTopic } from '#app/util/enums/navigation';
import type { HeaderButtonTab, HorseOrder, TipsterTipsTab } from '#app/util/enums/index';

/** What the server says unasked is published under its code, written as text. */
export const BroadcastTopic = {
  Final: `${CODES.WS_CODE_BROADCAST_FINAL}`,
  OddsFrame: `${CODES.WS_CODE_BROADCAST_ODDS_CHANGE_BINARY}`,
  OddsPopover: `${CODES.WS_CODE_BROADCAST_ODDS_CHANGE_POPOVER_UPDATE}`,
  Notice: `${CODES.WS_CODE_BROADCAST_SERVER_NOTIFICATION}`,
  Radio: `${CODES.WS_CODE_BROADCAST_RADIO}`,
  NewNotice: `${CODES.WS_CODE_BROADCAST_NEW_NOTICE}`,
  RunnersChanged: `${CODES.WS_CODE_BROADCAST_RUNNERS_CHANGED}`,
} as const;

/** Every topic of the event bus with its payload: a new one gets its line here first. `void` carries nothing. */
export interface Topics {
  // The racing data on the device.
  'db:updating': void;
  'db:updateProgress': ReplayProgress;
  /** There are new data: screens read theirs again. */
  'db:updated': void;
  /** A pass has ended, with new data or without. */
  'db:completed': void;
  'db:fullUpdateFinished': void;
  'db:raceDateChanged': void;
  'db:changeDb': Progress;
  'db:changeDbCompleted': void;
  'db:logErrorOccured': { rowID: number; err?: Error };
  'db:executeLogErrorOccured': string;
  'finesse:updateProgress': Progress;
  'finesse:completed': void;
  'readLine:trackworkImportProgress': ImportProgress;

  // The user's own data.
  'dataChanged:horse': void;
  'dataChanged:tipster': void;
  'dataChanged:finesse': void;
  /** Notes on the records of horses; when an alert came or went, `dataChanged:horse` is told as well. */
  'dataChanged:notes': void;
  'db:isSyncClientDb': UploadOutcome;
  'clientDb:completed': void;
  'clientDbRepair:repairClientDb': void;
  'clientDbRepair:completed': void;
  'recoverFromLocalDb:updateProgress': Progress;
  'recoverFromLocalDb:completed': void;
  [EventTopic.ClientDb404ErrorPrompt]: { code: number };

  // Odds.
  'odds:updated': void;
  'oddsChange:keyRecords': void;
  'oddsChange:overseasOdds': void;
  'oddsSettings:update': void;
  'dividend:broadcastReceived': void;
  /** For each withdrawal that the odds know and the racing data do not: at once, and every minute until they do. */
  'odds:runnerWithdrawn': void;
  /** Once for each race, when it has started: how it came to its final odds. */
  [EventTopic.AllUpHotMoneyAlertChecker]: FinalOddsReply;
  [EventTopic.RefreshOddsCompleted]: void;

  // The server.
  [BroadcastTopic.Final]: CommandReply;
  [BroadcastTopic.OddsFrame]: Uint8Array | readonly Uint8Array[];
  [BroadcastTopic.OddsPopover]: unknown;
  [BroadcastTopic.Notice]: RunningNotice;
  [BroadcastTopic.Radio]: CommandReply;
  [BroadcastTopic.NewNotice]: object;
  [BroadcastTopic.RunnersChanged]: object;
  /** True for the socket, false for REST. */
  'connectionService:change': boolean;
  'ws:forceLogoutHandler': EndOfSignIn;

  // What the user chose.
  sortHorse: HorseOrder;
  'raceDropdown:changeRace': Entry;
  'dropdownmenu:setActivePage': HeaderButtonTab;
  changeTipsterTipsOption: { ev: Event | undefined; tab: TipsterTipsTab };
  autoNavigation: { onShowAutoNavigation?: boolean };
  /** Asks the header on screen for the unattended run's first page, and for each next step. */
  'autoNavigation:begin': void;
  'autoNavigation:step': void;
  secretModeUpdated: boolean;
  [EventTopic.HardwareBackButton]: StackChild;

  // The window and what scrolls in it.
  'page:resize': void;
  'userSettings:changeLanguage': void;
  /** The user has chosen another text size. */
  [EventTopic.ChangeFontSize]: void;
  [EventTopic.ChangeOrientation]: void;
  [EventTopic.WindowsViewportChanged]: void;
  'virtualscroll:resize': void;
  'virtualscroll:scrollStart': { startY: number };
  'virtualscroll:scrolling': { scrollTop: number };
}

export type Topic = keyof Topics;

/** Topics that say all by themselves. */
export type PlainTopic = { [T in Topic]: Topics[T] extends void ? T : never }[Topic];

/** Work that is under way, in percent. */
export interface Progress {
  percentage: number | string;
}

/** `text` is the notice in general; "text_" and a language code lead to the others. */
export interface RunningNotice {
  text?: string;
  [translation: `text_${string}`]: string;
  recursive?: boolean;
}

/** Told one after the other when data of the user's own have come from another device. */
export const OWN_DATA_TOPICS = [
  'dataChanged:horse',
  'dataChanged:tipster',
  'dataChanged:finesse',
  'dataChanged:notes',
] as const;
