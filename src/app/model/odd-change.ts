/** One move of odds; pair cells are sorted by its colour and odds. */
export class OddChange {
  formattedOdd: number;
  formattedPrevOdd: number;

  constructor(
    public horse: number | string,
    /** Tenths. */
    public odd = -1,
    public prevOdd = -1,
    public color = 0,
    formattedOdd = -1,
    formattedPrevOdd = -1,
    public oddChange?: number,
  ) {
    this.formattedOdd = rounded(formattedOdd, odd);
    this.formattedPrevOdd = rounded(formattedPrevOdd, prevOdd);
  }
}

/** One decimal below 10, none from there. */
function rounded(display: number, odds: number): number {
  return odds < 100 ? Math.round(display * 10) / 10 : Math.round(display);
}
