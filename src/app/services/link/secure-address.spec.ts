/*
 * Runs addresses through `secured`, each beside the page it is asked from, and compares the text
 * that comes out.
 */
import { expect, it } from 'vitest';
import { secured } from './secure-address';

// The last two rows differ by port: localhost:8443 is the page's own host, localhost:8100 is not.
it.each([
  ['http://racing.example/a', 'https://racing.example', 'https://racing.example/a'],
  ['ws://racing.example:8443', 'https://racing.example:8443', 'wss://racing.example:8443'],
  ['http://localhost:8100/a', 'http://localhost:8100', 'http://localhost:8100/a'],
  ['ws://localhost:8443', 'https://localhost:8443', 'wss://localhost:8443'],
  ['http://localhost:8100', 'https://localhost', 'http://localhost:8100'],
])('takes %s, on a page of %s, for %s', (address, page, safe) => expect(secured(address, page)).toBe(safe));
