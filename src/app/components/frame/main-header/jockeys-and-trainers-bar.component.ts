/*
 * Holds the labels and values of the switches, and shortens the list of filters for entries. The
 * header is injected through `headerHost`, so the bar works only inside a header that provides
 * `OwnHeader`.
 */
import { Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ResponsiveProvider } from '#app/providers/base/responsive/responsive';
import { Constants } from '#app/util/constants';
import { JockeyTainerViewType } from '#app/util/enums/index';
import { headerHost } from './header-host';
import { JockeyTrainerSwitches } from './steps-of-jockeys-and-trainers';

/**
 * A filter is known by its place, as in `selectedFilter`: 0 simple, 1 records, 2 odds. The odds
 * must stay last, because `filters` drops the last one.
 */
const FILTERS = ['raceCardSimple', 'SUMMARY_N_PAST_RESULT', 'oddsTrendMobile'];

/** The switches of the jockey and trainer page: whom it lists, in which order, and how much of them. */
@Component({
  selector: 'header-jockeys-and-trainers-bar',
  imports: [TranslatePipe],
  templateUrl: './jockeys-and-trainers-bar.component.html',
  styleUrl: './jockeys-and-trainers-bar.component.scss',
})
export class JockeysAndTrainersBarComponent {
  protected readonly header = headerHost();
  protected readonly switches = inject(JockeyTrainerSwitches);
  private readonly responsive = inject(ResponsiveProvider);

  protected readonly tables = ['jockeyTable', 'trainerTable2'];
  protected readonly orders = [
    { label: 'OnARoll', isChallenge: true },
    { label: 'fav', isChallenge: false },
  ];
  protected readonly views = [
    { label: 'raceCardSimple', view: JockeyTainerViewType.Simple },
    { label: 'detail', view: JockeyTainerViewType.Detailed },
  ];

  /** Nobody bets on entries yet: they have no odds. */
  protected get filters(): string[] {
    // `slice` copies, so the shared list keeps its three. Entries get places 0 and 1, which mean
    // the same as elsewhere.
    return this.header.isEntryCard ? FILTERS.slice(0, -1) : FILTERS;
  }

  protected get isMobile(): boolean {
    return this.responsive.isMobile();
  }

  protected get isEnglish(): boolean {
    return Constants.isEnglish();
  }
}
