import { Component, Input, type OnChanges } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { MarkupDirective } from '#app/directives/markup.directive';
import { CustomNumberPipe } from '#app/pipes/custom-number.pipe';
import { Constants } from '#app/util/constants';
import { HORSE_FAV_TYPE } from '#app/util/enums/index';
import { describeLastRun, type LastRun, type RaceHistory } from './last-run';

/** The last run of a horse: in brief for one cell of a row, or whole below it. */
@Component({
  selector: 'race-history',
  imports: [CustomNumberPipe, MarkupDirective, TranslatePipe],
  templateUrl: './last-run.component.html',
  styleUrl: './last-run.component.scss',
  host: { '[class.brief]': 'isBrief', '[class.besideResult]': 'isBesideResult' },
})
export class RaceHistoryComponent implements OnChanges {
  @Input() horseID?: number | string;
  @Input() raceHistory?: RaceHistory | null;
  @Input() favType?: number;
  @Input() favColor?: number;
  @Input() hasDeadHeats = false;
  /** Any value asks for the long wording of a trial's days. */
  @Input() viewMode?: unknown;
  @Input() isBrief = false;
  /** The row also shows how the horse ran today, which must not be taken for this. */
  @Input() isBesideResult = false;

  protected run: LastRun | null = null;
  /** Translation key of what kind of run it was, empty where the head of the column says so. */
  protected label = '';
  protected isEnglish = false;
  protected readonly HORSE_FAV_TYPE = HORSE_FAV_TYPE;

  ngOnChanges(): void {
    this.isEnglish = Constants.isEnglish();
    this.run = describeLastRun(this.raceHistory, this.horseID, this.viewMode);
    const isFormer = !this.isBrief || this.isBesideResult;
    this.label = this.isBrief && this.run?.isTrial ? 'barrierTrialShortName' : isFormer ? 'rowFormerRun' : '';
  }
}
