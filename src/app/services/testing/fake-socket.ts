import { NgZone } from '@angular/core';
import { vi } from 'vitest';
import { type ClientEvent } from '#protocol/commands';

/** Stands in for the browser's WebSocket. The test plays the server and the network. */
export class FakeSocket {
  static readonly opened: FakeSocket[] = [];
  /** What a new socket meets after 10 ms; "nothing" leaves it to the test. */
  static server: 'opens' | 'refuses' | 'nothing' = 'nothing';

  readonly sent: ClientEvent[] = [];
  /** The browser calls a socket's handlers in the zone where it was opened. */
  readonly isInAngularZone = NgZone.isInAngularZone();
  closedWith?: [code?: number, reason?: string];
  binaryType = '';
  onopen?: (() => void) | null;
  onmessage?: ((event: { data: unknown }) => void) | null;
  onclose?: ((event: { code: number }) => void) | null;

  constructor(readonly url: string) {
    FakeSocket.opened.push(this);
    const { server } = FakeSocket;
    if (server !== 'nothing') setTimeout(() => (server === 'opens' ? this.accept() : this.drop()), 10);
  }

  static install(): void {
    FakeSocket.opened.length = 0;
    FakeSocket.server = 'nothing';
    vi.stubGlobal('WebSocket', Object.assign(FakeSocket, { CONNECTING: 0, OPEN: 1, CLOSING: 2, CLOSED: 3 }));
  }

  static get last(): FakeSocket {
    return FakeSocket.opened.at(-1)!;
  }

  // what the app calls

  send(text: string): void {
    this.sent.push((JSON.parse(text) as { clientEvent: ClientEvent }).clientEvent);
  }

  close(code?: number, reason?: string): void {
    this.closedWith = [code, reason];
  }

  // what the test calls

  accept(): void {
    this.onopen?.();
  }

  say(clientEvent: unknown): void {
    this.onmessage?.({ data: JSON.stringify({ clientEvent }) });
  }

  frame(bytes: Uint8Array): void {
    this.onmessage?.({ data: bytes.slice().buffer });
  }

  drop(code = 1006): void {
    this.onclose?.({ code });
  }
}
