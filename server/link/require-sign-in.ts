import { type Context, type MiddlewareHandler } from 'hono';
import { type EndOfSignIn } from '#protocol/accounts';
import { CODES, USER_ID_HEADER, WEB_SECRET_HEADER } from '#protocol/commands';
import { isAccountClosed } from '../accounts/accounts';
import { signedInUser } from '../accounts/sign-ins';
import { type AppServer } from '../app-server';
import { type Session } from '../commands/handler';

export interface SignedIn {
  Variables: Session;
}

/** Lets a request pass only with the two headers of a live sign-in. */
export function requireSignIn(server: AppServer): MiddlewareHandler<SignedIn> {
  return async (context, next) => {
    const session = sessionOf(server, userIdIn(context), secretIn(context));
    if (!session) return signedOut(server, context);
    context.set('server', server);
    context.set('userId', session.userId);
    context.set('isOver', session.isOver);
    return next();
  };
}

/** What commands run in, or nothing without a live sign-in. */
export function sessionOf(server: AppServer, userId: string, secret: string): Session | undefined {
  const find = () => signedInUser(server.db, userId, secret);
  const user = find();
  return user === undefined ? undefined : { userId: user, server, isOver: () => find() === undefined };
}

/** Whose request it is; nobody's without the headers of a live sign-in. */
export function userOf({ db }: AppServer, context: Context): number | undefined {
  return signedInUser(db, userIdIn(context), secretIn(context));
}

export function signedOut({ db }: AppServer, context: Context): Response {
  const ForceLogout: EndOfSignIn = { isAccountClosed: isAccountClosed(db, userIdIn(context)) };
  return context.json({ clientEvent: { command: CODES.WS_CODE_FORCE_LOGOUT, ForceLogout } }, 401);
}

const userIdIn = ({ req }: Context) => req.header(USER_ID_HEADER) ?? '';
const secretIn = ({ req }: Context) => req.header(WEB_SECRET_HEADER) ?? '';
