import { inject, Injectable } from '@angular/core';
import { FIRST_ODD_SETTINGS } from '#protocol/schema/index';
import { DbProvider } from '#app/providers/data/db';
import { type OddSettings } from '#app/providers/data/user-data/queries/odds-settings';
import { OddsChangeProvider } from '#app/providers/odds/odds-engine/odds-engine';
import { WebSocketService } from '#app/services/web-socket.service';
import { Constants } from '#app/util/constants';

/** What holds for both sets of limits. */
export interface AlertSigns {
  /** The final odds come up when a race starts. */
  oddAlertFinal: boolean;
  oddAlertVibration: boolean;
}

/** When, and how, the user wants to hear of odds: kept on the device, from where it follows them to the others. */
@Injectable({ providedIn: 'root' })
export class AlertChoices {
  private readonly db = inject(DbProvider);
  private readonly odds = inject(OddsChangeProvider);
  private readonly server = inject(WebSocketService);

  /** The set of the race day, 0, or of the night before, 1. Rejects when it cannot be known. */
  async getSet(type: number): Promise<OddSettings> {
    return (await this.db.getOddSetting(type)) ?? { ...firstSet(type), ...(await this.askServer(type)) };
  }

  async getSigns(): Promise<AlertSigns> {
    const [final, vibration] = await Promise.all([
      this.db.getClientParam(Constants.CLIENT_PARAM_ODD_ALERT_FINAL),
      this.db.getClientParam(Constants.CLIENT_PARAM_ODD_ALERT_VIBRATION),
    ]);
    return { oddAlertFinal: final === 'true', oddAlertVibration: vibration === 'true' };
  }

  /** Rejects unless everything is stored. The odds are judged by it at once; the upload follows by itself. */
  async save(sets: readonly OddSettings[], signs?: AlertSigns): Promise<void> {
    for (const set of sets) await this.db.updateOddSettings({ ...set }, set.Type);
    if (signs) {
      await this.store(Constants.CLIENT_PARAM_ODD_ALERT_FINAL, signs.oddAlertFinal);
      await this.store(Constants.CLIENT_PARAM_ODD_ALERT_VIBRATION, signs.oddAlertVibration);
    }
    void this.odds.applyOddSettings();
  }

  private async store(name: string, isOn: boolean): Promise<void> {
    if (!(await this.db.updateClientParam(name, isOn))) throw new Error(`"${name}" is not stored.`);
  }

  /** What the server knows of a set that this device lacks. */
  private async askServer(type: number): Promise<Partial<OddSettings>> {
    const reply = (await this.server.getOddsSetting()) as { OddSettings?: Partial<OddSettings>[] };
    return reply.OddSettings?.find((set) => set.Type === type) ?? {};
  }
}

/** What every user starts with. */
export function firstSet(type: number): OddSettings {
  return {
    ...FIRST_ODD_SETTINGS[type === 1 ? 1 : 0],
    WMaxDividend: 0,
    PMaxDividend: 0,
    QMaxDividend: 0,
    QpMaxDividend: 0,
    WinAlert: 1,
    PlaceAlert: 1,
    QuinellaAlert: 1,
    QuinellaPlaceAlert: 1,
    Sound: 1,
    OddAlertWMinBetAmount: 0,
    OddAlertPMinBetAmount: 0,
    OddAlertQMinBetAmount: 0,
    OddAlertQpMinBetAmount: 0,
    AllUpAlertFinal: 0,
    AllUpAlertWMinBetAmount: 0,
    AllUpAlertPMinBetAmount: 0,
    AllUpAlertQMinBetAmount: 0,
    AllUpAlertQpMinBetAmount: 0,
  };
}
