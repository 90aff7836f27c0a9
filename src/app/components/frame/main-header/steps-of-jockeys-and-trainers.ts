import { inject, Injectable } from '@angular/core';
import { CustomNavParamService } from '#app/providers/navigation/page-stack/go-to-page';
import { JockeyTainerViewType, StackChildrenType } from '#app/util/enums/index';
import { headerHost } from './header-host';

/** What Back restores on the jockey and trainer page: a switch's value as a number. */
export interface JockeyTrainerStepParam {
  tab: number;
  selectedRaceId: number;
}

/** The switches of the jockey and trainer page, which stand in its header. Back undoes each of them. */
@Injectable()
export class JockeyTrainerSwitches {
  private readonly host = headerHost();
  private readonly navParams = inject(CustomNavParamService);

  toggleJockeyTable(): void {
    const { host } = this;
    this.setDefaultJockeyTable();
    host.selectedJockyTrainerTable = other(host.selectedJockyTrainerTable, [0, 1]);
    this.record(StackChildrenType.JT_JockeyTable, host.selectedJockyTrainerTable);
    host.selectJockTrainerTableEvent.emit(host.selectedJockyTrainerTable);
  }

  toggleJockeyView(): void {
    const { host } = this;
    const { Simple, Detailed } = JockeyTainerViewType;
    this.setDefaultMobileViewMode();
    host.selectedJockyTrainerView = other(host.selectedJockyTrainerView, [Simple, Detailed]);
    this.record(StackChildrenType.JT_ViewMode, host.selectedJockyTrainerView);
    host.selectJockTrainerViewEvent.emit(host.selectedJockyTrainerView);
  }

  toggleJockeyTableOder(): void {
    const { host } = this;
    this.setDefaultOrder();
    host.isJockeyChallenge = !host.isJockeyChallenge;
    this.record(StackChildrenType.JT_Order, Number(host.isJockeyChallenge));
    host.JockyTrainerOrderChanged.emit(host.isJockeyChallenge);
  }

  selectFilter(filter: number): void {
    const { host } = this;
    if (filter === host.selectedFilter) return;
    this.setDefaultViewMode();
    host.selectedFilter = filter;
    this.record(StackChildrenType.JT_Filter, filter);
    host.filterChanged.emit(filter);
  }

  setDefaultJockeyTable(): void {
    this.recordFirst(StackChildrenType.JT_JockeyTable, this.host.selectedJockyTrainerTable);
  }

  setDefaultMobileViewMode(): void {
    this.recordFirst(StackChildrenType.JT_ViewMode, this.host.selectedJockyTrainerView);
  }

  setDefaultOrder(): void {
    this.recordFirst(StackChildrenType.JT_Order, Number(this.host.isJockeyChallenge));
  }

  setDefaultViewMode(): void {
    this.recordFirst(StackChildrenType.JT_Filter, this.host.selectedFilter);
  }

  /** Before the first change of its kind: the value that Back returns to in the end. */
  private recordFirst(type: StackChildrenType, tab: number): void {
    if (this.navParams.currentStack()?.children.at(-1)?.type !== type) this.record(type, tab);
  }

  private record(type: StackChildrenType, tab: number): void {
    const payload: JockeyTrainerStepParam = { tab, selectedRaceId: this.host.selectedRaceId };
    void this.navParams.setStackChildren(type, { payload });
  }
}

/** The other one of the two; a value that is neither stays. */
function other<T>(value: T, [one, two]: readonly [T, T]): T {
  return value === one ? two : value === two ? one : value;
}
