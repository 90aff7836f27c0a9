/*
 * Plays browser events against a mocked visibility state and checks that doubled signals are told
 * once.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { AppLifecycle } from './app-lifecycle';

afterEach(() => vi.restoreAllMocks());

it('tells each pause and each return once, and no return at the start', () => {
  // Mocked before the service is made, which takes its starting state from it.
  const state = vi.spyOn(document, 'visibilityState', 'get').mockReturnValue('visible');
  const lifecycle = new AppLifecycle();
  const told: string[] = [];
  lifecycle.pause.subscribe(() => told.push('pause'));
  lifecycle.resume.subscribe(() => told.push('resume'));

  // Visible follows visible here, so nothing is told.
  window.dispatchEvent(new Event('pageshow'));
  expect(told).toEqual([]);
  state.mockReturnValue('hidden');
  document.dispatchEvent(new Event('visibilitychange'));
  // The second sign of the same pause, which must add nothing.
  window.dispatchEvent(new Event('pagehide'));
  expect(told).toEqual(['pause']);
  state.mockReturnValue('visible');
  window.dispatchEvent(new Event('pageshow'));
  document.dispatchEvent(new Event('visibilitychange'));
  expect(told).toEqual(['pause', 'resume']);
});
