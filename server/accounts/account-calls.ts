/*
 * Answers the account commands that are posted over HTTP. The body of a command is cut down to the
 * text fields under its payload key, the handler of that name works out an answer, and this goes
 * back as JSON. Proving a phone takes several calls: a code is sent, `verifyCode` trades it for a
 * token, and the token is spent when an account is created or a password set. The handlers share
 * one limit on password guesses and one on messages, both kept in memory.
 */
import { Hono } from 'hono';
import {
  ACTIVATION_CODE_WAIT,
  ACCOUNT_CALLS,
  ACCOUNT_ERRORS,
  LoginErrorCode,
  passwordResetLink,
  SIGN_OUT_PATH,
  type AccountCall,
  type AccountRequests,
} from '#protocol/accounts';
import { DOWNLOADS } from '#protocol/downloads';
import { PASSWORD_VALIDATION_REGEXP } from '#protocol/password-rule';
import { CODES, WS_CODES_KEY_MAP, type CommandReply } from '#protocol/commands';
import { type AppServer } from '../app-server';
import { jsonOf } from '../link/body';
import { userOf } from '../link/require-sign-in';
import { senderOf } from '../link/sender';
import { LIMITS } from '../limits';
import { accountOfPhone, changePassword, createAccount, isNicknameFree } from './accounts';
import { GuessLimit } from './guess-limit';
import { MessageLimit } from './message-limit';
import { codeMessage, resetMessage } from './messages';
import { hasRoomInLine, isPasswordFrom } from './passwords';
import { endSignIn, isSignedIn, startSignIn } from './sign-ins';

/** A refusal has a false `result` and travels with status 200, unless `status` says otherwise. */
type Answer = (CommandReply | { result: false; code: LoginErrorCode }) & { status?: 400 | 429 };
interface Caller {
  baseUrl: string;
  sender: string;
}
type Calls = {
  [Call in AccountCall]: (fields: AccountRequests[Call], caller: Caller) => Answer | Promise<Answer>;
};

const done: CommandReply = { result: true, code: null };
const refused = (error: keyof typeof ACCOUNT_ERRORS): Answer => ({
  result: false,
  code: ACCOUNT_ERRORS[error],
});

/** Registration, sign-in, new passwords and sign-out, as the app calls them over HTTP. */
export function accountRoutes(server: AppServer): Hono {
  const calls = accountCalls(server);
  const routes = new Hono();
  for (const [name, { path, command }] of Object.entries(ACCOUNT_CALLS)) {
    // The cast drops the handler's own field types. `textFields` proves that the values are texts,
    // not that a field is there, which is why the handlers fall back on `?? ''`.
    const call = calls[name as AccountCall] as (fields: object, caller: Caller) => Promise<Answer>;
    routes.post(path, async (context) => {
      const fields = textFields(await jsonOf(context, LIMITS.stranger), WS_CODES_KEY_MAP[CODES[command]]);
      const caller = () => ({
        baseUrl: server.baseUrlOf(context.req.url),
        sender: senderOf(context, server.proxyHeader),
      });
      // `status` is taken out here and becomes the HTTP status, so it does not show up in the
      // JSON.
      const { status = 200, ...answer } = fields
        ? await call(fields, caller())
        : { ...refused('requestInvalid'), status: 400 as const };
      return context.json(answer, status);
    });
  }
  routes.post(SIGN_OUT_PATH, (context) => {
    const userId = userOf(server, context);
    if (userId !== undefined) endSignIn(server, userId);
    return context.json(done);
  });
  return routes;
}

function accountCalls(server: AppServer): Calls {
  const { db, codes, outbox, sockets } = server;
  const guesses = new GuessLimit(server.now);
  const messages = new MessageLimit(server.now);

  // Gives undefined once the message is handed to `send`, so that a handler can put its own
  // success after `??`. The wait goes by phone number even where the code travels by mail.
  function sendCode(phone: string, sender: string, send: (code: string) => void): Answer | undefined {
    const seconds = Math.ceil(messages.waitOf(phone, sender) / 1000);
    if (seconds) {
      // The seconds gone by, not those left: were the wait 60 and 12.3 seconds still to go, they
      // round up to 13 and this is '47'.
      const returnInfo = String(ACTIVATION_CODE_WAIT - seconds);
      return { ...refused('codeTooSoon'), returnInfo, status: 429 } as Answer;
    }
    messages.count(phone, sender);
    send(codes.create(phone));
    return undefined;
  }

  return {
    // A sender without room in line is turned away before `begin`, so that costs no guess.
    async logon({ mobileNumber, password, device, code }, { baseUrl, sender }) {
      const account = accountOfPhone(db, mobileNumber ?? '');
      if (!account) return { result: false, code: LoginErrorCode.UserNotExist };
      // Who is told to come back has not guessed yet.
      if (!hasRoomInLine(sender) || !guesses.begin(mobileNumber, sender))
        return { result: false, code: LoginErrorCode.TooManyTries };
      const isRight = await isPasswordFrom(sender, password ?? '', account.PasswordHash);
      // It may have been replaced in that time, because a stranger had come to know it.
      const isCurrent = accountOfPhone(db, mobileNumber)?.PasswordHash === account.PasswordHash;
      if (!isRight || !isCurrent) return { result: false, code: LoginErrorCode.PasswordIncorrect };
      guesses.forget(mobileNumber, sender);
      // The password is proven and the guesses are forgotten by now. Whoever is refused here can
      // call again with code '1' and take over the sign-in.
      if (code !== '1' && isSignedIn(db, account.ID)) {
        return { result: false, code: LoginErrorCode.UserLoggedIn };
      }
      const webSecret = startSignIn(db, account.ID, device ?? '');
      sockets.signOut(account.ID);
      return {
        ...done,
        id: String(account.ID),
        webSecret,
        webSocketUrl: baseUrl.replace(/^http/, 'ws'),
        restServiceUrl: baseUrl,
        broadcastUrl: `${baseUrl}/zh-hant${DOWNLOADS.broadcastPage}`,
      };
    },

    requestCode({ phone, lang }, { sender }) {
      if (!isPhone(phone)) return refused('requestInvalid');
      // Refused before `sendCode`, so a registered number uses up nothing of the message limits.
      if (accountOfPhone(db, phone)) return refused('phoneRegistered');
      return (
        sendCode(phone, sender, (code) =>
          outbox.send({ to: phone, road: 'SMS', text: codeMessage(lang, code) }),
        ) ?? done
      );
    },

    verifyCode({ phone, code }, { sender }) {
      const outcome = codes.verify(phone ?? '', code ?? '', sender);
      // A text is the name of a refusal, an object holds the token. Only a right code gives the
      // sender a message back; the waits for the phone stay.
      if (typeof outcome === 'string') return refused(outcome);
      messages.proved(sender);
      return { ...done, token: outcome.token };
    },

    checkNameAvailable: ({ nickname }) => (isNicknameFree(db, nickname ?? '') ? done : refused('nameTaken')),

    checkPhoneAvailable: ({ mobileNumber }) =>
      accountOfPhone(db, mobileNumber ?? '') ? refused('phoneRegistered') : done,

    async createAccount({ mobileNumber, password, token }) {
      if (!PASSWORD_VALIDATION_REGEXP.test(password ?? '')) return refused('passwordInvalid');
      if (accountOfPhone(db, mobileNumber ?? '')) return refused('phoneRegistered');
      // Redeeming uses the token up, so it comes after the other checks: a password that breaks
      // the rule can be corrected and sent again with the same token.
      if (!codes.redeem(mobileNumber ?? '', token ?? '')) return refused('tokenInvalid');
      const id = await createAccount(db, mobileNumber, password);
      // `createAccount` looks for the number once more after hashing, as two calls may have passed
      // the check above together.
      return id === undefined ? refused('phoneRegistered') : { ...done, id: String(id) };
    },

    resetPassword({ mobileNumber, lang, email }, { sender }) {
      const account = accountOfPhone(db, mobileNumber ?? '');
      if (!account) return refused('phoneUnknown');
      // Text messages are sent within Hong Kong only; abroad they are the last resort.
      const wantsMail = !mobileNumber.startsWith('852') || email === account.Email;
      // A number starting with 852 gets an SMS unless the caller names the account's own address.
      // One starting with 44 gets mail, or an SMS if the account has no address.
      const byMail = wantsMail && account.Email !== null;
      const road = byMail ? 'EMAIL' : 'SMS';
      const to = byMail ? account.Email! : mobileNumber;
      return (
        sendCode(mobileNumber, sender, (code) => {
          const link = passwordResetLink(server.publicUrl, mobileNumber, code);
          outbox.send({ to, road, text: resetMessage(lang, code, link) });
        }) ?? { ...done, returnInfo: road }
      );
    },

    async setPassword({ mobileNumber, password, token }, { sender }) {
      if (!PASSWORD_VALIDATION_REGEXP.test(password ?? '')) return refused('passwordInvalid');
      const account = accountOfPhone(db, mobileNumber ?? '');
      if (!account || !codes.redeem(mobileNumber, token ?? '')) return refused('tokenInvalid');
      await changePassword(db, account.ID, password);
      guesses.forget(mobileNumber, sender);
      // This has to follow the change: if it came first, somebody could still sign in with the old
      // password while the new one is being hashed, and would stay signed in.
      endSignIn(server, account.ID);
      return done;
    },
  };
}

function isPhone(phone: string | undefined): phone is string {
  return /^\d{5,17}$/.test(phone ?? '');
}

/** The fields under the payload key, when every one of them is a text. */
function textFields(body: unknown, payloadKey: string): object | undefined {
  const fields = (body as { BackendEvent?: Record<string, unknown> } | null)?.BackendEvent?.[payloadKey];
  if (typeof fields !== 'object' || fields === null || Array.isArray(fields)) return undefined;
  // An object without fields passes, since `every` is true of nothing; `{ nickname: 5 }` does not.
  return Object.values(fields).every((value) => typeof value === 'string') ? fields : undefined;
}
