import { type CodeName, type CommandReply } from './commands';

/**
 * The account calls: plain HTTP requests made before a socket exists (sign-in, registration, a
 * forgotten password) or beside it. Each one posts { BackendEvent: { [payload key]: fields, command, seq: 1 } },
 * the payload key being that of the command in WS_CODES_KEY_MAP, and gets a `CommandReply`.
 *
 * New account:        checkPhoneAvailable → requestCode → verifyCode (gives a token) → createAccount
 * Forgotten password: resetPassword (sends a code) → verifyCode (gives a token) → setPassword
 */
export const ACCOUNT_CALLS = {
  logon: { path: '/rest/service/logonS', command: 'WS_CODE_GET_USER_REQUEST' },
  requestCode: { path: '/rest/service/activation/request', command: 'WS_CODE_GET_ACTIVATION_CODE_REQUEST' },
  verifyCode: { path: '/rest/service/activation/verify', command: 'WS_CODE_VERIFY_ACTIVATION_CODE_REQUEST' },
  checkNameAvailable: { path: '/rest/service/checkNameAvailable', command: 'WS_CODE_GET_USER_REQUEST' },
  checkPhoneAvailable: {
    path: '/rest/service/checkPhoneAvailable',
    command: 'WS_CODE_CHECK_PHONE_AVAILABILITY',
  },
  createAccount: { path: '/rest/service/createAccount', command: 'WS_CODE_CREATE_ACCOUNT_REQUEST' },
  resetPassword: { path: '/rest/service/resetPwd', command: 'WS_CODE_RESET_USER_PASSWORD_REQUEST' },
  setPassword: { path: '/rest/service/setPwd', command: 'WS_CODE_SET_USER_PASSWORD_REQUEST' },
} as const satisfies Record<string, { path: string; command: CodeName }>;

export type AccountCall = keyof typeof ACCOUNT_CALLS;

/** What each call sends. Every phone number is the country's calling code followed by the local number, digits only. */
export interface AccountRequests {
  /** `code` "1" takes the account over from the device on which it is signed in. */
  logon: { mobileNumber: string; password: string; version: string; device: string; code?: '1' };
  requestCode: { phone: string; device: string; lang: string };
  verifyCode: { phone: string; code: string };
  checkNameAvailable: { nickname: string };
  checkPhoneAvailable: { mobileNumber: string };
  createAccount: { mobileNumber: string; password: string; token: string; lang: string };
  resetPassword: { mobileNumber: string; lang: string; email?: string };
  setPassword: { mobileNumber: string; password: string; token: string };
}

/** What each call answers when its `result` is true. */
export interface AccountReplies {
  logon: LogonReply;
  requestCode: CommandReply;
  /** The token proves that the phone is the caller's. It serves once, for that number, within ten minutes. */
  verifyCode: CommandReply & { token: string };
  checkNameAvailable: CommandReply;
  checkPhoneAvailable: CommandReply;
  createAccount: CommandReply & { id: string };
  /** `returnInfo` tells the road that the code took: "SMS" or "EMAIL". */
  resetPassword: CommandReply;
  setPassword: CommandReply;
}

export interface LogonReply extends CommandReply {
  /** The user's id. */
  id: string;
  /** Proves the sign-in from here on; it ends when the account is signed in elsewhere. */
  webSecret: string;
  /** Base addresses without a trailing "/": "ws://host:port" and "http://host:port". */
  webSocketUrl: string;
  restServiceUrl: string;
  /** Address of the web page about the maker's programmes. The app offers it only while there is one. */
  broadcastUrl?: string;
}

/** Why a logon is refused: { result: false, code: LoginErrorCode }. */
export enum LoginErrorCode {
  Unknown = 0,
  UserNotExist = 1,
  PasswordIncorrect = 2,
  UserLoggedIn = 3,
  /**
   * Several wrong passwords in a row: the sender has to wait, from half a minute up to a quarter of an hour. Or many others
   * sign in from the same address at this moment.
   */
  TooManyTries = 4,
}

/** Codes with which the other account calls are refused: { result: false, code }. Each is also the key of its text. */
export const ACCOUNT_ERRORS = {
  phoneUnknown: '300001',
  codeWrong: '300002',
  phoneRegistered: '300003',
  /** Expired, used, or never sent: a new code is needed. */
  codeExpired: '300004',
  passwordInvalid: '300005',
  /** HTTP status 429; `returnInfo` holds the seconds that have passed of the 60 before the next code. */
  codeTooSoon: '300006',
  /** The token of the accepted code is missing, used or too old: verify the phone again. */
  tokenInvalid: '300007',
  nameTaken: '300008',
  requestInvalid: '300009',
  /** Too many wrong codes for this number, counted over all that were sent: the sender has to wait, longer each time. */
  tooManyGuesses: '300010',
} as const;

/** Seconds between two codes that a sender asks for at one number. */
export const ACTIVATION_CODE_WAIT = 60;
/** Seconds for which a code is taken. */
export const ACTIVATION_CODE_LIFE = 300;
export const ACTIVATION_CODE_LENGTH = 6;

/** Letters of the longest e-mail address that an account takes. */
export const EMAIL_LENGTH = 200;

/** Route of the link that the message about a forgotten password carries, beside the code itself. */
export const PASSWORD_RESET_ROUTE = '/reset-password';

/** Address of that link: `phone` is the whole number, `code` goes to `verifyCode`. */
export function passwordResetLink(baseUrl: string, phone: string, code: string): string {
  return `${baseUrl}${PASSWORD_RESET_ROUTE}?${new URLSearchParams({ phone, code })}`;
}

/** POST with the headers of a sign-in, which ends with it. One that has ended already is no error. */
export const SIGN_OUT_PATH = '/rest/service/signOut';

/** GET with "?lang=": { message }, the disclaimer in that language. */
export const DISCLAIMER_PATH = '/rest/service/disclaimer';

/**
 * Close code of a socket whose sign-in has ended; WS_CODE_FORCE_LOGOUT comes just before it. Over HTTP the
 * same is told by status 401. A socket or request that comes later with the old secret is told again.
 */
export const SIGNED_OUT_CLOSE_CODE = 4001;

/** What WS_CODE_FORCE_LOGOUT says of a sign-in that has ended. */
export interface EndOfSignIn {
  /** The account itself is gone, so that nothing of the member's has a reason to stay on the device. */
  isAccountClosed: boolean;
}

/** Address of the user's socket under the base address that the logon gave. */
export function socketUrl(base: string, version: string, userId: string, webSecret: string): string {
  return `${base}/s${version}/${encodeURIComponent(userId)}/${encodeURIComponent(webSecret)}`;
}
