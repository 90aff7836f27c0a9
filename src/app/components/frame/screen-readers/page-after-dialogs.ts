import { topKitOverlay } from '#app/directives/kit-overlays';

const KINDS = ['Alert', 'ActionSheet', 'Loading', 'Modal', 'Popover'];

/**
 * An overlay hides the page from screen readers until the last one leaves. Of two that leave in the same moment each
 * takes the other for one that stays, and the page would be hidden for good.
 */
export function revealPageAfterOverlays(): void {
  const reveal = () => {
    if (!topKitOverlay(document)) document.querySelector('#main')?.removeAttribute('aria-hidden');
  };
  // The event comes just before the overlay is taken away.
  for (const kind of KINDS) document.addEventListener(`ion${kind}DidDismiss`, () => setTimeout(reveal));
}
