import { inject, Injectable } from '@angular/core';
import { WebSocketService } from '#app/services/web-socket.service';
import { ClientDbError, StacksRoute } from '#app/util/enums/index';
import { Util } from '#app/util/util';
import { CustomNavParamService } from '#app/providers/navigation/page-stack/go-to-page';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { DbAtStart } from '#app/providers/data/db-at-start';
import { LoginProvider } from '#app/providers/lifecycle/login/login';
import { OddsChangeProvider } from '#app/providers/odds/odds-engine/odds-engine';
import { RaceCardManagerProvider } from '#app/providers/races/race-card-manager/race-card-manager';
import { SyncDbManagerProvider } from '#app/providers/data/racing-data/sync-job/sync-job';
import { TempCustomEventService } from '#app/providers/base/event-bus/event-bus';

/** Leads from one meeting to the next, from whichever page the user is on. The root component starts it. */
@Injectable({ providedIn: 'root' })
export class RaceDateChangesProvider {
  private readonly events = inject(TempCustomEventService);
  private readonly db = inject(DbAtStart);
  private readonly server = inject(WebSocketService);
  private readonly odds = inject(OddsChangeProvider);
  private readonly raceCards = inject(RaceCardManagerProvider);
  private readonly syncDbManager = inject(SyncDbManagerProvider);
  private readonly loginProvider = inject(LoginProvider);
  private readonly navParams = inject(CustomNavParamService);
  private readonly storage = inject(CustomStorageProvider);

  /** The next completed pass has to act on a new race date. */
  private raceDateChanged = false;
  /** The new race card has been offered; once in each run of the app is enough. */
  private newRaceCardPromptShown = false;

  start(): void {
    this.events.subscribe('db:raceDateChanged', () => this.noteRaceDateChange());
    this.events.subscribe('db:completed', () => this.passCompleted());
  }

  private async noteRaceDateChange(): Promise<void> {
    this.raceDateChanged = true;
    // Else the compare view of the new race card would be empty.
    await this.db.getRaceHorseAlertFromServer('AppComponent:RaceDateChangeEvent', true, -9999, true);
  }

  private async passCompleted(): Promise<void> {
    if (!this.newRaceCardPromptShown && this.server.isConnected()) {
      this.showNewRaceCardPrompt().catch((error) => console.warn('[showNewRaceCardPrompt]', error));
    }
    if (!this.raceDateChanged) return;
    this.raceDateChanged = false;
    // The last pass may end after the sign-out that cut it short.
    if (!this.loginProvider.isSignedIn()) return;
    this.db.showNewRaceCardIcon = false;
    this.loginProvider.sleepChecker();
    const page = this.navParams.currentStack()?.route;
    // The race cards react by themselves, and a start decides alone where it leads.
    if (page === StacksRoute.RaceCards || this.loginProvider.getPostLoginState()) return;
    // Whoever stays finds the new meeting on the way back.
    if (!(await this.navParams.mayLeaveAll())) return;
    await this.raceCards.checkNewRaceCard().catch((error) => console.warn('[checkNewRaceCard]', error));
    await this.navParams.navigateRoot(`/${StacksRoute.RaceCards}`, { state: {} });
  }

  private async showNewRaceCardPrompt(): Promise<void> {
    await this.raceCards.checkNewRaceCard();
    const { hasNewRaceCard } = this.raceCards;
    const line = `[DBSyncDebugging][showNewRaceCardPrompt] hasNewRaceCard: ${hasNewRaceCard}`;
    this.server.systemLog(-5, line, ClientDbError.DebugInfo).catch(() => undefined);
    if (!hasNewRaceCard || !Util.isDbSyncPaused(this.storage)) return;
    // The old meeting stays on screen meanwhile, and must not take in the odds of the new one.
    this.odds.unSubscribeOddsEvent();
    await this.syncDbManager.loadNewRaceCards(false);
    this.newRaceCardPromptShown = true;
    // Whoever stays may be in the middle of a meeting.
    if (!this.db.newRaceCardUpdate) this.odds.subscribeOddsEvent('showNewRaceCardPrompt');
  }
}
