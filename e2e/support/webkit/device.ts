import { cpSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, onTestFinished } from 'vitest';
import { beforeTheApp } from '../browser';
import { keepPicture } from '../failure-picture';
import { appFolder, serverUrl, timeShift } from '../server';
import { WebKitWindow } from './window';

/** WebDriver can't run a script before the app, so the server hands out the app's page with one more in it. */
const SCRIPT = 'before-the-app.js';
/** Phones have none. On a computer they would take taps that are meant for what lies below them. */
const NO_SCROLLBARS = '<style>*, ion-content::part(scroll) { scrollbar-width: none }</style>';

/** A new device with nothing on it, showing the app in English. An error on the console fails the journey. */
export async function openInWebKit(): Promise<WebKitWindow> {
  const page = join(appFolder, 'index.html');
  rmSync(appFolder, { recursive: true });
  cpSync('dist/app', appFolder, { recursive: true });
  writeFileSync(
    page,
    readFileSync(page, 'utf8').replace(/<base [^>]*>/, `$&${NO_SCROLLBARS}<script src="${SCRIPT}"></script>`),
  );
  const script = `(${noteErrors})(); (${forgetNews})(); ${beforeTheApp({ timeShift, language: 'EN' })}`;
  writeFileSync(join(appFolder, SCRIPT), script);
  const window = await WebKitWindow.open(serverUrl);
  onTestFinished(async ({ task }) => {
    const look = async () => {
      await keepPicture(task, await window.run(() => location.href), (path) => window.picture(path));
      return window.run(() => (top as unknown as Notes).errors);
    };
    expect(await look().finally(() => window.close())).toEqual([]);
  });
  return window;
}

/** Runs in the page: takes away what came after the oldest Safari that the app is built for, 16.4. */
function forgetNews(): void {
  const iterator = Object.getPrototypeOf(Object.getPrototypeOf([].values()));
  const news: [owner: object, names: string][] = [
    [URL, 'canParse parse'],
    [Promise, 'withResolvers try'],
    [Object, 'groupBy'],
    [Map, 'groupBy'],
    [AbortSignal, 'any'],
    [ArrayBuffer.prototype, 'transfer'],
    [Blob.prototype, 'bytes'],
    [Response.prototype, 'bytes'],
    [
      Set.prototype,
      'union intersection difference symmetricDifference isSubsetOf isSupersetOf isDisjointFrom',
    ],
    [iterator, 'map filter take drop flatMap reduce toArray forEach some every find'],
  ];
  for (const [owner, names] of news) for (const name of names.split(' ')) Reflect.deleteProperty(owner, name);
}

/** They are kept around the app's frame, where they outlast a reload. */
interface Notes {
  errors: string[];
}

/** Runs in the page, since WebDriver doesn't hand out what stands on the console. */
function noteErrors(): void {
  const errors = ((top as unknown as Notes).errors ??= []);
  const { error } = console;
  console.error = (...parts: unknown[]) => {
    errors.push(parts.join(' '));
    error(...parts);
  };
  addEventListener('unhandledrejection', ({ reason }) => errors.push(String(reason)));
  addEventListener('securitypolicyviolation', ({ blockedURI }) => errors.push(`refused: ${blockedURI}`));
  const noteError = ({ message, target }: ErrorEvent) => {
    // What has changed its size in answer to a new one is drawn a frame later.
    if (message?.startsWith('ResizeObserver loop')) return;
    errors.push(message ?? `not loaded: ${(target as Element).outerHTML}`);
  };
  // Those of pictures and scripts pass the window on their way to them, and don't come back.
  addEventListener('error', noteError, true);
}
