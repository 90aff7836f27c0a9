/** One transparent pixel, in place of the browser's sign for a broken picture. */
const BLANK = 'data:image/gif;base64,R0lGODlhAQABAIAAAAAAAP///yH5BAEAAAAALAAAAAABAAEAAAIBRAA7';
const [FIRST_WAIT, LONGEST_WAIT] = [1000, 30_000];

/**
 * Until the service worker has stored the app, each drawing comes over the line when it is first shown. What a weak
 * line has lost is asked for again, until it is there.
 */
export function fetchMissingPictures(): void {
  const waits = new WeakMap<HTMLImageElement, number>();
  const onError = ({ target }: Event) => {
    if (!(target instanceof HTMLImageElement)) return;
    const source = target.getAttribute('src') ?? '';
    if (!/^(\.?\/)?assets\//.test(source)) return;
    const wait = waits.get(target) ?? FIRST_WAIT;
    waits.set(target, Math.min(2 * wait, LONGEST_WAIT));
    // Words in place of a picture are better than nothing.
    const meanwhile = target.alt ? source : BLANK;
    if (!target.alt) target.src = BLANK;
    setTimeout(() => {
      // By now it may have become another picture.
      if (target.isConnected && target.getAttribute('src') === meanwhile) target.src = source;
    }, wait);
  };
  // These events don't bubble.
  document.addEventListener('error', onError, true);
}
