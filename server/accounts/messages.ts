// What members read in the messages that bring them a code.

type Texts = Record<string, (code: string, link: string) => string>;

const CODE_TEXTS: Texts = {
  ZH_TW: (code) => `賽日驗證碼：${code}，五分鐘內有效。`,
  ZH_CN: (code) => `赛日验证码：${code}，五分钟内有效。`,
  EN: (code) => `Your Raceday code is ${code}. It is valid for five minutes.`,
};

const RESET_TEXTS: Texts = {
  ZH_TW: (code, link) => `賽日重設密碼驗證碼：${code}，五分鐘內有效。${link}`,
  ZH_CN: (code, link) => `赛日重设密码验证码：${code}，五分钟内有效。${link}`,
  EN: (code, link) =>
    `Your Raceday code for a new password is ${code}. It is valid for five minutes. ${link}`,
};

/**
 * These texts ignore the link, so the empty one passed here never shows.
 */
export const codeMessage = (lang: string, code: string): string => inLanguage(CODE_TEXTS, lang)(code, '');

export const resetMessage = (lang: string, code: string, link: string): string =>
  inLanguage(RESET_TEXTS, lang)(code, link);

/**
 * An unknown lang such as 'FR' falls back to ZH_TW. Object.hasOwn, unlike a plain lookup, keeps
 * inherited names such as 'toString' from passing as a language.
 */
const inLanguage = (texts: Texts, lang: string) =>
  Object.hasOwn(texts, lang) ? texts[lang] : texts['ZH_TW'];
