/** What a banner shows, by its name; the line stands beside the title or, on small ones, below it. */
const BANNERS: Record<string, { title: string; line: string; action: string; destination: string }> = {
  odds: {
    title: '即時賠率',
    line: 'Live odds, every few seconds',
    action: 'app',
    destination: '/odds-hot-trend',
  },
  tips: {
    title: '名家貼士',
    line: "Today's picks, race by race",
    action: 'app',
    destination: '/horse-article',
  },
};

/** The list for the strip at the bottom, fields in the order of the app's banner record. */
export function bannerList(): object[] {
  return Object.entries(BANNERS).map(([name, { action, destination }]) => ({
    small: `/media/banners/${name}-small.svg`,
    large: `/media/banners/${name}-large.svg`,
    action,
    destination,
    param: '',
  }));
}

export function bannerPicture(file: string): string | undefined {
  const [, name, size] = /^(\w+)-(small|large)\.svg$/.exec(file) ?? [];
  if (!name || !Object.hasOwn(BANNERS, name)) return undefined;
  const { title, line } = BANNERS[name];
  const width = size === 'large' ? 728 : 320;
  const isLarge = size === 'large';
  const [x, y, lineSize] = isLarge ? [250, 32, 18] : [78, 42, 13];
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} 50" width="${width}" height="50" font-family="sans-serif">
  <rect width="100%" height="100%" fill="#0b5f47"/>
  <path d="M24 36c2-12 10-20 22-20l6-6 1 7 8 8-4 5-9-3c-2 6-8 9-14 9" fill="none" stroke="#fff" stroke-width="2.5" stroke-linejoin="round"/>
  <text x="78" y="${isLarge ? 33 : 24}" font-size="${isLarge ? 22 : 18}" font-weight="600" fill="#fff">${title}</text>
  <text x="${x}" y="${y}" font-size="${lineSize}" fill="#d8eee6">${line}</text>
</svg>`;
}

/** Stands for members without a photo. */
export const NO_PHOTO = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 96 96" width="96" height="96">
  <rect width="96" height="96" fill="#e4ebe8"/>
  <circle cx="48" cy="37" r="16" fill="#8fa8a0"/><path d="M16 92a32 32 0 0 1 64 0z" fill="#8fa8a0"/>
</svg>`;
