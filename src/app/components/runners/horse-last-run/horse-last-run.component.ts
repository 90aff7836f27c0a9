import { Component, Input, type OnChanges } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { MarkupDirective } from '#app/directives/markup.directive';
import { CustomNumberPipe } from '#app/pipes/custom-number.pipe';
import { Constants } from '#app/util/constants';
import { HORSE_FAV_TYPE } from '#app/util/enums/index';
import { describeLastRun, type LastRun, type RaceHistory } from './last-run';

/**
 * The last run of a horse in one or two lines. Its facts stand in the order in which they are asked for, and those
 * that find no room are left out whole: a phone shows the first ones, a wide table all.
 */
@Component({
  selector: 'race-history',
  imports: [CustomNumberPipe, MarkupDirective, TranslatePipe],
  templateUrl: './horse-last-run.component.html',
  styleUrl: './horse-last-run.component.scss',
})
export class RaceHistoryComponent implements OnChanges {
  @Input() horseID?: number | string;
  @Input() raceHistory?: RaceHistory | null;
  @Input() favType?: number;
  @Input() favColor?: number;
  @Input() hasDeadHeats = false;
  /** Any value asks for the long wording of a trial's days. */
  @Input() viewMode?: unknown;

  protected run: LastRun | null = null;
  protected isEnglish = false;
  protected readonly HORSE_FAV_TYPE = HORSE_FAV_TYPE;

  ngOnChanges(): void {
    this.isEnglish = Constants.isEnglish();
    this.run = describeLastRun(this.raceHistory, this.horseID, this.viewMode);
  }
}
