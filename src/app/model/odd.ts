/** One cell of odds on a runner's row. */
export class Odd {
  constructor(
    /** Tenths. */
    public OddValue: number,
    public FormattedOdd: string | number | undefined,
    public ColourCode: number | null | undefined,
  ) {}
}
