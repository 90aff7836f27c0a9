/** The UI kit's overlay on top of all others that are open, if there is one. */
export function topKitOverlay(document: Document): HTMLElement | undefined {
  const kinds = 'ion-alert, ion-action-sheet, ion-loading, ion-modal, ion-popover';
  return [...document.querySelectorAll<HTMLElement>(kinds)]
    .filter((overlay) => !overlay.classList.contains('overlay-hidden'))
    .sort((one, other) => levelOf(one) - levelOf(other))
    .at(-1);
}

/** Each overlay gets a higher level than those before it. 0 for none. */
export function levelOf(overlay: HTMLElement | undefined): number {
  return Number(overlay?.style.zIndex ?? 0);
}
