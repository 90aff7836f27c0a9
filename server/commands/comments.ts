/*
 * Stores and lists users' comments in one table, where Topic joins a kind and a number, as in
 * 'race:5'. add and read each build a handler from the kind and the payload field that holds the
 * number. Both handlers of a list must use the same kind, though their fields may differ: races
 * take topicId when adding and raceId when reading.
 */
import { type CommandReply } from '#protocol/commands';
import { refuseTooMuch } from '../store/room';
import {
  AccessDenied,
  succeeded,
  type CommandHandlers,
  type Handler,
  type Payload,
  type Session,
} from './handler';
import { integer, text } from './payload';

/** Comments of users, one list for each kind and topic. */
export const comments: CommandHandlers = {
  WS_CODE_ADD_FB_COMMENT_REQUEST: add('topic', 'topicId'),
  WS_CODE_GET_FB_COMMENT_REQUEST: read('topic', 'topicId'),
  WS_CODE_BLOCK_FB_COMMENT_REQUEST: block,
  WS_CODE_ADD_FB_TIPS_COMMENT_REQUEST: add('tips', 'tipsId'),
  WS_CODE_GET_FB_TIPS_COMMENT_REQUEST: read('tips', 'tipsId'),
  WS_CODE_ADD_RACE_COMMENT_REQUEST: add('race', 'topicId'),
  WS_CODE_GET_RACE_COMMENT_REQUEST: read('race', 'raceId'),
  WS_CODE_BLOCK_RACE_COMMENT_REQUEST: block,
  WS_CODE_GET_ADD_TIPS_COMMENT_REQUEST: add('horse-tips', 'tipsId'),
  WS_CODE_GET_GET_TIPS_COMMENT_REQUEST: read('horse-tips', 'id'),
};

function add(kind: string, topicField: string): Handler {
  return (payload, { server, userId }) => {
    // All fields are checked here, before the transaction begins.
    const comment = [
      `${kind}:${integer(payload, topicField)}`,
      userId,
      text(payload, 'message', 2000),
      integer(payload, 'refCommentId', 0),
    ];
    const { lastInsertRowid: id } = server.db.transaction(() => {
      const added = server.db.run(
        `INSERT INTO Comment (Topic, UserID, Message, RefCommentID, Date) VALUES (?, ?, ?, ?, datetime('now'))`,
        ...comment,
      );
      // Runs after the insert and in the same transaction, so it counts the new comment too, and a
      // refusal thrown here undoes the insert.
      refuseTooMuch(server, userId);
      return added;
    });
    return succeeded({ id });
  };
}

function read(kind: string, topicField: string): Handler {
  return (payload, { server: { db } }) => {
    const start = Math.max(0, integer(payload, 'startIdx', 0));
    // The end is exclusive: startIdx 50 alone gives 50 to 100, hence 50 rows.
    const end = integer(payload, 'endIdx', start + 50);
    // At most 100 rows are returned. An end before the start gives 0, since SQLite would read a
    // negative LIMIT as no limit.
    const Comments = db.all(
      `SELECT Comment.ID id, Nickname nickname, Message message, RefCommentID refCommentId, Date date
       FROM Comment JOIN Account ON Account.ID = UserID WHERE Topic = ? AND Censored = 0
       ORDER BY Comment.ID DESC LIMIT ? OFFSET ?`,
      `${kind}:${integer(payload, topicField)}`,
      Math.min(100, Math.max(0, end - start)),
      start,
    );
    return succeeded({ Comments });
  };
}

/** Hides a comment. Only its writer may: no account here has a moderator's rights. */
function block(payload: Payload, { server, userId }: Session): CommandReply {
  // A request with neither flag true shows the comment again.
  const hide = payload['censored'] === true || payload['tempCensored'] === true;
  const { changes } = server.db.run(
    'UPDATE Comment SET Censored = ? WHERE ID = ? AND UserID = ?',
    Number(hide),
    integer(payload, 'id'),
    userId,
  );
  // No row changes for an unknown id or for someone else's comment, and both get the same refusal.
  if (changes === 0) throw new AccessDenied();
  return succeeded();
}
