import { inject, Injectable } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { type TipsterTip } from '#app/model/tipster-tips';
import { PageOpener } from '#app/providers/navigation/page-or-dialog/page-or-dialog';

/** A tipster's day text or description, or what a group of tipsters is. */
export interface TipsterText {
  /** In the user's language. */
  title: string;
  text: string;
  /** Whose portrait stands beside the title; a group has none. */
  tipsterId?: number;
}

/** Shows a short text in a dialog of its own, over whatever one is reading. */
@Injectable({ providedIn: 'root' })
export class TipsterTextOpener {
  private readonly pages = inject(PageOpener);
  private readonly translate = inject(TranslateService);

  async open(text: TipsterText): Promise<void> {
    await this.pages.openDialog('tipster-text', text, 'tipster-text-dialog');
  }

  /** What a tipster writes on the whole meeting. */
  openDayText({
    tipsterId,
    tipsterName,
    dayText,
  }: Pick<TipsterTip, 'tipsterId' | 'tipsterName' | 'dayText'>): Promise<void> {
    const title = `${this.translate.instant('tipsterDayText')} - ${tipsterName}`;
    return this.open({ title, text: dayText, tipsterId });
  }
}
