import { inject, NgZone } from '@angular/core';
import { CODES, replyCodeOf, type CodeName, type CommandReply } from '#protocol/commands';
import {
  decodeOddsFrame,
  frameFromBase64,
  OddsFrameType,
  OddsVersionError,
  raceNumOfFrame,
  typeOfFrame,
} from '#protocol/odds-frames';
import { type OddsFramesReply } from '#protocol/odds-replies';
import { Subscription } from 'rxjs';
import { LoggingService } from '#app/services/log-file.service';
import { WebSocketService } from '#app/services/web-socket.service';
import { Constants } from '#app/util/constants';
import { LoginStatus, OddsHotTrendTabs } from '#app/util/enums/index';
import { toRaceDate } from '#app/util/helpers/clock';
import { getCurrentDateTimeFormat2 } from '#app/util/helpers/dates';
import { OneAtATime } from '#app/util/one-at-a-time';
import { CustomPlatformService } from '#app/providers/base/custom-platform/custom-platform';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { TempCustomEventService } from '#app/providers/base/event-bus/event-bus';
import { BroadcastTopic, type PlainTopic } from '#app/providers/base/event-bus/topics';
import { StartAgain } from '#app/providers/base/start-again/start-again';
import { applyFrame } from './apply-frame';
import { newlyWithdrawn } from './live-odds';
import { OddsState } from './odds-in-memory';
import { OddsStore } from './odds-on-device';
import { rowsOfLastOdds } from './restore-odds';

/** Milliseconds between two notices to the screens, however many frames arrive. */
const NOTICE_PAUSE = 1000;
/** The frames of several races come one right after the other. */
const FRAMES_TOGETHER = 50;
/** Milliseconds after which the racing data should know who is out by the odds. */
const ASK_AGAIN = 60_000;
/** Milliseconds between two copies of the odds in the database: a start without a network shows one. */
const COPY_PAUSE = 180_000;

/** How the engine is fed: pushed frames, the whole odds of every race after a reconnect, and the notices about both. */
export abstract class OddsFeed extends OddsState {
  protected readonly socketService = inject(WebSocketService);
  protected readonly events = inject(TempCustomEventService);
  protected readonly store = inject(OddsStore);
  private readonly logging = inject(LoggingService);
  private readonly storage = inject(CustomStorageProvider);
  private readonly zone = inject(NgZone);
  private readonly startAgain = inject(StartAgain);
  private isUpdateOffered = false;

  isSubscribe = false;
  oddsChangeSubscription: Subscription | null = null;
  /** Frames that arrive while the whole odds are fetched; they count afterwards. */
  private waiting: Uint8Array[] | null = null;
  private reconnects = 0;
  /** Numbers of the races that had a sharp move during the sign-in. */
  protected readonly missedMoves = new Set<number>();
  /** How often frames may have passed unheard. */
  private gaps = 0;
  /** The gaps there were when all was last fetched. With no new one, asking again would bring nothing new. */
  private readonly wholeSince = { odds: -1, overseas: -1 };
  private notice?: ReturnType<typeof setTimeout>;
  private toldAt = 0;
  private copied = 0;
  /** By race id. */
  private readonly copiedTimes = new Map<number, number>();
  private readonly copying = new OneAtATime(() => this.keepLastOdds());
  /** When the racing data were asked for their withdrawal, by ids of race and horse. */
  private readonly withdrawn = new Map<string, number>();

  constructor() {
    super();
    this.socketService.connectionStatusSubject.subscribe((isOpen) => {
      // Also when it opens: what was fetched without it is older than its first frame.
      this.missFrames();
      if (!isOpen) void this.copying.run();
      else if (this.isSubscribe) void this.catchUp();
    });
    // The next start may find no network, and after a pause the app may never come back.
    inject(CustomPlatformService).pause.subscribe(() => void this.copying.run());
  }

  /** New odds reach the device. */
  get isLive(): boolean {
    return this.socketService.isReachable();
  }

  /** The whole odds are on their way: a race without any may still get some. */
  get isCatchingUp(): boolean {
    return this.waiting !== null;
  }

  /**
   * The odds on screen are no older than the link: none of an outage is missing any more. Over REST, all are asked for with
   * any news, and were never older than the last poll.
   */
  get areNewest(): boolean {
    return this.isLive && !(this.isCatchingUp && this.socketService.isConnectedToWebSocket);
  }

  /** Asking again changes nothing: each frame is applied once. */
  subscribeOddsEvent(_cmd?: string): void {
    if (this.isSubscribe) return;
    const receive = (delivery: unknown) => this.receive(delivery);
    this.events.subscribe(BroadcastTopic.OddsFrame, receive);
    this.oddsChangeSubscription = new Subscription(() =>
      this.events.unsubscribe(BroadcastTopic.OddsFrame, receive),
    );
    this.isSubscribe = true;
    this.missFrames();
  }

  unSubscribeOddsEvent(): void {
    this.oddsChangeSubscription?.unsubscribe();
    this.oddsChangeSubscription = null;
    this.isSubscribe = false;
  }

  /** Decodes and applies one frame. Before the sign-in is complete it is lost: the odds are fetched afterwards. */
  async processBinaryData(frame: unknown): Promise<void> {
    if (!(frame instanceof Uint8Array)) return;
    if (this.loginStatus !== LoginStatus.Completed) {
      if (typeOfFrame(frame) === OddsFrameType.SharpMoves) this.missedMoves.add(raceNumOfFrame(frame)!);
      return this.missFrames();
    }
    if (this.waiting) this.waiting.push(frame);
    else if (this.applyFrame(frame)) this.tellScreens();
  }

  async getRaceNumFromBinaryData(frame: unknown): Promise<number | undefined> {
    return frame instanceof Uint8Array ? raceNumOfFrame(frame) : undefined;
  }

  getLastMinOdds(raceId: number): Promise<CommandReply> {
    return this.socketService.getLastOddsChange(raceId);
  }

  /** The last odds of every race, asked for at once; nothing for a race whose request failed. */
  requestLastMinuteOddsInParallel(raceIds = this.raceIds): Promise<(CommandReply | null)[]> | undefined {
    if (!raceIds.length) return undefined;
    return Promise.all(
      raceIds.map((id) =>
        this.getLastMinOdds(id).catch((error: unknown) => {
          console.error(`[xxxx][odds-debug] Error fetching odds for race ID ${id}`);
          const details = `raceId: ${id}, error: ${messageOf(error)}`;
          const line = `[odds-change] requestLastMinuteOddsInParallel error: ${details}`;
          this.logging.Log(line).catch(() => undefined);
          return null;
        }),
      ),
    );
  }

  /** All that there is was fetched, and what came since was heard. */
  protected isWhole(what: 'odds' | 'overseas'): boolean {
    return this.socketService.isConnectedToWebSocket && this.wholeSince[what] === this.gaps;
  }

  protected missFrames(): void {
    this.gaps++;
  }

  /**
   * Fetches and applies the last odds of the meeting; those that are final do not change any more. Says nothing to
   * the screens: the caller does. False when the server answered for no race.
   */
  protected async takeLastOdds(): Promise<boolean> {
    const { gaps } = this;
    const open = this.racesFinalOddsTracker.filter(({ IsFinalOdds }) => !IsFinalOdds);
    const replies = (await this.requestLastMinuteOddsInParallel(open.map(({ RaceID }) => RaceID))) ?? [];
    for (const reply of replies) this.takeReply(reply);
    if (replies.every(Boolean)) this.wholeSince.odds = gaps;
    if (this.isTenMinuteTableShown) await this.takeTenMinuteTable();
    if (this.curOddPage === OddsHotTrendTabs.overseasOdds) await this.takeOverseasOdds(this.raceId);
    return !replies.length || replies.some(Boolean);
  }

  /** All of a race, or of the meeting. They are pushed once each, so whoever was away must ask. */
  protected async takeOverseasOdds(raceId?: number): Promise<void> {
    const race = this.races.find(({ RaceID }) => RaceID === raceId);
    const raceTime = raceId === undefined ? this.raceDate : race?.RaceDateTime;
    if (!raceTime) return;
    const { gaps } = this;
    const isTaken = await this.takeOdds('WS_CODE_GET_OVERSEAS_SCORE', { raceTime });
    if (!isTaken) this.wholeSince.overseas = -1;
    else if (raceId === undefined) this.wholeSince.overseas = gaps;
  }

  /** The table is pushed every two minutes, and over REST not at all: whoever looks at it gets it at once. */
  protected async takeTenMinuteTable(): Promise<void> {
    await this.takeOdds('WS_CODE_GET_BEFORE_TEN_MIN_ODDS_CHANGE_REQUEST', { raceId: this.raceId });
  }

  protected get isTenMinuteTableShown(): boolean {
    return this.curOddPage === OddsHotTrendTabs.lastTenMinSummary;
  }

  /**
   * Asks for odds without a sign on the screen, which shows what is known if the server has nothing to add. False when it
   * did not answer.
   */
  protected async takeOdds(request: CodeName, param: object): Promise<boolean> {
    const reqCmd = CODES[request];
    const answer = this.socketService.send(param, reqCmd, replyCodeOf(reqCmd)!, false, false);
    const reply = await answer.catch(() => null);
    this.takeReply(reply);
    return reply !== null;
  }

  protected takeReply(reply: CommandReply | null): void {
    for (const text of (reply as OddsFramesReply | null)?.frames ?? []) {
      try {
        this.applyFrame(frameFromBase64(text));
      } catch (error) {
        console.error('[OddsChangeProvider.takeReply]', error);
      }
    }
  }

  /** After a reconnect moves may be missing, so the whole odds come first and the frames of the meantime after them. */
  protected async catchUp(): Promise<void> {
    this.reconnects++;
    if (this.waiting || !this.raceIds.length) return;
    this.waiting = [];
    let seen: number;
    do {
      seen = this.reconnects;
      // Whatever fails here, the frames must go on counting afterwards.
      await this.takeLastOdds().catch((error) => console.error('[OddsChangeProvider.catchUp]', error));
    } while (seen !== this.reconnects);
    const frames = this.waiting;
    this.waiting = null;
    for (const frame of frames) this.applyFrame(frame);
    this.tellScreens();
  }

  /** Publishes inside Angular's zone, so that the screens redraw. */
  protected publish(topic: PlainTopic): void {
    this.zone.run(() => this.events.publish(topic));
  }

  /** One frame or a list of frames, one after another. */
  private async receive(delivery: unknown): Promise<void> {
    for (const frame of Array.isArray(delivery) ? delivery : [delivery]) await this.processBinaryData(frame);
  }

  /** False for a frame that changed nothing: a damaged or a late one, or one of another meeting. */
  private applyFrame(bytes: Uint8Array): boolean {
    try {
      const frame = decodeOddsFrame(bytes);
      const change = applyFrame(this, frame);
      if (change && frame.type === OddsFrameType.Live) this.tellOfWithdrawals(change.raceNum);
      if (change?.hasNewMoves) this.sharpMovesChanged(change.raceNum);
      if (change?.overseas.length) {
        void this.store.saveOverseasOdds(change.overseas);
        this.publish('oddsChange:overseasOdds');
      }
      return change !== null;
    } catch (error) {
      if (error instanceof OddsVersionError) this.offerUpdate();
      console.error('[OddsChangeProvider.processBinaryData]', error);
      return false;
    }
  }

  /** The last odds would seem to stand still, and so will all that follow. */
  private offerUpdate(): void {
    if (this.isUpdateOffered) return;
    this.isUpdateOffered = true;
    this.zone.run(() => void this.startAgain.offerForOdds());
  }

  /** The odds know first who is out. What else shows the runner stands on the racing data, which follow at once. */
  private tellOfWithdrawals(raceNum: number): void {
    const keys = newlyWithdrawn(this, raceNum - 1).map((horse) => `${this.raceIds[raceNum - 1]}-${horse}`);
    const now = Date.now();
    if (keys.every((key) => now < (this.withdrawn.get(key) ?? 0) + ASK_AGAIN)) return;
    keys.forEach((key) => this.withdrawn.set(key, now));
    this.publish('odds:runnerWithdrawn');
  }

  protected sharpMovesChanged(raceNum: number): void {
    this.store
      .saveToOddHistByRace(this.racesOddsKeyRecords, this.betMoneys, raceNum)
      .catch((error) => console.error('[OddsChangeProvider.saveToOddHistByRace]', error));
    this.publish('oddsChange:keyRecords');
  }

  /** At once, and then no more than once a second. */
  protected tellScreens(): void {
    const pause = Math.max(FRAMES_TOGETHER, this.toldAt + NOTICE_PAUSE - Date.now());
    this.notice ??= this.zone.runOutsideAngular(() =>
      setTimeout(() => {
        this.notice = undefined;
        this.toldAt = Date.now();
        this.publish('odds:updated');
        // The screen comes first.
        setTimeout(() => this.keepOdds(), FRAMES_TOGETHER);
      }, pause),
    );
  }

  /** What a start without a network shows: the odds, now and then, and always how old they are. */
  protected keepOdds(): void {
    if (!this.updatedTime) return;
    const time = getCurrentDateTimeFormat2(toRaceDate(this.updatedTime));
    this.storage.set(Constants.STORAGE_KEY_LAST_ODDS_UPDATE, time);
    if (Date.now() - this.copied < COPY_PAUSE) return;
    this.copied = Date.now();
    void this.copying.run();
  }

  /** Of each race whose odds have changed since the last copy. */
  private async keepLastOdds(): Promise<void> {
    try {
      for (const [raceIdx, time] of this.oddsTimes.entries()) {
        // A sign-out closes the database.
        if (!this.isSubscribe) return;
        const raceId = this.raceIds[raceIdx];
        if (!time || time === this.copiedTimes.get(raceId)) continue;
        await this.store.saveLastOdds(raceId, rowsOfLastOdds(this.racesOdds[raceIdx], raceIdx + 1, time));
        this.copiedTimes.set(raceId, time);
      }
    } catch (error) {
      console.error('[OddsChangeProvider.keepLastOdds]', error);
    }
  }
}

function messageOf(error: unknown): string {
  if (error instanceof Error) return error.message;
  return typeof error === 'string' ? error : JSON.stringify(error);
}
