import { listed, numbered, type CodeOf } from './enum';

export const LoginStatus = listed('Inprogress', 'Completed');
export type LoginStatus = CodeOf<typeof LoginStatus>;

/** Whether the screen may go dark. Stored, and a stored 0 would read as nothing stored. */
export const SleepConfig = numbered({ Allowed: 1, Disabled: 2 });
export type SleepConfig = CodeOf<typeof SleepConfig>;

/** Messaging apps, as the server counts their sticker views. */
export const SocialMediaStickerType = { WhatsApp: 1, Telegram: 2, Signal: 3, WeChat: 4 } as const;
export type SocialMediaStickerType = (typeof SocialMediaStickerType)[keyof typeof SocialMediaStickerType];

/** Kind of a system log line. */
export const ClientDbError = listed('RuntimeError', 'DebugInfo');
export type ClientDbError = CodeOf<typeof ClientDbError>;

/** Country codes that a phone number can begin with. The names are the translation keys of their labels. */
export const PhonePrefixShort = {
  prefix852Short: '852',
  prefix86Short: '86',
  prefix853Short: '853',
  prefix61Short: '61',
  prefix1CAShort: '1',
  prefix33Short: '33',
  prefix49Short: '49',
  prefix91Short: '91',
  prefix62Short: '62',
  prefix39Short: '39',
  prefix81Short: '81',
  prefix60Short: '60',
  prefix31hort: '31',
  prefix64Short: '64',
  prefix63Short: '63',
  prefix351Short: '351',
  prefix7Short: '7',
  prefix65Short: '65',
  prefix27Short: '27',
  prefix87Short: '82',
  prefix34Short: '34',
  prefix886Short: '886',
  prefix66Short: '66',
  prefix971Short: '971',
  prefix44Short: '44',
  prefix84Short: '84',
} as const;
export type PhonePrefixShort = (typeof PhonePrefixShort)[keyof typeof PhonePrefixShort];

export const RedirectLinkType = listed(
  'FaqHorse',
  'FaqFootball',
  'Wins',
  'FootballContest',
  'HorseContest',
  'Facebook',
  'Youtube',
  'Homepage',
);
