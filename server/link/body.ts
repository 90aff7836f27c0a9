import { type HttpBindings } from '@hono/node-server';
import { type Context } from 'hono';
import { HTTPException } from 'hono/http-exception';
import { type SignedIn } from './require-sign-in';

/** So much of a long body is passed on at once. */
const PIECE = 256 * 1024;
/** Most bodies are shorter. */
const FIRST_ROOM = 1024;
/** Bytes that pieces have on average, after the first ones. Any network brings ten times as many at once. */
const [CRUMB, FIRST_PIECES] = [50, 500];

/** Passes a long body on in large pieces, and takes no more of it until `use` is done with one. */
export async function useBody(
  context: Context,
  limit: number,
  use: (piece: Buffer) => Promise<void>,
): Promise<void> {
  const gathered = new Gathered();
  await receive(context, limit, (bytes) => {
    gathered.add(bytes);
    return gathered.length < PIECE ? undefined : use(gathered.take());
  });
  if (gathered.length) await use(gathered.take());
}

/**
 * All of it. `sender` counts what their requests hold: together they get room for two of the longest. This one counts
 * until the caller takes it off again.
 */
export async function wholeBodyOf(
  context: Context,
  limit: number,
  sender: { bytes: number } = { bytes: 0 },
): Promise<Buffer<ArrayBuffer>> {
  const gathered = new Gathered();
  try {
    await receive(context, limit, (bytes) => {
      gathered.add(bytes);
      sender.bytes += bytes.length;
      if (sender.bytes > 2 * limit) throw new HTTPException(429);
    });
    return gathered.take();
  } catch (error) {
    sender.bytes -= gathered.length;
    throw error;
  }
}

/** Gives `use` the whole body of a member's request; what all requests of theirs hold at a time is limited as above. */
export function bodiesOfMembers() {
  const members = new Map<number, { bytes: number }>();
  return async <Result>(
    context: Context<SignedIn>,
    limit: number,
    use: (body: Buffer) => Promise<Result>,
  ): Promise<Result> => {
    const { userId } = context.var;
    const member = members.get(userId) ?? { bytes: 0 };
    members.set(userId, member);
    const body = await wholeBodyOf(context, limit, member);
    try {
      return await use(body);
    } finally {
      member.bytes -= body.length;
    }
  };
}

/** What it says in JSON, or null. */
export async function jsonOf(context: Context, limit: number): Promise<unknown> {
  const text = String(await wholeBodyOf(context, limit));
  try {
    return JSON.parse(text);
  } catch {
    return null;
  }
}

/** One buffer that grows: kept as they come, pieces of one byte would take a hundred and fifty each. */
class Gathered {
  length = 0;
  private room = Buffer.allocUnsafeSlow(FIRST_ROOM);

  add(bytes: Buffer): void {
    const length = this.length + bytes.length;
    if (length > this.room.length) {
      const larger = Buffer.allocUnsafeSlow(Math.max(length, 2 * this.room.length));
      this.room.copy(larger, 0, 0, this.length);
      this.room = larger;
    }
    bytes.copy(this.room, this.length);
    this.length = length;
  }

  /** Good until more is added. */
  take(): Buffer<ArrayBuffer> {
    const all = this.room.subarray(0, this.length);
    this.length = 0;
    return all;
  }
}

/**
 * Calls `take` with whatever comes, and waits where it gives something to wait for. The body is measured on the way, and
 * breaks off where it grows longer than `limit`. It is taken from the connection itself: the request's own stream reads
 * sixteen thousand pieces ahead, however large, and keeps them when the sender has gone.
 */
function receive(
  { req, env }: Context,
  limit: number,
  take: (bytes: Buffer) => Promise<void> | undefined | void,
): Promise<void> {
  const { incoming } = env as HttpBindings;
  return new Promise((resolve, reject) => {
    let [length, pieces] = [0, 0];
    const takeNext = (bytes: Buffer) => {
      length += bytes.length;
      // Each costs as much as a large one: millions of them would leave no time for anybody else. The request itself goes, not
      // just its connection: it would still pass on thousands that have come already.
      if (++pieces > FIRST_PIECES + length / CRUMB) return void incoming.destroy();
      try {
        if (length > limit) throw new HTTPException(413);
        const pause = take(bytes);
        if (pause) incoming.pause();
        pause?.then(() => incoming.resume(), fail);
      } catch (error) {
        fail(error);
      }
    };
    const leave = () => {
      incoming.off('data', takeNext).off('end', finish).off('close', hangUp);
      // What still comes after a refusal goes nowhere: left lying, it would block the connection for the next request.
      incoming.resume();
    };
    const finish = () => {
      leave();
      resolve();
    };
    const fail = (error: unknown) => {
      leave();
      reject(error as Error);
    };
    // That is no failure of ours.
    const hangUp = () => fail(new HTTPException(400));

    if (Number(req.header('content-length')) > limit) fail(new HTTPException(413));
    else if (incoming.destroyed) hangUp();
    else incoming.on('data', takeNext).on('end', finish).on('close', hangUp);
  });
}
