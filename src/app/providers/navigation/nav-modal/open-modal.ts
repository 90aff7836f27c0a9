import type { Type } from '@angular/core';
import type { IonNav } from '@ionic/angular/ion-nav';

export type PageParams = Record<string, unknown>;

/** The role under which dialogs close when all of them do. */
export const ALL = 'all';

/**
 * A dialog with pages of its own. The parameters follow the pages: the last ones belong to the page on top.
 *
 * A page, or a part of one, asks for the dialog that it stands in. On a page of the app there is none, whatever lies
 * over it:
 *
 *     private readonly dialog = inject(OpenModal, { optional: true });
 */
export class OpenModal {
  nav: IonNav | null = null;
  private readonly params: PageParams[];
  private moving: Promise<unknown> = Promise.resolve();

  constructor(
    readonly element: HTMLIonModalElement,
    params: PageParams,
  ) {
    this.params = [params];
  }

  get topParams(): PageParams {
    return this.params.at(-1)!;
  }

  /** The page on top was opened over another one inside the dialog. */
  get hasPageBelow(): boolean {
    return this.params.length > 1;
  }

  /** Itself alone, also when another one has come to lie over it meanwhile. */
  async close(data?: unknown): Promise<void> {
    await this.element.dismiss(data);
  }

  /**
   * Lets the dialog finish first, whichever way the user takes out of it. With false it stays open, unless it
   * `isForced` to go with all others: then there is nobody to ask.
   */
  askBeforeClosing(mayClose: (isForced: boolean) => Promise<boolean>): void {
    this.element.canDismiss = async (_data?: unknown, role?: string) =>
      (await mayClose(role === ALL)) || role === ALL;
  }

  push(page: Type<unknown>, params: PageParams): Promise<void> {
    return this.inTurn(async (nav) => {
      // The page reads them while it is being built.
      this.params.push(params);
      const isThere = await nav.push(page).catch((error: unknown) => {
        console.error('[OpenModal.push]', error);
        return false;
      });
      if (!isThere) this.params.pop();
    });
  }

  pop(): Promise<void> {
    return this.inTurn(async (nav) => {
      if (!(await nav.canGoBack())) return;
      this.params.pop();
      await nav.pop();
    });
  }

  /** A page reads its parameters when it is built, so two quick taps must not mix theirs. */
  private inTurn(move: (nav: IonNav) => Promise<void>): Promise<void> {
    const turn = this.moving.then(() => (this.nav ? move(this.nav) : undefined));
    this.moving = turn.catch(() => undefined);
    return turn;
  }
}
