/** Kinds of server notice. News waits in the inbox, the others show at once; the two updates lead to the app store. */
export const NOTIFICATION_TYPES = {
  news: 0,
  maintenance: 1,
  version_update: 2,
  announcement: 3,
  new_version_update: 4,
} as const;

/** GET: what the server has to say to an app that starts, or that has just got WS_CODE_BROADCAST_NEW_NOTICE. */
export const APP_NOTICES_PATH = '/rest/service/notices';

export interface AppNotices {
  /** "minimal-recommended-latest", three version texts, or "all" when every app must be updated. */
  version: string;
  notices: ServerNotice[];
  lists: InstallationLists;
  contacts: Contacts;
  stickerLinks: StickerLinks;
}

/** Where these apps add our sticker packs, in the order of the packs; empty for a pack that an app does not have. */
export type StickerLinks = Partial<Record<'Signal' | 'Telegram', readonly string[]>>;

/** How members reach the people behind the installation. What is not set is not offered. */
export interface Contacts {
  /** With the country code: "+852 …". */
  phone?: string;
  email?: string;
}

/**
 * Users whom the installation has picked out. Phone numbers are nobody else's business, so an app gets only those
 * entries that are its own user's, and none without a sign-in.
 */
export interface InstallationLists {
  /** Phone numbers of those who see the real-time overseas rankings. */
  frequentUsers: readonly string[];
  /** Ids of those whose errors the app also reports to the server. */
  reportingUsers: readonly string[];
}

/** The addresses for phones and for wider screens. */
export interface PictureInTwoSizes {
  small: string;
  large: string;
}

/** Texts hold one entry for each language code (ZH_TW, ZH_CN, EN). */
export interface ServerNotice {
  id: number;
  typeID: number;
  header: Record<string, string>;
  message: Record<string, string>;
  button?: Record<string, string>;
  image?: string | PictureInTwoSizes;
  /** An http or https address, or a route of the app. */
  landingPage?: string;
  /** "lowest-highest", or "all". */
  version: string;
  /** "ios", "android", "amazon", "windows", "web", or "all". */
  platform: string[];
  canShowCheckBox?: boolean;
}
