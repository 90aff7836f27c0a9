import { type CommandReply } from '#protocol/commands';
import { LIMITS } from '../limits';
import { keepFile, removeFile } from '../store/memos-and-pictures';
import { succeeded, type CommandHandlers, type Session } from './handler';
import { invalid, text } from './payload';

/** Voice memos of racing notes. "nickname" carries the memo's name, "name" its sound as Base64. */
export const recordings: CommandHandlers = {
  WS_CODE_UPLOAD_GENERALNOTES_RECORDING_REQUEST: (payload, session) =>
    keepMemo(session, payload['nickname'], Buffer.from(text(payload, 'name', LIMITS.memo), 'base64')),
  // Deleting a memo that is gone already is no failure: the note ends up without one.
  WS_CODE_DELETE_GENERALNOTES_RECORDING_REQUEST: (payload, { server: { db }, userId }) => {
    removeFile(db, userId, 'memo', memoName(payload['nickname']));
    return succeeded();
  },
};

export function keepMemo({ server, userId }: Session, nickname: unknown, sound: Buffer): CommandReply {
  if (sound.length === 0) throw invalid();
  const name = memoName(nickname);
  server.db.transaction(() => keepFile(server, userId, 'memo', name, sound));
  return succeeded();
}

function memoName(value: unknown): string {
  const name = typeof value === 'number' ? String(value) : value;
  if (typeof name !== 'string' || name === '' || name.length > 200) throw invalid();
  return name;
}
