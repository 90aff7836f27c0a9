/*
 * Checks, with a fake server, when StickerCount sends a messaging app's type and when it keeps
 * still.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { WebSocketService } from '#app/services/web-socket.service';
import { StickerCount } from './sticker-count';

it('tells of each messaging app once, and again after a refusal or without a connection', async () => {
  const server = {
    isConnected: vi.fn(() => true),
    sendLogStickerViewCount: vi.fn(async (_type: string) => ({ result: true })),
  };
  TestBed.configureTestingModule({ providers: [{ provide: WebSocketService, useValue: server }] });
  const { sendLogStickerViewCount: sent } = server;
  const count = TestBed.inject(StickerCount);

  // Holds for one call only; after it the server counts as connected.
  server.isConnected.mockReturnValueOnce(false);
  await count.logStickerToServer('WeChat');
  expect(sent).not.toHaveBeenCalled();
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  sent.mockRejectedValueOnce({ result: false });
  for (const app of ['WeChat', 'WeChat', 'WeChat', 'Signal']) await count.logStickerToServer(app);
  // The first WeChat call is refused and leaves no mark, the second succeeds, the third is
  // skipped; Signal adds '3'.
  expect(sent.mock.calls.flat()).toEqual(['4', '4', '3']);
});
