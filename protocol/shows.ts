/** The programme feed, see `DOWNLOADS.episodes`. An id may be a number on one side and its text on the other. */
export interface Programme {
  tid: number | string;
  name: string;
}

export interface Episode {
  /** Id of its programme. */
  tid: number | string;
  title: string;
  /** "YYYY-MM-DD", as long as it is only announced: the day on which it comes. */
  day?: string | null;
  /** Markup. */
  body: string | null;
  /** Markup with the episode's picture and its film. */
  'video-script'?: string | null;
}

/** What the script below tells the app. Of an item's title and of an address only those that matter are filled. */
export interface FrameMessage {
  /** The frame's own secret: the page's scripts can send messages too. */
  key: string;
  /** `more` unfolds an item; `pull` asks for the page anew; `gone` when the frame is led elsewhere. */
  kind: 'film' | 'link' | 'tab' | 'more' | 'pull' | 'gone';
  title: string;
  address: string;
}

/**
 * Stands in the web page that the app shows in a frame without an origin, from where nothing reaches the app's data.
 * It turns the page's tabs and folds its items itself, also without a network, and tells the app the rest. The app's
 * content policy admits this very text. It runs ahead of the page's own scripts and leaves them neither its key nor a
 * way to call it: whatever they do, only a tap of the user's gets out.
 */
export const BROADCAST_FRAME_SCRIPT = `(() => {
  'use strict';
  const app = parent;
  const { key } = document.currentScript.dataset;
  document.currentScript.remove();
  const tell = (kind, title = '', address = '') => app.postMessage({ key, kind, title, address }, '*');
  const textOf = (element) => element?.textContent.trim();
  const show = (element, isShown) => {
    element.hidden = !isShown;
    element.style.display = isShown ? '' : 'none';
    if (isShown && getComputedStyle(element).display === 'none') element.style.display = 'block';
  };
  const tabs = () => [...document.querySelectorAll('.tab-active, .tab-inactive')];

  const turnTo = (tab) => {
    const panes = document.querySelectorAll('.tab-content');
    tabs().forEach((other, i) => {
      other.classList.toggle('tab-active', other === tab);
      other.classList.toggle('tab-inactive', other !== tab);
      if (panes[i]) show(panes[i], other === tab);
    });
    tell('tab', textOf(tab));
  };

  const fold = (link, title) => {
    const body = link.closest('div[id*="trimmed-body"], div[id*="full-body"]');
    const isTrimmed = body?.id.includes('trimmed-body');
    const [from, to] = isTrimmed ? ['trimmed', 'full'] : ['full', 'trimmed'];
    const other = body && document.getElementById(body.id.replace(from + '-body', to + '-body'));
    if (!other) return;
    show(body, false);
    show(other, true);
    other.querySelector('a[href="#"]')?.focus({ preventScroll: true });
    if (isTrimmed) tell('more', title);
  };

  // Ahead of the page's own scripts, which would do it once more.
  addEventListener('click', (event) => {
    const tab = event.target.closest('.tab-active, .tab-inactive');
    const link = event.target.closest('a[href]');
    if (!tab && !link) return;
    event.preventDefault();
    event.stopImmediatePropagation();
    if (!event.isTrusted) return;
    if (tab) return turnTo(tab);
    const title = textOf(link.closest('.item')?.querySelector('[property="schema:name"]'));
    const address = link.getAttribute('href');
    if (address === '#') fold(link, title);
    else if (address.startsWith('#')) document.getElementById(address.slice(1))?.scrollIntoView();
    else tell(/youtube|sites\\/default\\/files\\/video/.test(address) ? 'film' : 'link', title, address);
  }, true);

  // Pictures do not come without a network.
  addEventListener('error', ({ target }) => target.tagName === 'IMG' && (target.style.visibility = 'hidden'), true);

  let from = NaN;
  addEventListener('touchstart', ({ touches }) => {
    from = scrollY <= 0 && touches.length === 1 ? touches[0].clientY : NaN;
  }, { passive: true });
  addEventListener('touchend', ({ changedTouches, isTrusted }) => {
    if (isTrusted && changedTouches[0].clientY - from > 100) tell('pull');
  }, { passive: true });

  addEventListener('DOMContentLoaded', () => {
    const open = tabs().find((tab) => tab.classList.contains('tab-active'));
    if (open) tell('tab', textOf(open));
  }, { once: true });
  addEventListener('pagehide', () => tell('gone'), { once: true });
})();`;
