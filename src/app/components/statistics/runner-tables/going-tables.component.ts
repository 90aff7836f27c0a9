/*
 * Shows the places of each runner on firm or on yielding going, with boxes for races here and
 * abroad. `read` fetches both kinds at once, and `counted` then picks the ticked ones, adds them
 * up to one row a horse and has the rates worked out. A tap on a box therefore counts again from
 * the records in memory. No `orderKey` is set, so a new visit begins with the win order.
 */
import { Component, Directive } from '@angular/core';
import { placeColumns } from '#app/components/statistics/statistics-table/place-columns';
import { RUNNER_TABLE_PARTS, RunnerTable } from '#app/components/statistics/statistics-table/runner-table';
import { type StatBox } from '#app/components/statistics/statistics-table/statistics-table';
import { type RaceHorseTrackConditionResult as GoingRecord } from '#app/providers/data/racing-data/queries/going-records';
import { withRates } from '#app/providers/data/racing-data/queries/statistics-row';
import { Constants } from '#app/util/constants';
import { StatComponent } from '#app/util/enums/index';

/** What each runner has done on such a going, here, abroad or both. */
@Directive()
abstract class GoingTable extends RunnerTable<GoingRecord> {
  /**
   * Passed to the query as it is: 0 for the firm table, 1 for the yielding one.
   */
  protected abstract readonly isYielding: 0 | 1;
  /** Of races here and of those abroad. */
  protected abstract readonly keys: readonly [string, string];

  override readonly columns = placeColumns<GoingRecord>();

  protected read(): Promise<GoingRecord[]> {
    return this.db.getRaceHorseTrackConditionResult(this.raceId, this.isYielding);
  }

  /** One row a runner, of the places and goings that are ticked. */
  protected override counted(records: readonly GoingRecord[]): GoingRecord[] {
    const [local, overseas] = this.keys;
    const rows = new Map<number, GoingRecord>();
    for (const record of records) {
      // Whatever is not exactly "local" falls under the overseas box.
      if (!this.isTicked(record.Location === 'local' ? local : overseas)) continue;
      const row = rows.get(record.HorseID);
      // A second record of the horse makes a new object. The records read must stay unchanged,
      // since the next tap on a box counts from them again.
      rows.set(record.HorseID, row ? sumOf(row, record) : record);
    }
    return [...rows.values()].map(withRates);
  }

  /**
   * The inherited way reads from the database again, which is needless where `read` does not
   * depend on the boxes.
   */
  protected override recount(): void {
    this.arrange();
  }
}

/**
 * 1-0-2 in 5 and 0-1-0 in 3 make 1-1-2 in 8. All other fields come from `a`, its rates included,
 * so `withRates` has to run after the sum.
 */
function sumOf(a: GoingRecord, b: GoingRecord): GoingRecord {
  return {
    ...a,
    FirstPosCount: a.FirstPosCount + b.FirstPosCount,
    SecondPosCount: a.SecondPosCount + b.SecondPosCount,
    ThirdPosCount: a.ThirdPosCount + b.ThirdPosCount,
    RaceCount: a.RaceCount + b.RaceCount,
  };
}

const boxesOf = ([local, overseas]: readonly [string, string]): StatBox[] => [
  { key: local, label: 'statLocal' },
  { key: overseas, label: 'statOverseas' },
];

@Component({
  selector: 'stat-going-firm',
  imports: RUNNER_TABLE_PARTS,
  templateUrl: '../statistics-table/runner-table.html',
  styleUrl: '../statistics-table/runner-table.scss',
})
export class StatGoingFirmComponent extends GoingTable {
  readonly id = StatComponent.GoingFirm;
  override readonly note = 'statGoingFirmNote';
  protected readonly isYielding = 0;
  protected readonly keys = [
    Constants.STORAGE_KEY_GOING_FIRM_LOCAL_FILTER,
    Constants.STORAGE_KEY_GOING_FIRM_OVERSEAS_FILTER,
  ] as const;
  /**
   * Must stand below `keys`: fields are set in the order of the class, and `boxesOf` would fail on
   * an undefined pair.
   */
  override readonly boxes = boxesOf(this.keys);
}

@Component({
  selector: 'stat-going-yielding',
  imports: RUNNER_TABLE_PARTS,
  templateUrl: '../statistics-table/runner-table.html',
  styleUrl: '../statistics-table/runner-table.scss',
})
export class StatGoingYieldingComponent extends GoingTable {
  readonly id = StatComponent.GoingYielding;
  override readonly note = 'statGoingYieldingNote';
  protected readonly isYielding = 1;
  protected readonly keys = [
    Constants.STORAGE_KEY_GOING_YIELDING_LOCAL_FILTER,
    Constants.STORAGE_KEY_GOING_YIELDING_OVERSEAS_FILTER,
  ] as const;
  override readonly boxes = boxesOf(this.keys);
}
