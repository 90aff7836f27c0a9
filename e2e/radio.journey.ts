/*
 * Steers the radio address through the control and watches how the button on the race card
 * follows: playing, broken, playing again, off. Frames sent by the page are counted for the
 * reports on listening, and responses are timed to see how soon a broken stream is tried again.
 */
import { expect, it } from 'vitest';
import { CODES } from '#protocol/commands';
import { DOWNLOADS } from '#protocol/downloads';
import { control } from './support/control';
import { openDevice } from './support/device';
import { serverUrl } from './support/server';
import { signIn } from './support/sign-in';

it('plays the live radio, moves with it, tries again when it breaks, and is off when nothing is on the air', async () => {
  const stream = serverUrl + DOWNLOADS.radioStream;
  await control('radio', stream);
  const { page } = await openDevice({ size: 'tablet', language: 'EN', expectedErrors: [/none\.wav/] });
  let reports = 0;
  const isReport = (frame: string) => frame.includes(`"command":${CODES.WS_CODE_LOG_LIVE_STREAMING_REQUEST}`);
  page.on('websocket', (socket) =>
    socket.on('framesent', ({ payload }) => (reports += isReport(String(payload)) ? 1 : 0)),
  );
  await signIn(page);
  const radio = page.locator('page-race-cards live-streaming button');
  const shows = (look: string) => page.locator(`page-race-cards live-streaming .${look}`).waitFor();

  await radio.click();
  await shows('playing');
  await expect.poll(() => reports).toBe(1);

  const tries: number[] = [];
  page.on('response', (response) => {
    if (response.url().endsWith('none.wav')) tries.push(response.request().timing().startTime);
  });
  await control('radio', `${serverUrl}/media/none.wav`);
  await expect.poll(() => tries.length).toBe(2);
  // Start times are in milliseconds, so the second try has to come more than nine seconds after
  // the first.
  expect(tries[1]! - tries[0]!).toBeGreaterThan(9000);
  await control('radio', stream);
  await shows('playing');

  await control('radio');
  await shows('off');
  // The count runs through the whole journey: one report after the tap, and two in all once the
  // radio is off, however often the stream was tried in between.
  await expect.poll(() => reports).toBe(2);
  await control('radio', stream);
  await page.getByRole('button', { name: 'Play live radio' }).waitFor();
});
