import { Util } from '#app/util/util';

/** By the names that web pages know them by. */
const SIGNS = {
  check: 'f00c',
  times: 'f00d',
  xmark: 'f00d',
  play: 'f04b',
  'chevron-left': 'f053',
  'chevron-right': 'f054',
  plus: 'f067',
  minus: 'f068',
  'chevron-up': 'f077',
  'chevron-down': 'f078',
  'external-link': 'f08e',
  bars: 'f0c9',
  'angle-left': 'f104',
  'angle-right': 'f105',
  'angle-up': 'f106',
  'angle-down': 'f107',
};
const FAMILIES = ['FontAwesome', 'Font Awesome 6 Free'];

/** The app's own signs under the names of the icon font that such pages use, and its text size. */
export async function frameStyles(): Promise<string> {
  const textSize = getComputedStyle(document.documentElement).fontSize;
  return `html{font-size:${textSize};overscroll-behavior:contain}${await signs().catch(() => '')}`;
}

async function signs(): Promise<string> {
  const font = await (await fetch('assets/img/signs.ttf')).blob();
  const source = `src:url(${await Util.createImageFromBlob(font)})`;
  return [
    ...FAMILIES.map((family) => `@font-face{font-family:"${family}";${source}}`),
    `.fa,.fas,.far,.fa-solid,.fa-regular{font:1em/1 ${FAMILIES[0]}}`,
    ...Object.entries(SIGNS).map(([name, code]) => `.fa-${name}::before{content:"\\${code}"}`),
  ].join('');
}
