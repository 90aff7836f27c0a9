/** So far apart come the two taps of an eager finger at most, in milliseconds. */
const EAGER = 350;

/** What a tap closes would let the second of two quick ones through to what lies below: so nothing answers there yet. */
export function shieldFromSecondTap({ clientX, clientY, timeStamp }: MouseEvent, body: HTMLElement): void {
  if (performance.now() - timeStamp > EAGER) return;
  const shield = body.ownerDocument.createElement('div');
  shield.style.cssText = `position: fixed; left: ${clientX}px; top: ${clientY}px; z-index: 100000;
    width: var(--touch); height: var(--touch); translate: -50% -50%`;
  body.append(shield);
  shield.animate([], EAGER).onfinish = () => shield.remove();
}
