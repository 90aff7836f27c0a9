import { setImmediate as othersHadTheirTurn } from 'node:timers/promises';
import { type HttpBindings } from '@hono/node-server';
import { type Context } from 'hono';
import { HTTPException } from 'hono/http-exception';

/** What waits, by who asked for it. */
const lines = new Map<string, (() => void)[]>();
let isBusy = false;

/**
 * Carries out `work` when it is its turn: there is one piece of work between two looks at what the network brings, and
 * everybody who waits has one done before anybody has a second. Whoever asks for hundreds at once holds up nobody but
 * themselves. A mere pause before each would not do: Node ends all pauses of a moment together.
 */
export function inTurn<Result>(asker: string, work: () => Result): Promise<Awaited<Result>> {
  return new Promise((resolve, reject) => {
    const line = lines.get(asker) ?? [];
    lines.set(asker, line);
    line.push(() => {
      try {
        resolve(work() as Awaited<Result>);
      } catch (error) {
        reject(error as Error);
      }
    });
    if (!isBusy) void workOff();
  });
}

/**
 * The same for what a request asks for, unless its sender has hung up by then. Thousands of such requests would otherwise
 * keep all who share the sender's address waiting for minutes.
 */
export function answerInTurn<Result>(
  { env }: Context,
  asker: string,
  answer: () => Result,
): Promise<Awaited<Result>> {
  const outgoing = (env as HttpBindings | undefined)?.outgoing;
  return inTurn(asker, () => {
    if (outgoing?.destroyed) throw new HTTPException(400);
    return answer();
  });
}

async function workOff(): Promise<void> {
  isBusy = true;
  // Who is put back at the end of the map comes up again in this same loop: behind those who came meanwhile.
  for (const [asker, line] of lines) {
    const next = line.shift()!;
    next();
    await othersHadTheirTurn();
    lines.delete(asker);
    if (line.length) lines.set(asker, line);
  }
  isBusy = false;
}
