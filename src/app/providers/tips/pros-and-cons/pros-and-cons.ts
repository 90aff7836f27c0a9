import { inject, Injectable } from '@angular/core';
import { type FinesseAlert, type FinesseCollection } from '#app/model/pros-and-cons';
import { DbProvider } from '#app/providers/data/db';
import { FINESSE_CATEGORIES, finesseCategoryOf } from '#app/util/constants/pros-and-cons-categories';
import { HorseFinesseLabels } from '#app/util/enums/pros-and-cons';
import { LatestRequest } from '#app/util/latest-request';

/**
 * What speaks for and against one runner, by category. Each view has its own, so that a horse opened over another
 * leaves that one's as it was.
 */
@Injectable()
export class FinesseCollectionProvider {
  private readonly db = inject(DbProvider);

  alerts: FinesseAlert[] = [];
  /** What is worth knowing, then what speaks for the runner. */
  alertCollectionPros: FinesseCollection[] = [];
  alertCollectionCons: FinesseCollection[] = [];
  hasAlertMessages = false;
  readonly reading = new LatestRequest();
  private runner = '';

  /** The former runner's go at once; those of the same one stay until the new are there. */
  async reloadFinesseData(raceID: number, horseID: number): Promise<void> {
    const runner = `${raceID}/${horseID}`;
    if (runner !== this.runner) this.take([]);
    this.runner = runner;
    await this.reading.run(
      () => this.db.getFinesseAlerts(raceID, horseID),
      (alerts) => this.take(alerts),
    );
  }

  private take(alerts: FinesseAlert[]): void {
    const ofType = (type: FinesseAlert['AlertType']) =>
      FINESSE_CATEGORIES.map(({ label }) => ({
        label,
        alertMsgs: alerts.filter(
          ({ AlertType, AlertGroup }) => AlertType === type && finesseCategoryOf(AlertGroup)?.label === label,
        ),
      }));
    const neutral = alerts.filter(({ AlertType }) => AlertType === 'Neutral');
    this.alerts = alerts;
    this.alertCollectionPros = [{ label: HorseFinesseLabels.Neutral, alertMsgs: neutral }, ...ofType('Pro')];
    this.alertCollectionCons = ofType('Con');
    this.hasAlertMessages = alerts.length > 0;
  }
}
