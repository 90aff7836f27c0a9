/*
 * A button that opens a legend beside itself, with a row for each mark and its translated meaning.
 * The rows with icons come from REMARKS. Two more are written out in the template, because they
 * explain a style of text and not an image: a name in the alert style and a figure in the
 * "shorter" style. Whether the legend is open hangs on `anchor` alone.
 */
import { Component, Input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { AnchoredOverlayComponent } from '#app/components/controls/anchored-overlay/anchored-overlay.component';
import { Constants } from '#app/util/constants';

interface Remark {
  /**
   * Source of the image. The template also tracks the rows by it, so no two remarks should share
   * one.
   */
  icon: string;
  /** Translation key. */
  meaning: string;
}

/** In the order in which they stand beside a runner. */
const REMARKS: readonly Remark[] = [
  { icon: Constants.ICO_AT, meaning: 'remarkJockey' },
  { icon: Constants.ICO_STAR_SVG, meaning: 'remarkPriority' },
  { icon: Constants.ICO_PLUS, meaning: 'remarkTrump' },
  { icon: Constants.ICO_BOX2_SVG, meaning: 'remarkPreference' },
  { icon: Constants.ICO_ARROW_UP, meaning: 'remarkClassUp' },
  { icon: Constants.ICO_ARROW_DOWN, meaning: 'remarkClassDown' },
  { icon: Constants.ICO_EXTENSION, meaning: 'remarkExtension' },
  { icon: Constants.ICO_REPLACEH, meaning: 'remarkReplacement' },
  { icon: Constants.ICO_BONUS, meaning: 'remarkBonus' },
];

/** What the marks on the board mean, for those who ask. */
@Component({
  selector: 'board-remarks',
  imports: [AnchoredOverlayComponent, TranslatePipe],
  template: `
    <button #opener type="button" class="ui-button ui-button-plain" (click)="anchor = opener">
      {{ 'remarks' | translate }}
    </button>
    @if (anchor) {
      <app-anchored-overlay [label]="'remarks' | translate" [anchor]="anchor" (closed)="anchor = undefined">
        <dl>
          @for (remark of remarks; track remark.icon) {
            <div data-fits-row>
              <dt><img [src]="remark.icon" alt="" /></dt>
              <dd data-fits="always">{{ remark.meaning | translate }}</dd>
            </div>
          }
          <div data-fits-row>
            <dt class="alert">{{ 'remarkName' | translate }}</dt>
            <dd data-fits="always">{{ 'remarkAlert' | translate }}</dd>
          </div>
          <div data-fits-row>
            <dt class="shorter">3.5</dt>
            <dd data-fits="always">{{ 'remarkChallenge' | translate }}</dd>
          </div>
        </dl>
      </app-anchored-overlay>
    }
  `,
  styles: `
    dl {
      box-sizing: border-box;
      width: min(21rem, 100vw - 10px);
      margin: 0;
      padding: var(--space-2) var(--space-3);
    }

    div {
      display: grid;
      grid-template-columns: 3rem 1fr;
      align-items: center;
      gap: var(--space-2);
      min-height: var(--row-dense);
    }

    dt {
      display: flex;
      justify-content: center;
      font-weight: var(--bold);
    }

    dd {
      margin: 0;
      font-size: var(--text-s);
      line-height: var(--lead-tight);
    }

    img {
      width: 1.25rem;
    }
  `,
})
export class BoardRemarksComponent {
  @Input({ required: true }) isEntryCard = false;

  /**
   * A template reaches only members of its class, so the constant needs this field.
   */
  protected readonly remarks = REMARKS;
  protected anchor?: Element;
}
