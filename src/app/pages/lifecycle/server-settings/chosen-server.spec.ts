/*
 * Pins down which texts pass as a bare host and as a port from 1 to 65535.
 */
import { expect, it } from 'vitest';
import { isHost, isPort } from './chosen-server';

// In "racing.example:8100" the parsed hostname lacks the port, so it differs from the text and is
// refused.
it.each([
  ['racing.example', true],
  ['192.168.0.7', true],
  ['[::1]', true],
  ['', false],
  ['https://racing.example', false],
  ['racing.example/app', false],
  ['racing.example:8100', false],
  ['somebody@racing.example', false],
  ['racing example', false],
])('takes "%s" as a host: %s', (text, isOne) => expect(isHost(text)).toBe(isOne));

it.each([
  ['1', true],
  ['65535', true],
  ['0', false],
  ['65536', false],
  ['80a', false],
  ['-1', false],
  ['', false],
])('takes "%s" as a port: %s', (text, isOne) => expect(isPort(text)).toBe(isOne));
