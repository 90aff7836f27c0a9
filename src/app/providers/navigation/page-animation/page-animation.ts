import { type AnimationBuilder, mdTransitionAnimation } from '#app/platform/kit';

/**
 * How one page takes the place of another. Named in the configuration it comes with the app: the kit would fetch it with
 * the first change of page, which needs a network.
 */
export const pageAnimation: AnimationBuilder = (outlet, change) => {
  // The kit holds both pages still until the end. One that was there before answers to the first tap.
  if (change.direction === 'back') {
    (change.enteringEl as HTMLElement).style.removeProperty('pointer-events');
    // It lies above, and lets taps through: the pane that holds other pages still would take them.
    (change.leavingEl as HTMLElement | undefined)?.style.setProperty('pointer-events', 'none', 'important');
  }
  return mdTransitionAnimation(outlet, change);
};
