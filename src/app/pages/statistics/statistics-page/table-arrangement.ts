import { inject, Injectable } from '@angular/core';
import { BriefNotice } from '#app/providers/notices/brief-notice/brief-notice';
import { DbProvider } from '#app/providers/data/db';
import { Constants } from '#app/util/constants';
import { type StatComponent } from '#app/util/enums/index';
import { LatestRequest } from '#app/util/latest-request';
import { OneAtATime } from '#app/util/one-at-a-time';
import { ALL_TABLES, type OrderOfTables, readOrder, tablesIn, textOfOrder } from '#app/util/order-of-tables';

const { PARAM_STATS_TABLES_ORDER: ORDER, PARAM_STATS_HIDDEN_TABLES: HIDDEN } = Constants;

interface Arrangement extends OrderOfTables {
  hidden: readonly StatComponent[];
}

/** Which tables the user wants on top and which ones hidden. Both follow to other devices. */
@Injectable()
export class TableArrangement {
  private readonly db = inject(DbProvider);
  private readonly notice = inject(BriefNotice);
  private readonly reading = new LatestRequest();
  private readonly firstOrder = new OneAtATime(() => this.keepFirstOrder());
  /** Each change is made to what the one before has left. */
  private readonly changes = new OneAtATime(async () => {});

  private shown: Arrangement = { ...readOrder(''), hidden: [] };
  /** All tables, from the top. Unset before the first reading. */
  tables?: readonly StatComponent[];

  isPinned(table: StatComponent): boolean {
    return this.shown.pinned.includes(table);
  }

  isHidden(table: StatComponent): boolean {
    return this.shown.hidden.includes(table);
  }

  /** Also what was chosen on another device meanwhile. Unreadable, it leaves the tables as they are. */
  async load(): Promise<void> {
    await this.reading.run(
      () => this.changes.inTurn(() => this.read()),
      (stored) => this.show(stored),
    );
    this.tables ??= ALL_TABLES;
  }

  /** Pins the table on top of all; or puts it back, below those that stay pinned. */
  changeOrder(table: StatComponent): Promise<void> {
    const isPinned = !this.isPinned(table);
    return this.change(ORDER, textOfOrder, (former) => {
      const [pinned, others] = [former.pinned, former.others].map((all) =>
        all.filter((one) => one !== table),
      );
      return isPinned
        ? { ...former, pinned: [table, ...pinned!], others: others! }
        : { ...former, pinned: pinned!, others: [table, ...others!] };
    });
  }

  toggle(table: StatComponent): Promise<void> {
    const isHidden = !this.isHidden(table);
    return this.change(
      HIDDEN,
      ({ hidden }) => hidden.join(),
      (former) => ({
        ...former,
        hidden: ALL_TABLES.filter((one) => (one === table ? isHidden : former.hidden.includes(one))),
      }),
    );
  }
  /** On screen at once. What is stored by then may have come from another device, and keeps all else that it says. */
  private async change(
    name: string,
    textOf: (arrangement: Arrangement) => string,
    alter: (former: Arrangement) => Arrangement,
  ): Promise<void> {
    // What is on its way lacks this change.
    this.reading.drop();
    this.show(alter(this.shown));
    const store = async () => this.db.updateClientParam(name, textOf(alter(await this.read())));
    const isStored = await this.changes.inTurn(store).catch((error) => {
      console.error('[TableArrangement.change]', error);
      return false;
    });
    if (!isStored) await this.notice.say('statTablesNotStored');
    await this.load();
  }

  private async read(): Promise<Arrangement> {
    const [order, hidden] = [await this.db.findClientParam(ORDER), await this.db.findClientParam(HIDDEN)];
    if (!order) void this.firstOrder.run();
    return { ...readOrder(order ?? ''), hidden: tablesIn(hidden ?? '') };
  }

  private show(arrangement: Arrangement): void {
    this.shown = arrangement;
    this.tables = [...arrangement.pinned, ...arrangement.others];
  }

  /**
   * What a first visit shows stays the user's order, whatever a later version begins with. The later of two orders wins,
   * so this one waits until the server has told what was chosen on other devices; without it, for the next visit.
   */
  private async keepFirstOrder(): Promise<void> {
    try {
      await this.db.updateClientDb2Server('statsFirstOrder');
      if (!this.db.isSyncClientDb) return;
      await this.changes.inTurn(async () => {
        if (!(await this.db.findClientParam(ORDER)))
          await this.db.updateClientParam(ORDER, textOfOrder(readOrder('')));
      });
    } catch (error) {
      console.error('[TableArrangement.keepFirstOrder]', error);
    }
  }
}
