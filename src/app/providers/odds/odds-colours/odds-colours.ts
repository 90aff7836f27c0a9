import { Injectable } from '@angular/core';
import { listed } from '#app/util/enums/index';

/** Colours of odds as numbers. */
export const ODDS_COLOR = listed('white', 'red', 'green', 'brown');

/** Holds the odds colours. The odds themselves are the business of `OddsChangeProvider`. */
@Injectable({ providedIn: 'root' })
export class OddsManagerProvider {
  readonly ODDS_COLOR = ODDS_COLOR;
}
