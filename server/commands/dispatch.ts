import {
  CODES,
  replyCodeOf,
  SERVER_ERRORS,
  WS_CODES_KEY_MAP,
  type ClientEvent,
  type CommandReply,
} from '#protocol/commands';
import { AccessDenied, Refusal, type Payload, type Session } from './handler';

/** The event in a text that should hold { clientEvent: { command, … } }, or nothing. */
export function parseEvent(text: string): ClientEvent | undefined {
  try {
    const event = (JSON.parse(text) as { clientEvent?: ClientEvent } | null)?.clientEvent;
    return isRecord(event) && Number.isInteger(event.command) ? event : undefined;
  } catch {
    return undefined;
  }
}

/** Answers one command; the socket and the REST door send on what this gives. */
export async function answer(event: ClientEvent, session: Session): Promise<ClientEvent> {
  const { command, reqId } = event;
  const replyCode = replyCodeOf(command);
  if (replyCode === undefined) return { command, reqId, Error: { code: SERVER_ERRORS.commandUnknown } };
  try {
    return { command: replyCode, reqId, [WS_CODES_KEY_MAP[replyCode]]: await run(event, session) };
  } catch (error) {
    if (error instanceof AccessDenied) return { command: CODES.WS_CODE_ACCESS_DENIED, reqId };
    throw error;
  }
}

async function run(event: ClientEvent, session: Session): Promise<CommandReply> {
  const payload = event[WS_CODES_KEY_MAP[event.command]] ?? {};
  if (!isRecord(payload)) return { result: false, code: SERVER_ERRORS.requestInvalid };
  try {
    const handler = session.server.commands.get(event.command);
    if (!handler) throw new Refusal(SERVER_ERRORS.notFound);
    return await handler(payload as Payload, session);
  } catch (error) {
    if (error instanceof AccessDenied) throw error;
    if (error instanceof Refusal) return { result: false, code: error.code };
    console.error(`Command ${event.command} failed:`, error);
    return { result: false, code: SERVER_ERRORS.failed };
  }
}

function isRecord(value: unknown): value is Record<string, unknown> {
  return typeof value === 'object' && value !== null && !Array.isArray(value);
}
