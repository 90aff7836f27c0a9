/*
 * Turns one client event into one reply text. The command number picks both the reply code and the
 * handler; the payload is read from the event under the request code's key, and the result goes
 * back under the reply code's key with the reqId unchanged. Handlers may throw to end a command,
 * and the kind of error decides which reply goes out.
 */
import {
  CODES,
  replyCodeOf,
  SERVER_ERRORS,
  WS_CODES_KEY_MAP,
  type ClientEvent,
  type CommandReply,
  type EventEnvelope,
} from '#protocol/commands';
import { AccessDenied, Refusal, type Session } from './handler';
import { isRecord } from './parse-event';

/** A reply as it goes out, whichever door it takes. */
export interface Answer {
  command: number;
  /** JSON. */
  text: string;
}

/**
 * Carries out one command and never rejects: whatever fails, up to the writing of the reply, ends this command alone.
 */
export async function answer(event: ClientEvent, session: Session): Promise<Answer> {
  const { command, reqId } = event;
  const replyCode = replyCodeOf(command);
  if (replyCode === undefined)
    return written({ command, reqId, Error: { code: SERVER_ERRORS.commandUnknown } });

  const reply = (result: CommandReply) =>
    written({ command: replyCode, reqId, [WS_CODES_KEY_MAP[replyCode]]: result });
  try {
    // The await has to stay inside the try: without it a handler's rejected promise would slip
    // past the catch and reject the answer itself.
    return reply(await run(event, session));
  } catch (error) {
    if (error instanceof AccessDenied) return written({ command: CODES.WS_CODE_ACCESS_DENIED, reqId });
    if (error instanceof Refusal) return reply({ result: false, code: error.code });
    console.error(`Command ${command} failed:`, error);
    return reply({ result: false, code: SERVER_ERRORS.failed });
  }
}

function run(event: ClientEvent, session: Session): CommandReply | Promise<CommandReply> {
  const handler = session.server.commands.get(event.command);
  if (!handler) throw new Refusal(SERVER_ERRORS.notFound);
  // A missing or null payload counts as an empty one, while an array or a bare value is refused.
  const payload = event[WS_CODES_KEY_MAP[event.command]] ?? {};
  if (!isRecord(payload)) throw new Refusal(SERVER_ERRORS.requestInvalid);
  return handler(payload, session);
}

function written(clientEvent: ClientEvent): Answer {
  return { command: clientEvent.command, text: JSON.stringify({ clientEvent } satisfies EventEnvelope) };
}
