/** Resolves when the browser has painted what is on the page now, and what `work` adds at the start of that frame. */
export function painted(work?: () => void): Promise<void> {
  return new Promise((resolve) =>
    requestAnimationFrame(() => {
      work?.();
      // A frame's callbacks run before its layout; the message comes in after its paint.
      const { port1, port2 } = new MessageChannel();
      port1.onmessage = () => resolve();
      port2.postMessage(null);
    }),
  );
}
