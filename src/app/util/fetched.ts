/**
 * Something with a file of its own, such as a page. Once it is here, `value` has it at once: even from a promise that is
 * kept it would come a task later, and a start waits for it.
 */
export class Fetched<T> {
  value?: T;

  constructor(private readonly load: () => Promise<T>) {}

  readonly fetch = async (): Promise<T> => (this.value ??= await this.load());
}
