/*
 * Ranks the runners by their best finish time or best last section at the distance, and shows
 * below the figures the run in which the time was set. `FastestTable` does the work: it reads the
 * runs, joins each to its form record and sorts them. A concrete table says which query to read,
 * which time ranks the rows and which column comes first. Both share the two column definitions.
 */
import { Component, Directive } from '@angular/core';
import { inOrder } from '#app/components/statistics/statistics-table/in-order';
import {
  RUNNER_TABLE_PARTS,
  RunnerTable,
  type StatColumn,
} from '#app/components/statistics/statistics-table/runner-table';
import { type HorseFormRecord } from '#app/model/horse-form-record';
import { type FastestRun } from '#app/providers/data/racing-data/queries/race-statistics';
import { Constants } from '#app/util/constants';
import { StatComponent } from '#app/util/enums/index';
import { Util } from '#app/util/util';

interface FastestRunRow extends FastestRun {
  /** Missing on a horse without a time at the distance. */
  record?: HorseFormRecord;
}

/** The runners by their best time at the distance, each with the run in which it was set. */
@Directive()
abstract class FastestTable extends RunnerTable<FastestRunRow> {
  /**
   * Ranks the rows, the shortest time first. It has to match the query of `readRuns` and the
   * column marked `isMain`.
   */
  protected abstract readonly best: 'SelfTotalTime' | 'SelfLastSectionTime';
  protected abstract readRuns(): Promise<FastestRun[]>;

  protected async read(): Promise<FastestRunRow[]> {
    const runs = await this.readRuns();
    // A horse without a time has a null ID here; `?? []` drops it, so that no null goes into the
    // query. Its row stays, with `record` undefined.
    const records = await this.db.getFormRecords(runs.flatMap(({ RecordRaceHorseID: id }) => id ?? []));
    const rows = runs.map((run) => ({
      ...run,
      record: records.find(({ RaceHorseID }) => RaceHorseID === run.RecordRaceHorseID),
    }));
    // None of the columns has an `order`, so the base class leaves the rows as they come from
    // here. `Util.isNoValue` replaces the default of `inOrder`, which takes just null for missing;
    // missing times go last.
    return inOrder(rows, [this.best], Util.isNoValue);
  }

  /** English headings have no room for it. */
  override distance(): string {
    return Constants.isEnglish() ? '' : this.raceDistance;
  }

  protected override runOf({ record }: FastestRunRow): HorseFormRecord | undefined {
    return record;
  }

  protected override absenceOf({ RecordRaceHorseID }: FastestRunRow): string {
    return RecordRaceHorseID === null ? 'noTimeAtDistance' : '';
  }
}

const finishTime: StatColumn<FastestRunRow> = {
  head: 'raceCardStatConcludingTimeMobile',
  // An empty text becomes null, because the base class looks for null to tell whether anybody has
  // a figure.
  value: ({ SelfTotalTime }) => Util.convertTime(SelfTotalTime) || null,
};
const lastSection: StatColumn<FastestRunRow> = {
  head: 'statLastSection',
  value: ({ SelfLastSectionTime }) => Util.convertTime(SelfLastSectionTime) || null,
};

@Component({
  selector: 'stat-same-dist-fastest-finish-time',
  imports: RUNNER_TABLE_PARTS,
  templateUrl: '../statistics-table/runner-table.html',
  styleUrl: '../statistics-table/runner-table.scss',
})
export class StatSameDistFastestFinishTimeComponent extends FastestTable {
  readonly id = StatComponent.SameDistFastestFinishTime;
  protected readonly best = 'SelfTotalTime';
  /**
   * The spread makes a copy: `isMain` set on the shared column would enlarge it in the other table
   * too.
   */
  override readonly columns = [{ ...finishTime, isMain: true }, lastSection];

  protected readRuns(): Promise<FastestRun[]> {
    return this.db.getFastestFinishTimes(this.raceId);
  }
}

@Component({
  selector: 'stat-same-dist-fastest-last-section',
  imports: RUNNER_TABLE_PARTS,
  templateUrl: '../statistics-table/runner-table.html',
  styleUrl: '../statistics-table/runner-table.scss',
})
export class StatSameDistFastestLastSectionComponent extends FastestTable {
  readonly id = StatComponent.SameDistFastestLastSection;
  protected readonly best = 'SelfLastSectionTime';
  override readonly columns = [{ ...lastSection, isMain: true }, finishTime];

  protected readRuns(): Promise<FastestRun[]> {
    return this.db.getFastestLastSections(this.raceId);
  }
}
