import { inject, Injectable } from '@angular/core';
import { PageOpener } from '#app/providers/navigation/page-or-dialog/page-or-dialog';

/** What the tipsters' page is opened with over what one is reading. */
export interface ArticleParams {
  raceId: number;
  tipsterId: number;
}

/** The one way from a tip to the words behind it. */
@Injectable({ providedIn: 'root' })
export class TipsPageOpener {
  private readonly pages = inject(PageOpener);

  open(params: ArticleParams): Promise<void> {
    return this.pages.open('horse-article', params);
  }
}
