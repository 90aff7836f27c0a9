/** Milliseconds. */
const LONG_ENOUGH_TO_READ = 4000;

/** A word about what the user has just done, which goes by itself. */
export class PassingWord {
  /** Translation key; empty when there is nothing to say. */
  text = '';
  private end?: ReturnType<typeof setTimeout>;

  say(text: string): void {
    clearTimeout(this.end);
    this.text = text;
    this.end = setTimeout(() => (this.text = ''), LONG_ENOUGH_TO_READ);
  }
}
