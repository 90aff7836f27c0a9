/*
 * Shows one batch of a trial day and keeps the chosen day, the batch on show and the list of
 * batches in step. A choice of day goes through the database, whereas a tap on a batch takes
 * effect at once from the list already read. selectedDay and barrierTrialID hold what was chosen;
 * each load works out from them what to ask for, and writes back what it found.
 */
import { Component, inject, type OnInit } from '@angular/core';
import { IonContent, IonHeader, IonTitle, IonToolbar } from '#app/platform/kit';
import { TranslatePipe } from '@ngx-translate/core';
import { NotReadComponent } from '#app/components/controls/not-read/not-read.component';
import { BackButtonComponent } from '#app/components/controls/back-button/back-button.component';
import { AutoHideHeaderPage } from '#app/baseClasses/auto-hide-header.page';
import { DayChooserComponent } from '#app/components/controls/day-chooser/day-chooser.component';
import { type BarrierTrialBatch } from '#app/model/barrier-trial';
import { DbProvider } from '#app/providers/data/db';
import { openedWith } from '#app/providers/navigation/page-stack/go-to-page';
import { type BarrierTrialParams } from '#app/providers/records/barrier-trial-opener/barrier-trial-opener';
import { LatestRequest } from '#app/util/latest-request';
import { BarrierTrialTableComponent } from './barrier-trial-table/barrier-trial-table.component';
import { TrialBatchTabsComponent } from './trial-batch-tabs.component';
import { daysToChoose, idOf, type TrialDay } from './trial-days';
import { TrialHeadComponent } from './trial-head.component';

/** The batches of a trial day, one at a time. */
@Component({
  selector: 'page-barrier-trial',
  imports: [
    NotReadComponent,
    BackButtonComponent,
    BarrierTrialTableComponent,
    DayChooserComponent,
    IonContent,
    IonHeader,
    IonTitle,
    IonToolbar,
    TranslatePipe,
    TrialBatchTabsComponent,
    TrialHeadComponent,
  ],
  templateUrl: './barrier-trials.page.html',
  styleUrl: './barrier-trials.page.scss',
})
export class BarrierTrialPage extends AutoHideHeaderPage implements OnInit {
  private readonly db = inject(DbProvider);

  private readonly param = openedWith<BarrierTrialParams>();
  protected readonly selectedHorseId = this.param('selectedHorseId') ?? -1;
  /** The batch to show; -1 leaves the choice to the day. */
  private barrierTrialID = this.param('barrierTrialID') ?? -1;

  protected days: TrialDay[] = [];
  /** What the chooser says. The batches follow a moment later. */
  protected selectedDay?: TrialDay;
  protected barrierTrial: BarrierTrialBatch | null = null;
  protected barrierTrialList: BarrierTrialBatch[] = [];
  protected readonly reading = new LatestRequest();

  constructor() {
    super();
    for (const topic of ['db:updated', 'userSettings:changeLanguage', 'dataChanged:horse'] as const)
      this.shown.on(topic, () => this.loadBarrierTrial());
  }

  ngOnInit(): void {
    void this.loadBarrierTrial();
  }

  /** Nothing of one day stands under the name of another. */
  protected get isShown(): boolean {
    // The chosen day changes before its batches arrive, so both are compared by date and course: a
    // batch of '2026-01-07 0' no longer counts as shown once '2026-01-14 0' is chosen, until the
    // load brings a batch of that day.
    return !!this.barrierTrial && idOf(this.barrierTrial) === this.selectedDay?.id;
  }

  protected changeTrialDate(day: TrialDay): void {
    this.selectedDay = day;
    // The ID of the batch left behind would otherwise go into the query along with the new day.
    this.barrierTrialID = -1;
    void this.loadBarrierTrial();
  }

  protected changeBatchNo(batch: BarrierTrialBatch): void {
    this.barrierTrial = batch;
    this.barrierTrialID = batch.BarrierTrialID;
  }

  protected loadBarrierTrial(): Promise<boolean> {
    return this.reading.run(
      async () => {
        const days = daysToChoose(await this.db.getBarrierTrialDays());
        // A day already chosen wins. Without one, an opening with no batch takes the last day of
        // the list, while an opening with, say, batch 57 leaves the day undefined, so that the
        // batch is asked for by its ID alone.
        const day = this.selectedDay ?? (this.barrierTrialID < 0 ? days.at(-1) : undefined);
        const header = await this.db.getBarrierTrialHeader(
          this.barrierTrialID,
          day?.TrialDate,
          day?.RaceCourse,
        );
        return { days, ...header };
      },
      ({ days, barrierTrial, barrierTrialList }) => {
        // A tap on another batch may have come in the meantime.
        const tapped = barrierTrialList.find(({ BarrierTrialID }) => BarrierTrialID === this.barrierTrialID);
        // The ID is compared after the read, so a batch tapped during it stays if the fresh list
        // has it; otherwise the one the database returned is taken.
        const shown = tapped ?? barrierTrial;
        Object.assign(this, { days, barrierTrialList, barrierTrial: shown });
        // If no batch was found, the chosen day stays as it was.
        this.selectedDay = days.find(({ id }) => shown && id === idOf(shown)) ?? this.selectedDay;
        this.barrierTrialID = shown?.BarrierTrialID ?? -1;
      },
    );
  }
}
