import { execFileSync } from 'node:child_process';
import { chromium } from 'playwright-core';
import { chromiumPath } from './chromium';

/**
 * Films the sample clip that the local server plays in place of races: `npx tsx tools/film-clip.ts`.
 * A canvas is drawn and recorded in a browser; nothing comes from elsewhere. It needs ffmpeg.
 */
const SECONDS = 6;
const browser = await chromium.launch({ executablePath: chromiumPath() });
const page = await browser.newPage();
// The helper that the compiler puts around named functions is not known in the page.
await page.evaluate('globalThis.__name = (work) => work');
const film = await page.evaluate(async (seconds) => {
  const canvas = Object.assign(document.createElement('canvas'), { width: 480, height: 270 });
  const pen = canvas.getContext('2d')!;
  const colours = ['#c8102e', '#1f5fbf', '#f2b705', '#7a3ea1', '#ffffff'];

  const drawHorse = (x: number, y: number, colour: string, step: number) => {
    pen.strokeStyle = pen.fillStyle = '#4a2f1d';
    pen.lineWidth = 5;
    pen.beginPath();
    pen.ellipse(x, y, 24, 10, 0, 0, 7);
    pen.fill();
    pen.beginPath();
    pen.moveTo(x + 18, y - 4);
    pen.lineTo(x + 34, y - 20);
    pen.lineTo(x + 44, y - 15);
    for (const [leg, phase] of [-16, -10, 12, 18].entries()) {
      const swing = Math.sin(step + leg * 1.7) * 12;
      pen.moveTo(x + phase, y + 5);
      pen.lineTo(x + phase + swing, y + 26);
    }
    pen.stroke();
    pen.fillStyle = colour;
    pen.beginPath();
    pen.arc(x + 2, y - 18, 8, 0, 7);
    pen.fill();
    pen.fillRect(x - 7, y - 14, 16, 10);
  };

  const draw = (time: number) => {
    pen.fillStyle = '#bcdcf0';
    pen.fillRect(0, 0, 480, 110);
    pen.fillStyle = '#3f8f4f';
    pen.fillRect(0, 110, 480, 160);
    pen.fillStyle = '#ffffff';
    pen.fillRect(0, 118, 480, 4);
    for (let post = 0; post < 9; post++)
      pen.fillRect(((((post * 60 - time * 260) % 540) + 540) % 540) - 30, 104, 4, 34);
    colours.forEach((colour, lane) =>
      drawHorse(
        150 + 40 * lane + 30 * Math.sin(time * 0.9 + lane * 2),
        150 + lane * 20,
        colour,
        time * 16 + lane,
      ),
    );
  };

  const recorder = new MediaRecorder(canvas.captureStream(25), {
    // What every iPhone plays.
    mimeType: 'video/mp4;codecs=avc1.42E01E',
    videoBitsPerSecond: 350_000,
  });
  const pieces: Blob[] = [];
  recorder.ondataavailable = ({ data }) => pieces.push(data);
  const stopped = new Promise((resolve) => (recorder.onstop = resolve));
  const started = performance.now();
  recorder.start();
  await new Promise<void>((resolve) => {
    const frame = () => {
      const time = (performance.now() - started) / 1000;
      draw(time);
      if (time < seconds) requestAnimationFrame(frame);
      else resolve();
    };
    frame();
  });
  recorder.stop();
  await stopped;
  return [...new Uint8Array(await new Blob(pieces).arrayBuffer())];
}, SECONDS);
await browser.close();
// Browsers write a film in pieces, as it comes, and older iPhones want it whole. The pictures stay as they are.
const whole = ['-c', 'copy', '-movflags', '+faststart', '-y', 'server/media/sample.mp4'];
execFileSync('ffmpeg', ['-v', 'error', '-i', '-', ...whole], { input: Buffer.from(film) });
