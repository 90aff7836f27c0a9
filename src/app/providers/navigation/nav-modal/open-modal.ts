import type { Type } from '@angular/core';
import type { IonNav } from '@ionic/angular/ion-nav';

export type PageParams = Record<string, unknown>;

/** A dialog with pages of its own. The parameters follow the pages: the last ones belong to the page on top. */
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
