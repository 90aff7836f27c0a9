import { inject, Injectable } from '@angular/core';
import { BriefNotice } from '#app/providers/notices/brief-notice/brief-notice';
import { DbProvider } from '#app/providers/data/db';
import { Constants } from '#app/util/constants';
import { members } from '#app/util/enums/enum';
import { StatComponent } from '#app/util/enums/index';

const ALL = members(StatComponent).map(({ value }) => value);
const { PARAM_STATS_TABLES_ORDER: ORDER, PARAM_STATS_HIDDEN_TABLES: HIDDEN } = Constants;

/**
 * Which tables the user wants on top and which ones hidden. Both follow to other devices: the order as "4,1:0,2,3,…",
 * with the pinned tables before the colon, the hidden ones as "2,9".
 */
@Injectable()
export class TableArrangement {
  private readonly db = inject(DbProvider);
  private readonly notice = inject(BriefNotice);

  private pinned: StatComponent[] = [];
  private others: StatComponent[] = [...ALL];
  private hidden = new Set<StatComponent>();
  /** What is stored is known. Until then nothing may be written over it. */
  private isRead = false;
  /** All tables, from the top. Unset before the first reading. */
  tables?: readonly StatComponent[];

  isPinned(table: StatComponent): boolean {
    return this.pinned.includes(table);
  }

  isHidden(table: StatComponent): boolean {
    return this.hidden.has(table);
  }

  /** Also what was chosen on another device meanwhile. Unreadable, it leaves the tables as they are. */
  async load(): Promise<void> {
    try {
      const [order, hidden] = [await this.db.findClientParam(ORDER), await this.db.findClientParam(HIDDEN)];
      const [pinned = '', others = ''] = (order ?? '').split(':');
      this.pinned = tablesIn(pinned);
      // A table that the text does not name stands at the end, not out of reach.
      this.others = [...new Set([...tablesIn(others), ...ALL])].filter((table) => !this.isPinned(table));
      this.hidden = new Set(tablesIn(hidden ?? ''));
      this.isRead = true;
      if (!order) void this.keepFirstOrder();
    } catch (error) {
      console.error('[TableArrangement.load]', error);
    }
    this.arrange();
  }

  /** Pins the table on top of all; or puts it back, below those that stay pinned. */
  changeOrder(table: StatComponent): Promise<void> {
    return this.change(ORDER, () => {
      const without = (tables: readonly StatComponent[]) => tables.filter((other) => other !== table);
      const { pinned, others } = this;
      if (this.isPinned(table)) [this.pinned, this.others] = [without(pinned), [table, ...others]];
      else [this.pinned, this.others] = [[table, ...pinned], without(others)];
      this.arrange();
      return this.order;
    });
  }

  toggle(table: StatComponent): Promise<void> {
    return this.change(HIDDEN, () => {
      if (!this.hidden.delete(table)) this.hidden.add(table);
      return ALL.filter((other) => this.isHidden(other)).join();
    });
  }

  /**
   * What a first visit shows stays the user's order, whatever a later version begins with. The later of two orders wins,
   * so this one waits until the server has told what was chosen on other devices; without it, for the next visit.
   */
  private async keepFirstOrder(): Promise<void> {
    try {
      await this.db.updateClientDb2Server('statsFirstOrder');
      if (!this.db.isSyncClientDb || (await this.db.findClientParam(ORDER))) return;
      // As it is by now: the user may have pinned a table meanwhile.
      await this.db.updateClientParam(ORDER, this.order);
    } catch (error) {
      console.error('[TableArrangement.keepFirstOrder]', error);
    }
  }

  private get order(): string {
    return `${this.pinned.join()}:${this.others.join()}`;
  }

  /** On screen at once; then stored. */
  private async change(name: string, alter: () => string): Promise<void> {
    if (!this.isRead) await this.load();
    const text = alter();
    if (!this.isRead || !(await this.db.updateClientParam(name, text)))
      await this.notice.say('statTablesNotStored');
  }

  private arrange(): void {
    this.tables = [...this.pinned, ...this.others];
  }
}

/** What names no table is passed over. */
function tablesIn(text: string): StatComponent[] {
  const codes = text.split(',').map((code) => (/^\d+$/.test(code) ? Number(code) : -1));
  return [...new Set(codes)].flatMap((code) => ALL.filter((table) => table === code));
}
