import { ChangeDetectionStrategy, Component, Input, type OnChanges } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { HORSE_FAV_TYPE } from '#app/util/enums/preferences';
import { getIconConfidence, PRIORITY_MARKS, type PriorityMarks } from '#app/util/helpers/mark-icons';

/** What the race card marks a runner with, in one line: another jockey or class, a replacement, its trainer's priorities. */
@Component({
  selector: 'runner-marks',
  imports: [TranslatePipe],
  template: `
    @for (mark of marks; track mark.icon) {
      <img [src]="mark.icon" [alt]="mark.meaning | translate" />
    }
  `,
  styles: `
    :host {
      white-space: nowrap;
    }

    img {
      height: var(--icon-size, 0.75rem);
      margin-inline-end: 2px;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RunnerMarksComponent implements OnChanges {
  @Input({ required: true }) horse!: PriorityMarks;

  /** Of a tipster's pick: how sure the tipster is, and the user's mark. */
  @Input() keyRace?: number;
  @Input() favType: HORSE_FAV_TYPE = HORSE_FAV_TYPE.NORMAL;

  protected marks: typeof PRIORITY_MARKS = [];

  ngOnChanges(): void {
    this.marks = PRIORITY_MARKS.filter(({ isOn }) => isOn(this.horse));
    const { keyRace, favType } = this;
    if (keyRace === undefined) return;
    this.marks = this.marks.map((mark) => ({
      ...mark,
      icon: getIconConfidence(mark.icon, keyRace, favType),
    }));
  }
}
