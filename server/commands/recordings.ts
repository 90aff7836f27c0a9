import { LIMITS } from '../limits';
import { succeeded, type CommandHandlers } from './handler';
import { invalid, text } from './payload';

/** Voice memos of racing notes. "nickname" carries the memo's name, "name" its sound as Base64. */
export const recordings: CommandHandlers = {
  WS_CODE_UPLOAD_GENERALNOTES_RECORDING_REQUEST: (payload, { server: { db }, userId }) => {
    const sound = Buffer.from(text(payload, 'name', LIMITS.memo), 'base64');
    if (sound.length === 0) throw invalid();
    const name = memoName(payload['nickname']);
    db.run(
      "INSERT OR REPLACE INTO UserFile (UserID, Kind, Name, Content) VALUES (?, 'memo', ?, ?)",
      userId,
      name,
      sound,
    );
    return succeeded();
  },
  // Deleting a memo that is gone already is no failure: the note ends up without one.
  WS_CODE_DELETE_GENERALNOTES_RECORDING_REQUEST: (payload, { server: { db }, userId }) => {
    const name = memoName(payload['nickname']);
    db.run("DELETE FROM UserFile WHERE UserID = ? AND Kind = 'memo' AND Name = ?", userId, name);
    return succeeded();
  },
};

function memoName(value: unknown): string {
  const name = typeof value === 'number' ? String(value) : value;
  if (typeof name !== 'string' || name === '' || name.length > 200) throw invalid();
  return name;
}
