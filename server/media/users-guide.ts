/*
 * Gives the user guide as a whole HTML page in the language asked for. The texts are fixed and
 * textPage does the rest, so the same language always yields the same page.
 */
import { type Language } from '../commands/languages';
import { textPage, type TextPage } from './text-page';

/**
 * Each string becomes one paragraph, in this order. The three languages hold the same six topics
 * in the same places, so a change to one belongs in the others too.
 */
const TEXTS: Record<Language, TextPage> = {
  ZH_TW: {
    title: '使用指南',
    paragraphs: [
      '頂部一列是當日各場賽事，點場次即可轉場；金色標示的是下一場。',
      '排位表可選「簡明」或「詳細」，並可按馬號、賠率、檔位等排序。',
      '把一匹馬向右掃，即可標記為心水；向左掃則取消標記，或把牠隱藏。標記會跟隨你的帳戶，在其他裝置登入後也看得到。',
      '賽事完結後，可在同一頁重溫賽事及觀看相片。',
      '點耳機圖示可收聽直播電台，轉頁時不會中斷。',
      '賽馬資料存放在裝置上，沒有網絡也能翻查。你的紀錄會在有網絡時自動上載；側邊選單可看到是否已同步。',
    ],
  },
  ZH_CN: {
    title: '使用指南',
    paragraphs: [
      '顶部一列是当日各场赛事，点场次即可切换；金色标示的是下一场。',
      '排位表可选“简明”或“详细”，并可按马号、赔率、档位等排序。',
      '把一匹马向右滑，即可收藏；向左滑则取消收藏，或把它隐藏。标记会跟随你的账户，在其他设备登录后也看得到。',
      '比赛结束后，可在同一页观看回放和照片。',
      '点耳机图标可收听直播电台，切换页面时不会中断。',
      '赛马数据存放在设备上，没有网络也能查阅。你的记录会在有网络时自动上传；是否已同步，侧边菜单里可以看到。',
    ],
  },
  EN: {
    title: 'User guide',
    paragraphs: [
      'The strip at the top holds the races of the day. Tap a number to change race; the next one to run is marked in gold.',
      'The race card comes in a simple and a detailed view, sorted by number, odds, draw and more.',
      'Swipe a horse to the right to mark it as a favourite. Swipe to the left to take the mark away, or to hide the horse. You find your marks wherever you sign in.',
      'When a race is over, its replay and photos are on the same page.',
      'Tap the headphones for the live radio. It plays on while you change pages.',
      'The racing data is kept on your device, so that you can look things up without a network. Your own records are uploaded as soon as there is one; the side menu shows whether all of them have arrived.',
    ],
  },
};

/**
 * Without the third argument textPage takes the page to be outside the app: it is centred and
 * shows its title as a heading, unlike the terms.
 */
export const usersGuide = (language: Language): string => textPage(language, TEXTS[language]);
