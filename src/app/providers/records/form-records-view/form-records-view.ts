import { inject, Injectable } from '@angular/core';
import { ResponsiveProvider } from '#app/providers/base/responsive/responsive';
import { DbProvider } from '#app/providers/data/db';
import { UsageTrail } from '#app/providers/navigation/usage-trail/usage-trail';
import { Constants } from '#app/util/constants';
import { FILTER_MODE, VIEW_MODE } from '#app/util/enums/index';

/**
 * How a horse's form records are listed. The view follows the user to other devices; the filter lasts as long as the
 * page that provides this.
 */
@Injectable()
export class FormRecordsView {
  private readonly db = inject(DbProvider);
  private readonly responsive = inject(ResponsiveProvider);
  private readonly trail = inject(UsageTrail);

  filter: FILTER_MODE = FILTER_MODE.ALL;
  viewMode = this.firstView();
  private isChosen = false;
  /** Whether all trackwork between the runs is unfolded, or none. Until the user says so, it goes by the view. */
  areDaysOpen?: boolean;
  /** No run since: a tablet then shows these days in the simple view, too, and the first tap puts them away. */
  beginsWithDays = false;

  /** Whether any show. */
  get hasOpenDays(): boolean {
    return this.showsDays(this.beginsWithDays);
  }

  /** Whether the days between two runs show, or those since the latest run. */
  showsDays(areLatest: boolean): boolean {
    const isOpenAtFirst = this.viewMode !== VIEW_MODE.SUMMARY || (areLatest && !this.responsive.isMobile());
    return this.areDaysOpen ?? isOpenAtFirst;
  }

  toggleDays(): void {
    this.areDaysOpen = !this.hasOpenDays;
  }

  /** Shows another view than the user's own, which stays as it is stored. */
  begin(viewMode: VIEW_MODE): void {
    this.isChosen = true;
    this.viewMode = viewMode;
  }

  /** Takes over the view that the user chose last, here or elsewhere. */
  async load(): Promise<void> {
    const stored = await this.db.getClientParam(Constants.PARAM_HORSE_FORM_RECORD_VIEW_MODE);
    const isKnown = stored !== '' && VIEW_MODE[Number(stored)] !== undefined;
    if (isKnown && !this.isChosen) this.viewMode = Number(stored) as VIEW_MODE;
  }

  /** Shows the view at once, then stores it, then sends it: sent earlier, it would wait for the next change. */
  async changeViewMode(viewMode: VIEW_MODE): Promise<void> {
    if (viewMode === this.viewMode) return;
    this.isChosen = true;
    this.viewMode = viewMode;
    this.trail.add('changeviewmode', viewMode);
    const name = Constants.PARAM_HORSE_FORM_RECORD_VIEW_MODE;
    if (await this.db.updateClientParam(name, viewMode))
      await this.db.updateClientDb2Server('horseDetailsCategoryChangeViewMode');
  }

  /** The user's choice; a filter that no longer fits the horse is put back without one. */
  changeFilter(filter: FILTER_MODE): void {
    this.filter = filter;
    this.trail.add('changefiltermode', filter);
  }

  private firstView(): VIEW_MODE {
    return this.responsive.isMobile() ? VIEW_MODE.SUMMARY : VIEW_MODE.DETAIL;
  }
}
