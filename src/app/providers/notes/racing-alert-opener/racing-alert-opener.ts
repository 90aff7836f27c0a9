import { inject, Injectable } from '@angular/core';
import { PageOpener } from '#app/providers/navigation/page-or-dialog/page-or-dialog';

/** Shows what the user's alert on a horse is about. When it is switched off there, `dataChanged:horse` tells. */
@Injectable({ providedIn: 'root' })
export class RacingAlertOpener {
  private readonly pages = inject(PageOpener);

  async open(horseId: number): Promise<void> {
    await this.pages.openDialog('racing-alert', { horseId }, 'racingAlertModal');
  }
}
