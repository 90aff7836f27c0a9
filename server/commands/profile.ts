import { ACCOUNT_ERRORS, EMAIL_LENGTH } from '#protocol/accounts';
import { SERVER_ERRORS } from '#protocol/commands';
import { isUnacceptableUserName } from '#protocol/nickname';
import { PASSWORD_VALIDATION_REGEXP } from '#protocol/password-rule';
import { accountOf, closeAccount, isNicknameFree, storePassword } from '../accounts/accounts';
import { clearClosedAccounts } from '../accounts/closed-accounts';
import { hashPassword } from '../accounts/passwords';
import { LIMITS } from '../limits';
import { keepFile } from '../store/memos-and-pictures';
import { AccessDenied, Refusal, succeeded, type CommandHandlers, type Payload } from './handler';
import { invalid, optionalText } from './payload';

/** Columns of a row of odds-alert settings, by the field under which the app sends them for the evening before. */
const OVERNIGHT_ODDS = {
  oddAlertPrevDesc: 'OddDec',
  oddAlertPrevInc: 'OddInc',
  oddAlertPrevWMaxDividend: 'WMaxDividend',
  oddAlertPrevPMaxDividend: 'PMaxDividend',
  oddAlertPrevQMaxDividend: 'QMaxDividend',
  oddAlertPrevQpMaxDividend: 'QpMaxDividend',
} as const;
const PLAIN_FIELDS = [
  'name',
  'biographyDetail',
  'hearType',
  'receivePromotion',
  ...Object.keys(OVERNIGHT_ODDS),
];

/** Whose new password is being worked out. That is slow on purpose: one at a time, or others wait to sign in. */
const newPasswords = new Set<number>();

/** The signed-in user's own account. */
export const profile: CommandHandlers = {
  WS_CODE_GET_USER_REQUEST: (_, { server: { db }, userId }) => {
    const { Phone, Nickname, Email, Profile, Settings } = accountOf(db, userId);
    return succeeded({
      ...(JSON.parse(Profile) as object),
      id: String(userId),
      mobileNumber: Phone,
      nickname: Nickname,
      email: Email ?? '',
      settings: JSON.parse(Settings) as object,
    });
  },

  WS_CODE_UPDATE_USER_REQUEST: async (payload, session) => {
    const { db } = session.server;
    const { userId } = session;
    refuseOthers(payload, userId);
    const [nickname, email] = [
      optionalText(payload, 'nickname', 30),
      optionalText(payload, 'email', EMAIL_LENGTH),
    ];
    if (nickname && isUnacceptableUserName(nickname)) throw invalid();
    const password = optionalText(payload, 'password');
    if (password && !PASSWORD_VALIDATION_REGEXP.test(password)) {
      throw new Refusal(ACCOUNT_ERRORS.passwordInvalid);
    }
    const hash = password && (await hashOf(password, userId));
    // The owner may have taken the account back meanwhile.
    if (session.isOver()) throw new AccessDenied();
    if (nickname && !isNicknameFree(db, nickname, userId)) throw new Refusal(ACCOUNT_ERRORS.nameTaken);
    const picture = pictureOf(payload);

    const fields = Object.fromEntries(
      PLAIN_FIELDS.filter((field) => field in payload).map((field) => [field, plain(payload[field])]),
    );
    db.transaction(() => {
      const account = accountOf(db, userId);
      db.run(
        'UPDATE Account SET Nickname = ?, Email = ?, Profile = json_patch(Profile, ?) WHERE ID = ?',
        nickname || account.Nickname,
        email ?? account.Email,
        JSON.stringify(fields),
        userId,
      );
      if (hash) storePassword(db, userId, hash);
      if (picture) keepFile(session.server, userId, 'picture', '', picture);
    });
    return succeeded();
  },

  WS_CODE_UPDATE_NOTIFICATION_PREFERENCE_REQUEST: (payload, { server: { db }, userId }) => {
    refuseOthers(payload, userId);
    const kept = JSON.parse(accountOf(db, userId).Settings) as object;
    // Null removes one. SQLite can do this too, but takes a minute over a hundred thousand.
    const all = Object.entries({ ...kept, ...payload, id: null }).filter(([, value]) => value !== null);
    const settings = JSON.stringify(Object.fromEntries(all));
    if (settings.length > LIMITS.settings) throw invalid();
    db.run('UPDATE Account SET Settings = ? WHERE ID = ?', settings, userId);
    return succeeded();
  },

  WS_CODE_REG_NOTIFICATION_REQUEST: (payload, { server: { db }, userId }) => {
    const registration = JSON.stringify(payload);
    if (registration.length > LIMITS.settings) throw invalid();
    db.run('INSERT OR REPLACE INTO Push (UserID, Registration) VALUES (?, ?)', userId, registration);
    return succeeded();
  },

  /**
   * Only what was sent here: the full settings live in the user's own file, and what is missing in a
   * row must not be taken for a default.
   */
  WS_CODE_GET_ODDS_SETTING_REQUEST: (_, { server: { db }, userId }) => {
    const kept = JSON.parse(accountOf(db, userId).Profile) as Record<string, string | undefined>;
    const columns = Object.entries(OVERNIGHT_ODDS).filter(([field]) => kept[field] !== undefined);
    const overnight = Object.fromEntries(columns.map(([field, column]) => [column, Number(kept[field])]));
    return succeeded({ OddSettings: columns.length ? [{ Type: 1, ...overnight }] : [] });
  },

  WS_CODE_DISABLE_ACCOUNT_REQUEST: (payload, session) => {
    refuseOthers((payload['UserProfile'] ?? {}) as Payload, session.userId);
    closeAccount(session.server.db, session.userId);
    void clearClosedAccounts(session.server);
    // After the reply has gone out.
    setTimeout(() => session.server.sockets.signOut(session.userId, true), 100);
    return succeeded();
  },
};

async function hashOf(password: string, userId: number): Promise<string> {
  if (newPasswords.has(userId)) throw new Refusal(SERVER_ERRORS.failed);
  newPasswords.add(userId);
  return hashPassword(password).finally(() => newPasswords.delete(userId));
}

function refuseOthers(payload: Payload, userId: number): void {
  if (payload['id'] != null && String(payload['id']) !== String(userId)) throw new AccessDenied();
}

function plain(value: unknown): string | number | boolean | null {
  if (typeof value === 'string' && value.length > 5000) throw invalid();
  if (value !== null && !['string', 'number', 'boolean'].includes(typeof value)) throw invalid();
  return value as string | number | boolean | null;
}

/** A JPEG, which is what the profile page makes of every photo. */
function pictureOf(payload: Payload): Buffer | undefined {
  const image = optionalText(payload, 'image', LIMITS.picture);
  if (!image) return undefined;
  const bytes = Buffer.from(image, 'base64');
  if (bytes[0] !== 0xff || bytes[1] !== 0xd8) throw invalid();
  return bytes;
}
