import { Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';

/** Ends a list that goes on, while the next part of it is read. What stands inside says more than "Loading…". */
@Component({
  selector: 'loading-more',
  imports: [TranslatePipe],
  template: `
    <img src="./assets/imgs/ico-spinner.svg" alt="" />
    <ng-content>{{ 'loading' | translate }}</ng-content>
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      justify-content: center;
      gap: var(--space-2);
      padding: var(--space-4) var(--space-3);
      color: var(--ink-soft);
      font-size: var(--text-s);
    }

    img {
      width: 1.25rem;
      height: 1.25rem;
      animation: turn 1s linear infinite;
    }

    @keyframes turn {
      to {
        rotate: 1turn;
      }
    }
  `,
})
export class LoadingMoreComponent {}
