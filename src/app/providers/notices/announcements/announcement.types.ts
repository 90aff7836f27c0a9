import { type ServerNotice } from '#protocol/notices';
import { LANG_NAME } from '#app/util/constants/run-time-values';

/** A text, or one for each language code. */
export type NoticeText = string | Partial<Record<string, string>>;

/** In the display language; the server may leave out simplified Chinese. */
export const textOfNotice = (text?: NoticeText): string | undefined =>
  typeof text === 'object' ? (text[LANG_NAME] ?? text['ZH_TW']) : text;

/** A notice that waits in the inbox. */
export interface InboxNotice {
  /** The server's number: a notice is kept once. */
  id?: number;
  typeID: number;
  header: NoticeText;
  message: NoticeText;
  image?: ServerNotice['image'];
  button?: NoticeText;
  landingPage?: string;
  transparentBackground?: boolean;
  /** "DD/MM/YY HH:mm:ss" */
  createDate: string;
}

/** What the prompt is opened with, in the display language. */
export interface NoticePrompt {
  typeID: number;
  header?: string;
  message?: string;
  image?: ServerNotice['image'];
  button?: string;
  landingPage?: string;
  transparentBackground?: boolean;
  canShowCheckBox?: boolean;
  isHideValue?: boolean;
  hideCloseBtn?: boolean;
}

/** What the prompt hands back when its button or its close button was tapped. */
export interface NoticePromptResult {
  typeID: number;
  isChecked: boolean;
  landingPage?: string;
  transparentBackground?: boolean;
  fromActionButton?: boolean;
}

/** The user has chosen not to see a kind of notice again that day. */
export interface NoticeHideRecord {
  isHide: boolean;
  toggleTimeStamp: string;
}
