/*
 * Gives the terms as a whole HTML page and the disclaimer as bare text, both looked up by
 * language. The tables are typed by Language, so a language added there fails to compile until its
 * texts are here.
 */
import { type Language } from '../commands/languages';
import { textPage, type TextPage } from './text-page';

/**
 * Several sentences describe how accounts behave, such as deletion of the data and one device at a
 * time, so they must change along with that behaviour, in all three languages.
 */
const TEXTS: Record<Language, TextPage> = {
  ZH_TW: {
    title: '私隱政策及條款',
    paragraphs: [
      '會員必須年滿十八歲。',
      '本程式只提供賽馬資料，不接受投注。賽事、賠率及貼士僅供參考，準確與否以賽事機構公布為準。',
      '我們保存你的手機號碼、個人資料、馬匹標記、賽事筆記及設定，只用於讓你在任何一部裝置登入後都能使用。刪除帳戶時，以上資料會一併刪除。',
      '請小心保管密碼。帳戶每次只可在一部裝置上登入：在另一部裝置登入後，原來的裝置會自動登出。',
    ],
  },
  ZH_CN: {
    title: '隐私政策及条款',
    paragraphs: [
      '会员必须年满十八岁。',
      '本应用只提供赛马数据，不接受投注。赛事、赔率和推荐仅供参考，准确与否以赛事机构公布为准。',
      '我们保存你的手机号码、个人资料、马匹标记、赛事笔记和设置，只用于让你在任何一台设备登录后都能使用。删除账户时，这些信息会一并删除。',
      '请小心保管密码。账户每次只能在一台设备上登录：在另一台设备登录后，原来的设备会自动退出。',
    ],
  },
  EN: {
    title: 'Privacy and terms',
    paragraphs: [
      'Members must be 18 or older.',
      'This app shows racing information and takes no bets. Races, odds and tips are for reference only; what the racing authority publishes prevails.',
      'We keep your phone number, profile, marked horses, racing notes and settings, so that you find them wherever you sign in. When you delete your account, they are deleted with it.',
      'Keep your password safe. You can be signed in on one device at a time: signing in on another signs you out of the first.',
    ],
  },
};

const DISCLAIMERS: Record<Language, string> = {
  ZH_TW: '所有資料僅供參考。如有差異，以賽事機構公布為準。請量力而為，切勿沉迷賭博。',
  ZH_CN: '所有信息仅供参考。如有差异，以赛事机构公布为准。请量力而为，切勿沉迷赌博。',
  EN: 'All information is for reference only. Where it differs, what the racing authority publishes prevails. Know your limits and bet within your means.',
};

export const disclaimer = (language: Language): string => DISCLAIMERS[language];

/**
 * With `true` the title stays in the document's head and no heading is shown.
 */
export const termsPage = (language: Language): string => textPage(language, TEXTS[language], true);
