import { type Context, type MiddlewareHandler } from 'hono';
import { type EndOfSignIn } from '#protocol/accounts';
import { CODES, USER_ID_HEADER, WEB_SECRET_HEADER } from '#protocol/commands';
import { isAccountClosed } from '../accounts/accounts';
import { signedInUser } from '../accounts/sign-ins';
import { type AppServer } from '../app-server';

export interface SignedIn {
  Variables: { userId: number };
}

/** Lets a request pass only with the two headers of a live sign-in. */
export function requireSignIn(server: AppServer): MiddlewareHandler<SignedIn> {
  return async (context, next) => {
    const userId = userOf(server, context);
    if (userId === undefined) return signedOut(server, context);
    context.set('userId', userId);
    return next();
  };
}

/** Whose request it is; nobody's without the headers of a live sign-in. */
export function userOf({ db }: AppServer, { req }: Context): number | undefined {
  return signedInUser(db, req.header(USER_ID_HEADER) ?? '', req.header(WEB_SECRET_HEADER) ?? '');
}

export function signedOut({ db }: AppServer, context: Context): Response {
  const ForceLogout: EndOfSignIn = {
    isAccountClosed: isAccountClosed(db, context.req.header(USER_ID_HEADER) ?? ''),
  };
  return context.json({ clientEvent: { command: CODES.WS_CODE_FORCE_LOGOUT, ForceLogout } }, 401);
}
