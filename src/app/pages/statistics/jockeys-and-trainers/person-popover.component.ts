/*
 * Shows an overlay at the tapped element, with the name of a jockey or trainer, the number of
 * runners and one row of marks for all of them. The list of runners is made once at the start and
 * serves the count, the summary and the marking alike, so the three agree. Closing the overlay and
 * changing a mark both end in `closed`; the component does not hide itself, the parent has to
 * remove it.
 */
import { Component, EventEmitter, Input, type OnInit, Output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { AnchoredOverlayComponent } from '#app/components/controls/anchored-overlay/anchored-overlay.component';
import { HorseFavComponent } from '#app/components/runners/mark-button/mark-button.component';
import { type BoardRow, type BoardRunner } from '#app/model/board-row';
import { type MarkSummary, summaryOf } from '#app/providers/runners/horse-marks/horse-marks';

/** The colours for all the horses that a jockey or trainer has at the meeting. */
@Component({
  selector: 'person-popover',
  imports: [AnchoredOverlayComponent, HorseFavComponent, TranslatePipe],
  template: `
    <app-anchored-overlay [label]="person.name" [anchor]="anchor" (closed)="closed.emit()">
      <div data-fits-row>
        <h2 data-fits="always">{{ person.name }}</h2>
        <p data-fits="always">{{ 'markAllRunners' | translate: { count: runners.length } }}</p>
      </div>
      <horse-fav
        [horse]="summary"
        [favAllPopupDetails]="runners"
        [fromJTPage]="true"
        [isOneline]="true"
        (dataChanged)="closed.emit()"
      />
    </app-anchored-overlay>
  `,
  styles: `
    div {
      box-sizing: border-box;
      width: min(21rem, 100vw - 10px);
      padding: var(--space-2) var(--space-3) 0;
    }

    h2 {
      font-size: var(--text-m);
    }

    p {
      margin: 0;
      color: var(--ink-soft);
      font-size: var(--text-s);
    }

    horse-fav {
      display: block;
      padding: var(--space-2);
    }
  `,
})
export class PersonPopoverComponent implements OnInit {
  @Input({ required: true }) person!: BoardRow;
  /** What was tapped. */
  @Input({ required: true }) anchor!: Element;
  /** Also when the horses are marked, which is all there was to do. */
  @Output() readonly closed = new EventEmitter<void>();

  protected runners: readonly BoardRunner[] = [];
  protected summary!: MarkSummary;

  /**
   * The inputs are not there yet in a constructor. As this runs once, another person needs a new
   * instance.
   */
  ngOnInit(): void {
    // One list across the races: [[a], [], [b, c]] gives three runners, and a race without any
    // adds nothing.
    this.runners = this.person.races.flat();
    this.summary = summaryOf(this.runners);
  }
}
