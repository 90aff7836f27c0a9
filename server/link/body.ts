import { type Context } from 'hono';
import { HTTPException } from 'hono/http-exception';

/** A request's body as it comes in. It is measured on the way, and breaks off where it grows longer than `limit`. */
export async function* bodyOf({ req }: Context, limit: number): AsyncGenerator<Uint8Array> {
  if (Number(req.header('content-length')) > limit) throw new HTTPException(413);
  const body = req.raw.body ?? new Blob([]).stream();
  let bytes = 0;
  try {
    for await (const piece of body.values({ preventCancel: true })) {
      bytes += piece.length;
      if (bytes > limit) throw new HTTPException(413);
      yield piece;
    }
  } catch (error) {
    // Who hangs up half-way is no failure of ours.
    throw error instanceof HTTPException ? error : new HTTPException(400, { cause: error });
  } finally {
    // What still comes after a refusal goes nowhere: left lying, it would block the connection for the next request.
    body.pipeTo(new WritableStream()).catch(() => {});
  }
}

/** All of it. `sender` counts what their other requests hold: together they get room for two of the longest. */
export async function wholeBodyOf(
  context: Context,
  limit: number,
  sender: { bytes: number } = { bytes: 0 },
): Promise<Buffer<ArrayBuffer>> {
  const pieces: Uint8Array[] = [];
  try {
    for await (const piece of bodyOf(context, limit)) {
      pieces.push(piece);
      sender.bytes += piece.length;
      if (sender.bytes > 2 * limit) throw new HTTPException(429);
    }
    return Buffer.concat(pieces);
  } finally {
    for (const piece of pieces) sender.bytes -= piece.length;
  }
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
