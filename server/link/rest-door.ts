/*
 * Takes commands over HTTP by two ways that meet in `reply`. One finds the sign-in in the headers
 * and checks it before it reads the body; the other finds it in the fields of a form, and so has
 * to read first. `reply` works in turns under the member's id, parses the command, has it answered
 * and notes the response in `answers`, which all requests share and which limits how many a member
 * has on their way.
 */
import { type ServerResponse } from 'node:http';
import { type HttpBindings } from '@hono/node-server';
import { Hono, type Context } from 'hono';
import { compress } from 'hono/compress';
import { CODES, FORM_COMMAND_PATH, REST_COMMAND_PATH, SERVER_ERRORS } from '#protocol/commands';
import { type AppServer } from '../app-server';
import { answer } from '../commands/dispatch';
import { type Session } from '../commands/handler';
import { parseEvent } from '../commands/parse-event';
import { LIMITS } from '../limits';
import { bodiesOfMembers, wholeBodyOf } from './body';
import { cut } from './cut';
import { requireSignIn, sessionOf, signedOut, type SignedIn } from './require-sign-in';
import { inTurn } from './turns';

/** The same commands as over the socket, one a request. */
export function restDoor(server: AppServer): Hono<SignedIn> {
  const useBodyOfMember = bodiesOfMembers();
  const routes = new Hono<SignedIn>();
  routes.use(REST_COMMAND_PATH, compress());
  routes.post(REST_COMMAND_PATH, requireSignIn(server), (context) =>
    useBodyOfMember(context, LIMITS.message, (body) => reply(context, context.var, String(body))),
  );
  routes.post(FORM_COMMAND_PATH, async (context) => {
    // Whose form it is shows only after reading, hence the limit for strangers and no count for a
    // member.
    const body = await wholeBodyOf(context, LIMITS.stranger);
    // The request's headers carry the content type, whose boundary `formData` needs to take the
    // parts from each other. A body that is no form gives undefined.
    const form = await new Response(body, { headers: context.req.raw.headers })
      .formData()
      .catch(() => undefined);
    const [userId, webSecret, request] = ['userId', 'webSecret', 'postJson'].map((field) =>
      String(form?.get(field)),
    );
    const session = sessionOf(server, userId, webSecret);
    return session ? reply(context, session, request) : signedOut(server, context);
  });
  return routes;
}

function reply(context: Context, session: Session, request: string): Promise<Response> {
  return inTurn(String(session.userId), async () => {
    // A body may take its time.
    if (session.isOver()) return signedOut(session.server, context);
    const event = parseEvent(request);
    if (!event) return context.json({ result: false, code: SERVER_ERRORS.requestInvalid }, 400);
    const { command, text } = await answer(event, session);
    makeRoom((context.env as HttpBindings).outgoing, session.userId);
    const status = command === CODES.WS_CODE_ACCESS_DENIED ? 403 : 200;
    return context.body(text, status, { 'Content-Type': 'application/json' });
  });
}

/** Those on their way to each member, oldest first. */
const answers = new Map<number, Set<ServerResponse>>();

/**
 * Room for one more. Beyond the limit the oldest one's connection ends: a phone that has lost its line must not wait for
 * its dead ones.
 */
function makeRoom(outgoing: ServerResponse, userId: number): void {
  // Its `close` may have passed already, and then nothing would ever take it out of the set again.
  if (outgoing.destroyed) return;
  const theirs = answers.get(userId) ?? new Set();
  answers.set(userId, theirs.add(outgoing));
  outgoing.once('close', () => {
    theirs.delete(outgoing);
    if (theirs.size === 0) answers.delete(userId);
  });
  // A set keeps the order in which things were added, so the first is the oldest. Cutting its
  // connection brings on its `close`, which removes it above.
  const [oldest] = theirs;
  if (theirs.size > LIMITS.answers && oldest.socket) cut(oldest.socket);
}
