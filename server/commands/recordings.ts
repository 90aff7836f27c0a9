import { LIMITS } from '../limits';
import { keepFile, removeFile } from '../store/memos-and-pictures';
import { succeeded, type CommandHandlers } from './handler';
import { invalid, text } from './payload';

/** Voice memos of racing notes. "nickname" carries the memo's name, "name" its sound as Base64. */
export const recordings: CommandHandlers = {
  WS_CODE_UPLOAD_GENERALNOTES_RECORDING_REQUEST: (payload, { server, userId }) => {
    const sound = Buffer.from(text(payload, 'name', LIMITS.memo), 'base64');
    if (sound.length === 0) throw invalid();
    const name = memoName(payload['nickname']);
    server.db.transaction(() => keepFile(server, userId, 'memo', name, sound));
    return succeeded();
  },
  // Deleting a memo that is gone already is no failure: the note ends up without one.
  WS_CODE_DELETE_GENERALNOTES_RECORDING_REQUEST: (payload, { server: { db }, userId }) => {
    removeFile(db, userId, 'memo', memoName(payload['nickname']));
    return succeeded();
  },
};

function memoName(value: unknown): string {
  const name = typeof value === 'number' ? String(value) : value;
  if (typeof name !== 'string' || name === '' || name.length > 200) throw invalid();
  return name;
}
