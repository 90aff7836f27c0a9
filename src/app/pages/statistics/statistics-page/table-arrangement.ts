import { inject, Injectable } from '@angular/core';
import { BriefNotice } from '#app/providers/notices/brief-notice/brief-notice';
import { DbProvider } from '#app/providers/data/db';
import { Constants } from '#app/util/constants';
import { type StatComponent } from '#app/util/enums/index';
import { LatestRequest } from '#app/util/latest-request';
import { ALL_TABLES, readOrder, tablesIn, textOfOrder } from '#app/util/order-of-tables';

const { PARAM_STATS_TABLES_ORDER: ORDER, PARAM_STATS_HIDDEN_TABLES: HIDDEN } = Constants;

/** Which tables the user wants on top and which ones hidden. Both follow to other devices. */
@Injectable()
export class TableArrangement {
  private readonly db = inject(DbProvider);
  private readonly notice = inject(BriefNotice);
  private readonly reading = new LatestRequest();

  private order = readOrder('');
  private hidden = new Set<StatComponent>();
  /** What is stored is known. Until then nothing may be written over it. */
  private isRead = false;
  /** The server, once for each visit: a failed exchange tells of news as well, and would be asked for without end. */
  private isAsked = false;
  /** All tables, from the top. Unset before the first reading. */
  tables?: readonly StatComponent[];

  isPinned(table: StatComponent): boolean {
    return this.order.pinned.includes(table);
  }

  isHidden(table: StatComponent): boolean {
    return this.hidden.has(table);
  }

  /** Also what was chosen on another device meanwhile. Unreadable, it leaves the tables as they are. */
  async load(): Promise<void> {
    await this.reading.run(
      async () => [await this.db.findClientParam(ORDER), await this.db.findClientParam(HIDDEN)],
      ([order, hidden]) => {
        this.order = readOrder(order ?? '');
        this.hidden = new Set(tablesIn(hidden ?? ''));
        this.isRead = true;
        if (!order && !this.isAsked) void this.keepFirstOrder();
      },
    );
    this.arrange();
  }

  /** Pins the table on top of all; or puts it back, below those that stay pinned. */
  changeOrder(table: StatComponent): Promise<void> {
    return this.change(ORDER, () => {
      const without = (tables: readonly StatComponent[]) => tables.filter((other) => other !== table);
      const { pinned, others } = this.order;
      this.order = this.isPinned(table)
        ? { pinned: without(pinned), others: [table, ...others] }
        : { pinned: [table, ...pinned], others: without(others) };
      this.arrange();
      return textOfOrder(this.order);
    });
  }

  toggle(table: StatComponent): Promise<void> {
    return this.change(HIDDEN, () => {
      if (!this.hidden.delete(table)) this.hidden.add(table);
      return ALL_TABLES.filter((other) => this.isHidden(other)).join();
    });
  }

  /**
   * What a first visit shows stays the user's order, whatever a later version begins with. The later of two orders wins,
   * so this one waits until the server has told what was chosen on other devices; without it, for the next visit.
   */
  private async keepFirstOrder(): Promise<void> {
    this.isAsked = true;
    try {
      await this.db.updateClientDb2Server('statsFirstOrder');
      if (!this.db.isSyncClientDb) return;
      if (await this.db.findClientParam(ORDER)) await this.load();
      // As it is by now: the user may have pinned a table meanwhile.
      else await this.db.updateClientParam(ORDER, textOfOrder(this.order));
    } catch (error) {
      console.error('[TableArrangement.keepFirstOrder]', error);
    }
  }

  /** On screen and on its way to the file at once: the app may end with the next tap. */
  private async change(name: string, alter: () => string): Promise<void> {
    if (!this.isRead) await this.load();
    // What is being read lacks this change.
    this.reading.drop();
    const text = alter();
    if (!this.isRead || !(await this.db.updateClientParam(name, text)))
      await this.notice.say('statTablesNotStored');
    await this.load();
  }

  private arrange(): void {
    this.tables = [...this.order.pinned, ...this.order.others];
  }
}
