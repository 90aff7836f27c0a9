import { inject, Injectable, type Type } from '@angular/core';
import { filter, firstValueFrom } from 'rxjs';
import { type FinalOddsReply } from '#protocol/odds-replies';
import { type LastOdds } from '#app/model/last-odds';
import { DbProvider } from '#app/providers/data/db';
import { LoginProvider } from '#app/providers/lifecycle/login/login';
import { type NavModal, NavModalController } from '#app/providers/navigation/nav-modal/nav-modal';
import { NotesOpener } from '#app/providers/notes/notes-opener/notes-opener';
import { AlertChoices } from '#app/providers/odds/alert-choices/alert-choices';
import { MoveAlerts } from '#app/providers/odds/move-alerts/move-alerts';
import { OddsChangeProvider } from '#app/providers/odds/odds-engine/odds-engine';
import { settingsFor } from '#app/providers/odds/odds-engine/sharp-moves';
import { PoolType } from '#app/util/enums/odds';
import { inColoursOfUser } from './colours-of-final-odds';
import { AllUpHotMoneyNotificationPage } from './huge-bets.page';
import { RaceFinalPopoverPage } from './final-odds.page';

/** The most lines that a notice has. */
const LIMIT = 10;

const LEAST_ALL_UP = {
  [PoolType.Dividend_Win]: 'AllUpAlertWMinBetAmount',
  [PoolType.Dividend_Place]: 'AllUpAlertPMinBetAmount',
  [PoolType.Dividend_Quinella]: 'AllUpAlertQMinBetAmount',
  [PoolType.Dividend_QuinellaPlace]: 'AllUpAlertQpMinBetAmount',
} as const;

/** When a race starts: how it came to its final odds, then where the big money went, each if the user wants it. */
@Injectable({ providedIn: 'root' })
export class RaceStartNotices {
  private readonly db = inject(DbProvider);
  private readonly odds = inject(OddsChangeProvider);
  private readonly choices = inject(AlertChoices);
  private readonly alerts = inject(MoveAlerts);
  private readonly modals = inject(NavModalController);
  private readonly notes = inject(NotesOpener);
  private readonly login = inject(LoginProvider);
  /** The race that started last, and what is open of it. */
  private raceId?: number;
  private opened?: NavModal;

  async show({ raceId, finalOdds }: FinalOddsReply): Promise<void> {
    this.raceId = raceId;
    // Whoever comes back to the phone finds the last race alone.
    await this.opened?.close();
    const race = await this.db.getRaceFinal(raceId);
    // The unattended run would stand still behind a dialog.
    if (!race || this.modals.autoNavStarted) return;
    const { oddAlertFinal } = await this.choices.getSigns();
    if (oddAlertFinal && finalOdds.length && (await this.isNews(raceId))) {
      const coloured = finalOdds.map((odds) => inColoursOfUser(odds, this.odds));
      const raceFinal = { ...race, RaceClass: race.Class, finalOdds: coloured };
      await this.open(RaceFinalPopoverPage, { raceFinal, limit: LIMIT });
    }
    const allUpFinalData = await this.bigMoves(raceId);
    if (allUpFinalData.length && (await this.isNews(raceId)))
      await this.open(AllUpHotMoneyNotificationPage, {
        raceNum: race.RaceNum,
        race,
        allUpFinalData,
        limit: LIMIT,
      });
  }

  /**
   * No other race has started since, and this one has no result yet. Whoever writes a note is asked when it is done: the
   * next words would go to the notice. A sign-out closes the first notice, too, and the second must not follow it.
   */
  private async isNews(raceId: number): Promise<boolean> {
    await firstValueFrom(this.notes.isOpen.pipe(filter((isOpen) => !isOpen)));
    const isOver = this.odds.races.find(({ RaceID }) => RaceID === raceId)?.IsOver;
    return raceId === this.raceId && !isOver && this.login.isSignedIn();
  }

  /**
   * The moves behind which there was more than the user's least amount, the most money first. Those of a runner that was
   * scratched since say nothing of this race.
   */
  private async bigMoves(raceId: number): Promise<LastOdds[]> {
    const sets = await Promise.all([this.choices.getSet(0), this.choices.getSet(1)]);
    const isBig = ({ poolType, betMoney, time }: LastOdds) => {
      const set = sets[settingsFor(this.odds, raceId, time)];
      const least = set[LEAST_ALL_UP[poolType as keyof typeof LEAST_ALL_UP]];
      return !!set.AllUpAlertFinal && betMoney * 1000 >= least;
    };
    const raceIdx = this.odds.getRaceNumFromID(raceId) - 1;
    const wins = this.odds.racesOdds[raceIdx]?.oddW ?? [];
    const runs = ({ horseNum1, horseNum2 }: LastOdds) =>
      [horseNum1, horseNum2].every((num) => !wins[Number(num) - 1]?.scratched);
    const moves = this.odds.racesOddsKeyRecords[raceIdx]?.odd ?? [];
    return moves.filter((move) => isBig(move) && runs(move)).sort((a, b) => b.betMoney - a.betMoney);
  }

  /** Resolves when the user has closed it. */
  private async open(page: Type<unknown>, params: Record<string, unknown>): Promise<void> {
    const modal = await this.modals.create(page, params, { cssClass: 'raceStartNotice' });
    this.opened = modal;
    await modal.present();
    void this.choices.getSet(0).then((set) => this.alerts.ring(set));
    await modal.onDidDismiss();
    this.opened = undefined;
  }
}
