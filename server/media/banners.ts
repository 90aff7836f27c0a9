import { type Language } from '../commands/languages';

interface Banner {
  /** Where a tap leads in the app. */
  destination: string;
  ground: string;
  ink: string;
  /** A title, and a line that stands beside it. */
  words: Record<Language, [string, string]>;
}

const BANNERS: Record<string, Banner> = {
  odds: {
    destination: '/odds-hot-trend',
    ground: '#deede6',
    ink: '#074433',
    words: {
      ZH_TW: ['即時賠率', '每隔數秒更新'],
      ZH_CN: ['实时赔率', '每隔数秒更新'],
      EN: ['Live odds', 'new every few seconds'],
    },
  },
  tips: {
    destination: '/horse-article',
    ground: '#fdeecb',
    ink: '#5f3900',
    words: {
      ZH_TW: ['名家貼士', '逐場心水推介'],
      ZH_CN: ['名家推荐', '逐场精选推荐'],
      EN: ["Today's tips", 'race by race'],
    },
  },
};

/** The list for the strip at the bottom, fields in the order of the app's banner record. */
export function bannerList(language: Language): object[] {
  return Object.entries(BANNERS).map(([name, { destination }]) => ({
    small: `/media/banners/${name}-small-${language}.svg`,
    large: `/media/banners/${name}-large-${language}.svg`,
    action: 'app',
    destination,
    param: '',
  }));
}

/** Has no width of its own: its ground fills whatever strip it stands in, with the words in the middle. */
export function bannerPicture(file: string): string | undefined {
  const [, name = '', size, language] = /^(\w+)-(small|large)-(ZH_TW|ZH_CN|EN)\.svg$/.exec(file) ?? [];
  if (!Object.hasOwn(BANNERS, name)) return undefined;
  const { ground, ink, words } = BANNERS[name];
  const [title, line] = words[language as Language];
  const height = size === 'large' ? 56 : 44;
  return `<svg xmlns="http://www.w3.org/2000/svg" width="100%" height="100%" font-family="sans-serif">
  <rect width="100%" height="100%" fill="${ground}"/>
  <svg viewBox="0 0 320 ${height}" fill="${ink}">
    <text x="160" y="${height / 2 + 5}" text-anchor="middle" font-size="15"><tspan font-weight="600">${title}</tspan><tspan dx="10" font-size="13">${line}</tspan></text>
  </svg>
</svg>`;
}

/** Stands for members without a photo. */
export const NO_PHOTO = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 96 96" width="96" height="96">
  <rect width="96" height="96" fill="#e4ebe8"/>
  <circle cx="48" cy="37" r="16" fill="#8fa8a0"/><path d="M16 92a32 32 0 0 1 64 0z" fill="#8fa8a0"/>
</svg>`;
