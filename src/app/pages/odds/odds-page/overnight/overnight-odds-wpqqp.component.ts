/*
 * Lays out the odds of one capture: the win and place list, the two grids of pairs, then the
 * forecasts. All take their lines from one CaptureSection, and a part whose list is empty is left
 * out; for win and place together, the win list decides. The children ask for popups as they do
 * elsewhere, and the requests are given the records of the night and the time of the capture on
 * their way to the parent.
 */
import { Component, EventEmitter, Input, Output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { OddsListComponent } from '#app/components/odds/odds-list/odds-list.component';
import { type HorseFavRequest, type OddsPopupRequest } from '#app/components/odds/odds-requests';
import { HotTrendQqpOddsTableComponent } from '#app/components/odds/pair-grid/overnight-pairs.component';
import { type LastOdds } from '#app/model/last-odds';
import { type Runner } from '#app/providers/data/racing-data/queries/races';
import { HotTrendForecastComponent } from '../forecast/forecast-odds.component';
import { type CaptureSection } from './capture-sections';
import { overnightRequest, recordOf } from './overnight-lines';

/** The pools whose odds stand in grids of pairs. */
const PAIRS = [
  { label: 'quinella', list: 'oddQ' },
  { label: 'quinellaPlace', list: 'oddQP' },
] as const;

/** All pools of one race at one time of the night. */
@Component({
  selector: 'overnight-odds-wpqqp',
  imports: [HotTrendForecastComponent, HotTrendQqpOddsTableComponent, OddsListComponent, TranslatePipe],
  template: `
    @if (odds.oddW.length) {
      <odds-list
        [oddsList]="odds.oddW"
        [oddsList2]="odds.oddP"
        [raceNum]="raceNum"
        [runners]="runners"
        [fromOvernight]="true"
        [isRaceEnded]="isRaceEnded"
        (favPopover)="popover.emit($event)"
        (showPopup)="popup($event)"
      />
    }
    <div class="pairs">
      @for (pool of PAIRS; track pool.label) {
        @if (odds[pool.list].length) {
          <div>
            <h4 class="sticks-below-header" data-fits="always">{{ pool.label | translate }}</h4>
            <hot-trend-qqp-odds-table
              [tableHeaderKey]="pool.label"
              [noTableHeader]="true"
              [raceNum]="raceNum"
              [runners]="runners"
              [isRaceEnded]="isRaceEnded"
              [qqpOddsList]="odds[pool.list]"
              (showPopup)="showPopup.emit({ ...$event, capturedAt: odds.at })"
            />
          </div>
        }
      }
    </div>
    @if (odds.oddFCT.length) {
      <hot-trend-forecast
        [raceNum]="raceNum"
        [runners]="runners"
        [oddsList]="odds.oddW"
        [fctOddsList]="odds.oddFCT"
        [fromOvernight]="true"
        [isRaceEnded]="isRaceEnded"
        (favPopover)="popover.emit($event)"
        (showPopup)="forecastPopup($event)"
      />
    }
  `,
  styles: `
    /* Below the line that tells the time of the capture. */
    odds-list,
    hot-trend-qqp-odds-table,
    hot-trend-forecast {
      --stuck-above: var(--capture);
    }

    /* Moves up into that line, at its end. */
    h4 {
      z-index: 4;
      width: fit-content;
      height: var(--capture);
      margin: 0 0 0 auto;
      padding-inline: var(--space-3);
      font-size: var(--text-m);
      line-height: var(--capture);
    }

    /* A phone on its side has room for the heads of columns alone. */
    @media (height < 480px) {
      odds-list,
      hot-trend-qqp-odds-table,
      hot-trend-forecast {
        --stuck-above: 0px;
      }

      h4 {
        position: static;
      }
    }

    .pairs {
      display: grid;
      grid-template-columns: repeat(auto-fit, minmax(min(100%, 22rem), 1fr));
      gap: 0 var(--space-3);
    }
  `,
})
export class OvernightOddsWpqqpComponent {
  /**
   * Made a member for the template's loop. Through `as const` the `list` names stay literal types,
   * so `odds[pool.list]` is known to be a list of pairs; the label serves as heading, translation
   * key and tracking key at once.
   */
  protected readonly PAIRS = PAIRS;

  /** From 1. */
  @Input({ required: true }) raceNum = 0;
  /** By number less one. */
  @Input({ required: true }) runners: readonly Runner[] = [];
  /**
   * The template reads its lists without a guard, so it must be bound before the first rendering.
   * Lists of pools not shown are empty rather than undefined: with the quinella alone, one grid
   * appears and nothing else.
   */
  @Input({ required: true }) odds!: CaptureSection;

  @Input() isRaceEnded = false;

  /**
   * Requests from the grids of pairs pass straight through in the template with the time added,
   * since gridOf has already put the fields of a record on their entries.
   */
  @Output() readonly showPopup = new EventEmitter<OddsPopupRequest>();
  @Output() readonly popover = new EventEmitter<HorseFavRequest>();

  /** The list asks as it does for live odds. */
  protected popup({ odds, target }: OddsPopupRequest): void {
    // The list was given LastOdds lines, which makes the cast hold. The request is built afresh
    // from the line, the target and the time, so other fields of the incoming one are not passed
    // on.
    const request = overnightRequest(odds as LastOdds, target, this.odds.at);
    // A line with zero odds gives null, and the tap is then ignored.
    if (request) this.showPopup.emit(request);
  }

  /**
   * Unlike popup(), keeps the rest of the request as it came, its type and target included, and
   * replaces just the two lines. A line with zero odds is sent on as well, with "--" for its
   * figure.
   */
  protected forecastPopup({ odds1, odds2, ...request }: OddsPopupRequest): void {
    // Either line may be absent. The `line &&` passes undefined along, where recordOf would throw
    // on taking it apart.
    const [tapped, reverse] = [odds1, odds2].map((line) => line && recordOf(line as LastOdds));
    // The time stands after the spread, so that of this capture wins over one already in the
    // request.
    this.showPopup.emit({ ...request, odds1: tapped, odds2: reverse, capturedAt: this.odds.at });
  }
}
