import { type Context } from 'hono';
import { answerInTurn } from '../link/turns';
import { type Database } from '../store/database';
import { fileOf, hasFile, type StoredFile } from '../store/memos-and-pictures';

/** Sends a memo or picture when it is the turn of `asker`; nothing when there is none. Its head needs no look into it. */
export function sendStored(
  context: Context,
  asker: string,
  db: Database,
  file: StoredFile,
  headers: Record<string, string>,
): Promise<Response | undefined> {
  return answerInTurn(context, asker, () => {
    if (context.req.method === 'HEAD')
      return hasFile(db, file) ? context.body(null, 200, headers) : undefined;
    const content = fileOf(db, file);
    return content && context.body(content, 200, headers);
  });
}
