import { spawn, type ChildProcess } from 'node:child_process';
import { once } from 'node:events';
import { existsSync, readdirSync } from 'node:fs';
import { createServer, type AddressInfo } from 'node:net';
import { setTimeout as wait } from 'node:timers/promises';
import { isOnPath } from '../../../tools/chromium';
import { PATIENCE } from '../page-time';

const SAFARI = !!process.env['SAFARI'];
const SCREEN = '1400x1100x24';

/** Whether journeys can run in WebKit here: in Safari if it is asked for, else in what Debian has of the engine. */
export const hasWebKit = SAFARI || ['WebKitWebDriver', 'Xvfb'].every(isOnPath);

/** A program that takes WebDriver's commands and passes them on to a browser. */
export interface Driver {
  url: string;
  /** What to ask it for. */
  capabilities: Record<string, unknown>;
  stop(): void;
}

export async function startDriver(): Promise<Driver> {
  const port = await freePort();
  if (SAFARI) {
    const safari = spawn('safaridriver', ['--port', `${port}`], { stdio: 'inherit' });
    return whenReady(port, { browserName: 'safari' }, [safari]);
  }
  // It finds a free number for itself and writes it there.
  const screen = spawn('Xvfb', ['-displayfd', '3', '-nolisten', 'tcp', '-screen', '0', SCREEN], {
    stdio: ['ignore', 'ignore', 'ignore', 'pipe'],
  });
  const hasEnded = once(screen, 'exit').then(() => Promise.reject(new Error('Xvfb has ended.')));
  const [display] = (await Promise.race([once(screen.stdio[3]!, 'data'), hasEnded])) as [Buffer];
  const driver = spawn('WebKitWebDriver', [`--port=${port}`], {
    stdio: 'ignore',
    env: {
      ...process.env,
      DISPLAY: `:${display.toString().trim()}`,
      GDK_BACKEND: 'x11',
      LIBGL_ALWAYS_SOFTWARE: '1',
      // Without a desktop, the browser would wait for its screen reader.
      NO_AT_BRIDGE: '1',
      TZ: 'Asia/Hong_Kong',
      // Root gets none. The browser opens our own pages alone.
      WEBKIT_DISABLE_SANDBOX_THIS_IS_DANGEROUS: '1',
    },
  });
  const browserOptions = { binary: browserPath(), args: ['--automation'] };
  const capabilities = { browserName: 'MiniBrowser', 'webkitgtk:browserOptions': browserOptions };
  return whenReady(port, capabilities, [driver, screen]);
}

/** The engine's own small browser lies in a folder named after the machine's architecture. */
function browserPath(): string | undefined {
  return readdirSync('/usr/lib')
    .map((folder) => `/usr/lib/${folder}/webkit2gtk-4.1/MiniBrowser`)
    .find(existsSync);
}

async function freePort(): Promise<number> {
  const server = createServer().listen(0, '127.0.0.1');
  await once(server, 'listening');
  const { port } = server.address() as AddressInfo;
  server.close();
  await once(server, 'close');
  return port;
}

async function whenReady(
  port: number,
  capabilities: Record<string, unknown>,
  programs: ChildProcess[],
): Promise<Driver> {
  const url = `http://127.0.0.1:${port}`;
  const stop = () => programs.forEach((program) => program.kill());
  for (const end = performance.now() + PATIENCE; performance.now() < end; await wait(100)) {
    if (programs.some(({ exitCode }) => exitCode !== null)) break;
    const answer = await fetch(`${url}/status`).catch(() => null);
    if (answer?.ok) return { url, capabilities, stop };
  }
  stop();
  throw new Error("The browser's driver does not answer.");
}
