import { readFileSync } from 'node:fs';
import { type Language } from '../commands/languages';

interface Banner {
  /** Where a tap leads in the app. Without it, the banner only tells. */
  destination?: string;
  /** Drawn with lines in a square of 24. */
  icon: string;
  ground: string;
  ink: string;
  /** A title, and a line that stands beside it. */
  words: Record<Language, [string, string]>;
}

const GREEN = { ground: '#deede6', ink: '#0b5f47' };
const GOLD = { ground: '#fdeecb', ink: '#855000' };

const BANNERS: Record<string, Banner> = {
  odds: {
    ...GREEN,
    destination: '/odds-hot-trend',
    icon: 'M3 17l6-6 4 4 8-8M15 7h6v6',
    words: {
      ZH_TW: ['即時賠率', '每隔數秒更新'],
      ZH_CN: ['实时赔率', '每隔数秒更新'],
      EN: ['Live odds', 'every few seconds'],
    },
  },
  tips: {
    ...GOLD,
    destination: '/horse-article',
    icon: 'M8.5 15.5a6.5 6.5 0 1 1 7 0V18h-7ZM10 21.3h4',
    words: {
      ZH_TW: ['評馬人貼士', '逐場為你揀馬'],
      ZH_CN: ['评马人推荐', '逐场为你选马'],
      EN: ['Tips of the day', 'race by race'],
    },
  },
  marks: {
    ...GOLD,
    icon: 'M12 20.3C5.8 15.9 3 12.6 3 8.9A4.8 4.8 0 0 1 12 6.7a4.8 4.8 0 0 1 9 2.2c0 3.7-2.8 7-9 11.4Z',
    words: {
      ZH_TW: ['標記心水馬', '將馬匹向右掃'],
      ZH_CN: ['收藏马匹', '将马匹向右滑'],
      EN: ['Mark a horse', 'swipe it to the right'],
    },
  },
  refresh: {
    ...GREEN,
    icon: 'M20 12a8 8 0 1 1-2.6-5.9M20 3v5h-5',
    words: {
      ZH_TW: ['更新賠率', '將排位表向下拉'],
      ZH_CN: ['更新赔率', '下拉排位表'],
      EN: ['Latest odds', 'pull the race card down'],
    },
  },
};

/** The app's letters, plain English ones only. A picture has no others than those that it brings. */
const LETTERS = readFileSync(new URL('banner-letters.woff2', import.meta.url), 'base64');
const STYLE = `<style>@font-face{font-family:Letters;src:url(data:font/woff2;base64,${LETTERS})}</style>`;

/**
 * The list for the strip at the bottom, fields in the order of the app's banner record. These banners point out features
 * of the app, which names them as here: one that was used needs no banner.
 */
export function bannerList(language: Language): object[] {
  return Object.entries(BANNERS).map(([name, { destination = '' }]) => ({
    small: `/media/banners/${name}-small-${language}.svg`,
    large: `/media/banners/${name}-large-${language}.svg`,
    action: destination && 'app',
    destination,
    param: JSON.stringify({ feature: destination.slice(1) || name }),
  }));
}

/** Has no width of its own: it fills whatever strip it stands in, like one of the app's rows. */
export function bannerPicture(file: string): string | undefined {
  const [, name = '', size, language] = /^(\w+)-(small|large)-(ZH_TW|ZH_CN|EN)\.svg$/.exec(file) ?? [];
  if (!Object.hasOwn(BANNERS, name)) return undefined;
  const { ground, ink, words, icon, destination } = BANNERS[name];
  const [title, line] = words[language as Language];
  const height = size === 'large' ? 56 : 44;
  const part = (side: string, drawing: string) =>
    `<svg viewBox="0 0 320 ${height}" preserveAspectRatio="${side}YMid"><g transform="translate(0 ${height / 2})">${drawing}</g></svg>`;
  const lines = `fill="none" stroke="${ink}" stroke-width="2" stroke-linecap="round" stroke-linejoin="round"`;
  return `<svg xmlns="http://www.w3.org/2000/svg" width="100%" height="100%" font-family="Letters, sans-serif">
  ${language === 'EN' ? STYLE : ''}
  <rect width="100%" height="100%" fill="#ffffff"/>
  ${part(
    'xMin',
    `<rect x="10" y="-15" width="30" height="30" rx="8" fill="${ground}"/>
    <path transform="translate(16 -9) scale(.75)" d="${icon}" ${lines}/>
    <text x="50" y="5" font-size="15" font-weight="600" fill="#14211b">${title}<tspan dx="8" font-size="13" font-weight="400" fill="#42504a">${line}</tspan></text>`,
  )}
  ${destination ? part('xMax', `<path d="M302 -5l5 5-5 5" ${lines}/>`) : ''}
</svg>`;
}

/** Stands for members without a photo. */
export const NO_PHOTO = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 96 96" width="96" height="96">
  <rect width="96" height="96" fill="#e4ebe8"/>
  <circle cx="48" cy="37" r="16" fill="#8fa8a0"/><path d="M16 92a32 32 0 0 1 64 0z" fill="#8fa8a0"/>
</svg>`;
