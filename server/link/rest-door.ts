import { Hono } from 'hono';
import { bodyLimit } from 'hono/body-limit';
import { CODES, REST_COMMAND_PATH, SERVER_ERRORS } from '#protocol/commands';
import { type AppServer } from '../app-server';
import { answer, parseEvent } from '../commands/dispatch';
import { requireSignIn, type SignedIn } from './require-sign-in';

/** The same commands as over the socket, one a request. */
export function restDoor(server: AppServer): Hono<SignedIn> {
  const routes = new Hono<SignedIn>();
  routes.post(
    REST_COMMAND_PATH,
    requireSignIn(server),
    bodyLimit({ maxSize: 12_000_000 }),
    async (context) => {
      const event = parseEvent(await context.req.text());
      if (!event) return context.json({ result: false, code: SERVER_ERRORS.requestInvalid }, 400);
      const reply = await answer(event, { userId: context.var.userId, server });
      return context.json({ clientEvent: reply }, reply.command === CODES.WS_CODE_ACCESS_DENIED ? 403 : 200);
    },
  );
  return routes;
}
