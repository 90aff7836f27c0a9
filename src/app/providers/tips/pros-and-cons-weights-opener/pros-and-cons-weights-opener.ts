import { inject, Injectable } from '@angular/core';
import { PageOpener } from '#app/providers/navigation/page-or-dialog/page-or-dialog';
import { type finesseTabs } from '#app/util/enums/pros-and-cons';

export interface FinesseSettingsParams {
  /** The category shown first. Without one, the run style. */
  selectedTab?: finesseTabs;
}

/** The one way to what the user lets count for and against a horse. Changes are told by the topic `dataChanged:finesse`. */
@Injectable({ providedIn: 'root' })
export class ProsAndConsWeightsOpener {
  private readonly pages = inject(PageOpener);

  async open(params: FinesseSettingsParams = {}): Promise<void> {
    await this.pages.openDialog('finesse-settings', params, 'finesseSettingsModal');
  }
}
