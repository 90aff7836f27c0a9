import { mkdirSync, writeFileSync } from 'node:fs';
import { dirname } from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';
import { SIZES } from '../browser';
import { PATIENCE } from '../page-time';
import { startDriver, type Driver } from './driver';

/** The key under which WebDriver hands out a part of a page. */
const ELEMENT = 'element-6066-11e4-a52e-4f735466cecf';
type Part = Record<typeof ELEMENT, string>;

const MISSED = 'missed';
/** Why a part that was there a moment ago takes no tap: the page goes on moving. */
const STILL_MOVING = /stale element|click intercepted|not interactable|no such element|missed/;

/**
 * The app in WebKit, the engine of all iPhones and iPads. It stands in a frame, because no window of these browsers is
 * as narrow as a phone. Taps and keys are real ones, which count as the user's.
 */
export class WebKitWindow {
  private constructor(
    private readonly driver: Driver,
    private readonly session: string,
  ) {}

  static async open(url: string, language: 'ZH_TW' | 'ZH_CN' | 'EN' = 'EN'): Promise<WebKitWindow> {
    const driver = await startDriver();
    try {
      const capabilities = { alwaysMatch: driver.capabilities };
      const { sessionId } = await ask<{ sessionId: string }>(`${driver.url}/session`, { capabilities });
      const window = new WebKitWindow(driver, `${driver.url}/session/${sessionId}`);
      await window.ask('timeouts', { script: PATIENCE, pageLoad: PATIENCE });
      await window.ask('window/rect', { x: 0, y: 0, width: 1300, height: 1000 });
      // The server's shortest page gives the frame a place to stand.
      await window.ask('url', { url: `${url}/health` });
      await window.run(frameApp, language);
      await window.resize('phone');
      return window;
    } catch (error) {
      driver.stop();
      throw error;
    }
  }

  async resize(size: keyof typeof SIZES): Promise<void> {
    await this.ask('frame/parent', {});
    await this.run(resizeFrame, SIZES[size]);
    await this.ask('frame', { id: 0 });
  }

  /** What `work` returns in the page, or resolves with. */
  async run<Given extends unknown[], Result>(
    work: (...given: Given) => Result,
    ...given: Given
  ): Promise<Awaited<Result>> {
    const { result, error } = await this.ask<{ result: Awaited<Result>; error?: string }>('execute/async', {
      // Compilers may put calls of this helper into a function.
      script: `const __name = (work) => work, given = [...arguments], done = given.pop();
        (async () => (${work})(...given))()
          .then((result) => done({ result }), (error) => done({ error: String(error) }))`,
      args: given,
    });
    if (error) throw new Error(error);
    return result;
  }

  /** Waits for a part that shows, with these words in its text or label, and returns its text. */
  async see(selector: string, words = ''): Promise<string> {
    return (await this.find(selector, words)).text;
  }

  async tap(selector: string, words = ''): Promise<void> {
    const tap = async (part: Part) => {
      await this.run(watchTap, part as unknown as Element);
      await this.ask(`element/${part[ELEMENT]}/click`, {});
      if (!(await this.run(hasHit))) throw new Error(MISSED);
    };
    await this.whenStill(selector, words, tap);
  }

  async write(selector: string, text: string): Promise<void> {
    await this.whenStill(selector, '', (part) => this.ask(`element/${part[ELEMENT]}/value`, { text }));
  }

  /** The address of a page that has opened in a tab of its own, which is closed again. */
  async openedTab(): Promise<string> {
    const own = await this.ask<string>('window');
    const other = await until('a tab', async () => {
      const tabs = await this.ask<string[]>('window/handles');
      return tabs.find((tab) => tab !== own);
    });
    await this.ask('window', { handle: other });
    const address = await until('a page in the tab', async () => {
      const shown = await this.ask<string>('url');
      return shown.startsWith('http') && shown;
    });
    await ask(`${this.session}/window`, undefined, 'DELETE');
    await this.ask('window', { handle: own });
    await this.ask('frame', { id: 0 });
    return address;
  }

  async picture(path: string): Promise<void> {
    mkdirSync(dirname(path), { recursive: true });
    await this.ask('frame/parent', {});
    const frame = await this.ask<Part>('element', { using: 'css selector', value: 'iframe' });
    const picture = await this.ask<string>(`element/${frame[ELEMENT]}/screenshot`);
    await this.ask('frame', { id: 0 });
    writeFileSync(path, Buffer.from(picture, 'base64'));
  }

  async close(): Promise<void> {
    await ask(this.session, undefined, 'DELETE').catch(() => {});
    this.driver.stop();
  }

  private async whenStill(
    selector: string,
    words: string,
    work: (part: Part) => Promise<void>,
  ): Promise<void> {
    for (const end = performance.now() + PATIENCE; ; await wait(100)) {
      const { part } = await this.find(selector, words);
      try {
        return await work(part);
      } catch (error) {
        if (STILL_MOVING.test(String(error)) && performance.now() < end) continue;
        throw new Error(`${selector} ${words}`, { cause: error });
      }
    }
  }

  private find(selector: string, words: string): Promise<{ part: Part; text: string }> {
    return until(`${selector} ${words}`, async () => {
      const found = await this.run(findPart, selector, words);
      return found as unknown as { part: Part; text: string } | undefined;
    });
  }

  private ask<Value = void>(command: string, body?: object): Promise<Value> {
    return ask(`${this.session}/${command}`, body);
  }
}

async function until<Found>(what: string, look: () => Promise<Found | undefined | false>): Promise<Found> {
  for (const end = performance.now() + PATIENCE; performance.now() < end; await wait(100)) {
    const found = await look();
    if (found) return found;
  }
  throw new Error(`Never came: ${what}`);
}

async function ask<Value>(address: string, body?: object, method = body ? 'POST' : 'GET'): Promise<Value> {
  const answer = await fetch(address, { method, body: body && JSON.stringify(body) });
  const { value } = (await answer.json()) as { value: Value & { error?: string; message?: string } };
  if (!answer.ok) throw new Error(`${value.error}: ${value.message}`);
  return value;
}

/* What follows runs in the page. */

function frameApp(language: string): void {
  localStorage['value.lang'] ??= `1 "${language}"`;
  const frame = document.createElement('iframe');
  frame.style.border = '0';
  frame.src = '/';
  document.body.style.margin = '0';
  document.body.replaceChildren(frame);
}

function resizeFrame({ width, height }: { width: number; height: number }): void {
  Object.assign(document.querySelector('iframe')!.style, { width: `${width}px`, height: `${height}px` });
}

function findPart(selector: string, words: string): { part: Element; text: string } | undefined {
  const part = [...document.querySelectorAll<HTMLElement>(selector)].find(
    (one) =>
      one.checkVisibility({ visibilityProperty: true }) &&
      !one.closest('.ion-page-hidden, .ion-page-invisible') &&
      `${one.ariaLabel} ${one.innerText}`.includes(words),
  );
  return part && { part, text: part.innerText };
}

interface WatchedTap {
  isHit: boolean;
  end(): void;
}

/** A tap takes a moment, in which the page may move: one that would hit another part does nothing. */
function watchTap(part: Element): void {
  const page = window as unknown as { tap?: WatchedTap };
  // WebDriver may have refused the last one.
  page.tap?.end();
  const steps = ['pointerdown', 'mousedown', 'pointerup', 'mouseup', 'click'];
  const look = (event: Event) => {
    const isHit = event.composedPath().includes(part);
    if (!isHit) event.stopImmediatePropagation();
    if (event.type === 'click') tap.isHit = isHit;
  };
  const tap = { isHit: false, end: () => steps.forEach((step) => removeEventListener(step, look, true)) };
  steps.forEach((step) => addEventListener(step, look, true));
  page.tap = tap;
}

function hasHit(): boolean {
  const { tap } = window as unknown as { tap: WatchedTap };
  tap.end();
  return tap.isHit;
}
