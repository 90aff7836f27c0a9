import { BehaviorSubject } from 'rxjs';

/** Who owns an entry of the queue. */
export const CUSTOM_LOADING_ID = { RACE_CARD_LOADING_PROGRESS: 0 } as const;
export type CUSTOM_LOADING_ID = (typeof CUSTOM_LOADING_ID)[keyof typeof CUSTOM_LOADING_ID];

/** One line of progress, drawn over the page by the app's own overlay. */
export interface CustomLoading {
  id: CUSTOM_LOADING_ID;
  message: string;
  spinner: string;
  isVisible: boolean;
}

/** The newest entry is on top, and only the top shows. */
export class LoadingQueue {
  readonly top = new BehaviorSubject<CustomLoading | null>(null);
  private entries: CustomLoading[] = [];

  add(entry: CustomLoading): void {
    this.replace([...this.entries, entry]);
  }

  /** Leaves one entry of the owner, the oldest, and puts it on top. */
  raise(id: CUSTOM_LOADING_ID): void {
    const oldest = this.entries.find((entry) => entry.id === id);
    if (oldest) this.replace([...this.without(id), oldest]);
  }

  remove(id: CUSTOM_LOADING_ID): void {
    this.replace(this.without(id));
  }

  private without(id: CUSTOM_LOADING_ID): CustomLoading[] {
    return this.entries.filter((entry) => entry.id !== id);
  }

  private replace(entries: CustomLoading[]): void {
    this.entries = entries;
    this.top.next(entries.at(-1) ?? null);
  }
}
