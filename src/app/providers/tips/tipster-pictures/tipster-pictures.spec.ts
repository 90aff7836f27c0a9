/*
 * Plays a portrait's way from server to device to face against a fake network, a Map for the
 * device's storage and a subject for the connection. The fetch stub uses up the answers in order
 * and counts its calls. The Map outlives restart(), so a new service finds what the old one kept.
 */
import { TestBed } from '@angular/core/testing';
import { BehaviorSubject } from 'rxjs';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { Files } from '#app/platform/storage/files';
import { WebSocketService } from '#app/services/web-socket.service';
import { TipsterPictures } from './tipster-pictures';

const FACE = 'tipster7.png';

const files = new Map<string, Blob>();
/** What the server answers, one after the other; then nothing. */
let answers: (Response | null)[];
/**
 * A null answer and an empty list both reject like a lost network, since shift() then gives null
 * or undefined.
 */
const ask = vi.fn(async () => answers.shift() ?? Promise.reject(new Error('no network')));
const picture = () => new Response('a face', { headers: { 'Content-Type': 'image/png' } });

beforeEach(() => {
  let address = 0;
  vi.stubGlobal('fetch', ask.mockClear());
  vi.stubGlobal('URL', Object.assign(URL, { createObjectURL: () => `blob:${++address}` }));
  files.clear();
  restart();
});
afterEach(() => void vi.unstubAllGlobals());

let pictures: TipsterPictures;
let connection: BehaviorSubject<boolean>;
/** Nothing more is asked before the connection is back. */
const hasGivenUp = () => vi.waitFor(() => expect(connection.observed).toBe(true));

function restart(): void {
  TestBed.resetTestingModule();
  const device = {
    read: async (path: string) => files.get(path),
    write: async (path: string, file: Blob) => void files.set(path, file),
  };
  connection = new BehaviorSubject(true);
  TestBed.configureTestingModule({
    providers: [
      { provide: Files, useValue: device },
      { provide: WebSocketService, useValue: { connectionStatusSubject: connection } },
    ],
  });
  pictures = TestBed.inject(TipsterPictures);
}

it('asks the server once for all that show a face, and not at all after a restart', async () => {
  answers = [picture()];
  const faces = await Promise.all([pictures.fetch(FACE), pictures.fetch(FACE)]);
  expect(faces).toEqual(['blob:1', 'blob:1']);
  expect(pictures.shown(FACE)).toBe('blob:1');
  restart();
  expect(await pictures.fetch(FACE)).toMatch('blob:');
  expect(ask).toHaveBeenCalledTimes(1);
});

it('tries twice, and once more when the connection is back', async () => {
  // The empty body has size 0 and counts as no picture, null fails the second try, and the third
  // answer waits for the connection.
  answers = [new Response(''), null, picture()];
  const face = pictures.fetch(FACE);
  await hasGivenUp();
  expect(ask).toHaveBeenCalledTimes(2);
  // The service skips the current true and filters out false, so the next true is what wakes it.
  connection.next(false);
  connection.next(true);
  expect(await face).toMatch(/^blob:/);
});

it('repairs a damaged picture once, however many faces show it', async () => {
  answers = [picture(), picture(), picture()];
  const damaged = await pictures.fetch(FACE);
  // The first call removes blob:1 and asks the server; the second finds that address gone and
  // joins the same promise.
  const repaired = await Promise.all([pictures.repair(FACE, damaged), pictures.repair(FACE, damaged)]);
  expect(repaired).toEqual(['blob:2', 'blob:2']);
  // A second repair rejects without asking, so one answer stays unused, and then waits for the
  // connection.
  void pictures.repair(FACE, 'blob:2');
  await hasGivenUp();
  expect(ask).toHaveBeenCalledTimes(2);
});
