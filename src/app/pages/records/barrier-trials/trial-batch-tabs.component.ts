/*
 * Draws one tab for each batch and reports a tapped one to the parent, without changing the choice
 * itself. Each change of an input works out the coloured course labels anew and, once the tabs are
 * drawn, scrolls the row to bring the chosen one to the middle.
 */
import {
  afterNextRender,
  Component,
  ElementRef,
  EventEmitter,
  inject,
  Injector,
  Input,
  type OnChanges,
  Output,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { type BarrierTrialBatch } from '#app/model/barrier-trial';
import { type RaceCourseDisplayed } from '#app/model/race-course-displayed';
import { Util } from '#app/util/util';

/** The batches of a day, each with its track and distance. */
@Component({
  selector: 'trial-batch-tabs',
  imports: [TranslatePipe],
  template: `
    <div class="ui-choice" role="tablist" [attr.aria-label]="'trialBatches' | translate">
      @for (batch of batches; track batch.BarrierTrialID) {
        @let course = courses[$index]!;
        <button
          type="button"
          role="tab"
          data-fits-row
          [attr.aria-selected]="batch.BatchNo === chosen.BatchNo"
          (click)="choose.emit(batch)"
        >
          <b data-fits="always">{{ 'trialBatchNo' | translate: { batch: batch.BatchNo } }}</b>
          <small data-fits="always" [style.color]="course.color" [style.background]="course.backgroundColor">
            {{ course.raceCourseShortForm | translate }}{{ batch.Distance }}
          </small>
        </button>
      }
    </div>
  `,
  styleUrl: './trial-batch-tabs.component.scss',
})
export class TrialBatchTabsComponent implements OnChanges {
  @Input({ required: true }) batches!: readonly BarrierTrialBatch[];
  @Input({ required: true }) chosen!: BarrierTrialBatch;
  @Output() readonly choose = new EventEmitter<BarrierTrialBatch>();

  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly injector = inject(Injector);

  /**
   * Parallel to batches: the template finds the label by the index of the batch, so both must have
   * the same length and order.
   */
  protected courses: RaceCourseDisplayed[] = [];

  ngOnChanges(): void {
    this.courses = this.batches.map(({ RaceCourse, Distance, IsAllWeather }) =>
      Util.getRaceCourseDisplayed(RaceCourse, null, Distance, true, !!IsAllWeather),
    );
    // The new tabs and their aria-selected are not in the DOM yet at this point. The injector is
    // passed because ngOnChanges runs outside an injection context.
    afterNextRender(() => this.showChosen(), { injector: this.injector });
  }

  /** A busy morning has more batches than a phone has room for. */
  private showChosen(): void {
    const tab = this.host.querySelector<HTMLElement>('[aria-selected=true]');
    // A tab 80 wide at 400 in a row 360 wide gives 400 + 40 - 180 = 260. For a tab near the start
    // the result can be negative, and the browser then stops at 0.
    if (tab) this.host.scrollLeft = tab.offsetLeft + tab.offsetWidth / 2 - this.host.clientWidth / 2;
  }
}
