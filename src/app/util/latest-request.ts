/**
 * Loads of which only the latest counts. A page keeps one for each thing that it loads:
 *
 *     protected readonly card = new LatestRequest();
 *     openRace(id: number) {
 *       this.horses = [];
 *       return this.card.run(() => this.db.getRaceCard(id), (horses) => (this.horses = horses));
 *     }
 *
 * and shows `card.isLoading` and `card.error`.
 */
export class LatestRequest {
  isLoading = false;
  error: unknown = null;
  private latest = 0;

  /**
   * Resolves when the load has ended, with true when its answer was shown. `load` may ask on its way whether
   * it still counts, to save itself the rest.
   */
  async run<T>(
    load: (isLatest: () => boolean) => Promise<T>,
    show: (answer: T) => unknown,
  ): Promise<boolean> {
    const number = ++this.latest;
    const isLatest = () => number === this.latest;
    this.isLoading = true;
    this.error = null;
    try {
      const answer = await load(isLatest);
      if (isLatest()) await show(answer);
      return isLatest();
    } catch (error) {
      console.error('[LatestRequest]', error);
      if (isLatest()) this.error = error;
      return false;
    } finally {
      if (isLatest()) this.isLoading = false;
    }
  }

  /** What is still on its way no longer counts, nor that it failed. */
  drop(): void {
    this.latest++;
    this.isLoading = false;
    this.error = null;
  }
}
