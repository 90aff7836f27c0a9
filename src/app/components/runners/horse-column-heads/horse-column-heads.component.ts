import { Component, Input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { Constants } from '#app/util/constants';

/** Names the columns of the horse rows below it, and stays while they scroll. */
@Component({
  selector: 'horse-head',
  imports: [TranslatePipe],
  templateUrl: './horse-column-heads.component.html',
  styleUrl: './horse-column-heads.component.scss',
  host: { class: 'sticks-below-header', '[class.english]': 'isEnglish' },
})
export class HorseHeadComponent {
  /** Entries have no draw, gear or odds yet. */
  @Input() isEntryCard = false;
  @Input() isDetailed = false;

  protected get isEnglish(): boolean {
    return Constants.isEnglish();
  }
}
