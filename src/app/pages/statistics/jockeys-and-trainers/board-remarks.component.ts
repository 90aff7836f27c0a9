/*
 * Shows a button that opens a legend of the board's marks in an overlay anchored to it. The legend
 * has two parts, drawn by separate loops: icons with their meaning, then sample texts in the style
 * they have on the board. Both lists are built once, when the module loads, and the component only
 * adds whether the overlay is open.
 */
import { Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { AnchoredOverlayComponent } from '#app/components/controls/anchored-overlay/anchored-overlay.component';
import { Constants } from '#app/util/constants';
import { PRIORITY_MARKS } from '#app/util/helpers/mark-icons';

/**
 * The shape that the entries of `PRIORITY_MARKS` must also fit, as they are spread into the same
 * list. The template tracks by `icon`, so no two remarks may share one.
 */
interface Remark {
  icon: string;
  /** Translation key. */
  meaning: string;
}

/** In the order in which they stand beside a runner. */
const REMARKS: readonly Remark[] = [
  { icon: 'assets/imgs/ico-notification-on.svg', meaning: 'remarkAlert' },
  // One sign stands for the trainer's further choices.
  ...PRIORITY_MARKS.filter(({ icon }) => ![Constants.ICO_BOX3_SVG, Constants.ICO_BOX4_SVG].includes(icon)),
  { icon: 'assets/imgs/win.svg', meaning: 'overseasLegendPools' },
  { icon: 'assets/imgs/overseas-legend-best.svg', meaning: 'overseasLegendBest' },
  { icon: 'assets/imgs/overseas-legend-good.svg', meaning: 'overseasLegendGood' },
  { icon: 'assets/imgs/overseas-legend-average.svg', meaning: 'overseasLegendAverage' },
  { icon: 'assets/imgs/overseas-legend-bad.svg', meaning: 'overseasLegendBad' },
];

/** Figures and names as they look on the board; `text` is a translation key where it has letters. */
const SAMPLES = [
  { text: 'remarkName', looks: 'alert', meaning: 'remarkAlert' },
  { text: 'remarkPerson', looks: 'partner', meaning: 'remarkPartner' },
  { text: '3.5', looks: 'shorter', meaning: 'remarkChallenge' },
  { text: '2-1-1/12', looks: 'places', meaning: 'remarkPlaces' },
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
          @for (sample of samples; track sample.meaning) {
            <div data-fits-row>
              <dt [class]="sample.looks">{{ sample.text | translate }}</dt>
              <dd data-fits="always">{{ sample.meaning | translate }}</dd>
            </div>
          }
        </dl>
      </app-anchored-overlay>
    }
  `,
  styleUrl: './board-remarks.component.scss',
})
export class BoardRemarksComponent {
  /**
   * A template reaches only members of its class, hence these fields for the module's constants.
   */
  protected readonly remarks = REMARKS;
  /**
   * Tracked by `meaning`, which must be unique among the samples; 'remarkAlert' may stand in both
   * lists since each loop tracks its own. A text such as '3.5' also goes through the translate
   * pipe, which by default gives back a key it has no translation for.
   */
  protected readonly samples = SAMPLES;
  /**
   * Doubles as the open state: a click stores the button, which creates the overlay beside it, and
   * `closed` sets it back to undefined, which removes the overlay.
   */
  protected anchor?: Element;
}
