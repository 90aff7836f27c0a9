/*
 * Runs WakeLock against a stubbed navigator that keeps its locks in a list, and counts those not
 * yet released after holding, resuming and releasing.
 */
import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { afterEach, expect, it, vi } from 'vitest';
import { AppLifecycle } from './app-lifecycle';
import { WakeLock } from './wake-lock';

const locks: { released: boolean; release(): Promise<void> }[] = [];
const held = () => locks.filter((lock) => !lock.released).length;

async function request() {
  const lock = {
    released: false,
    release: async () => {
      lock.released = true;
    },
  };
  locks.push(lock);
  return lock;
}

afterEach(() => vi.unstubAllGlobals());

it('takes the lock again after each visit to another app, until it is released', async () => {
  // Must come before the inject: WakeLock looks for `wakeLock` in the navigator once, as it is
  // created.
  vi.stubGlobal('navigator', { wakeLock: { request } });
  const resume = new Subject<void>();
  TestBed.configureTestingModule({ providers: [{ provide: AppLifecycle, useValue: { resume } }] });
  const wakeLock = TestBed.inject(WakeLock);
  const comeBack = async () => {
    await locks.at(-1)?.release();
    resume.next();
    await Promise.resolve();
    await Promise.resolve();
  };

  // Neither call finds a lock, so both request one; the second then sees the first still held and
  // releases its own.
  expect(await Promise.all([wakeLock.hold(), wakeLock.hold()])).toEqual([true, true]);
  expect(held()).toBe(1);
  await comeBack();
  expect(held()).toBe(1);
  await wakeLock.release();
  await comeBack();
  expect(held()).toBe(0);
});
