import { readFileSync } from 'node:fs';

const tokens = readFileSync('src/theme/_tokens.scss', 'utf8');

/** Drawings take their colours from the theme, so that a change there reaches them with the next run. */
function token(name: string): string {
  const value = new RegExp(`--${name}:\\s*(#[0-9a-f]{6})`).exec(tokens)?.[1];
  if (!value) throw new Error(`The theme has no colour --${name}`);
  return value;
}

export const colours = {
  white: token('card'),
  black: token('ink'),
  grey: token('ink-disabled'),
  light: token('line'),
  brand: token('brand'),
  green: token('good'),
  tint: token('good-tint'),
  blue: token('info'),
  red: token('odds-hot'),
  brown: token('odds-drop-double'),
  purple: '#6a44c4',
  orange: '#e8760c',
  yellow: '#ffd23e',
  gold: '#f2b632',
  silver: '#c3ccd2',
  bronze: '#d99a68',
  pearl: '#a9cfe8',
};
export type Colour = keyof typeof colours;

/** What the user paints a favourite with. */
export const favourites = {
  yellow: token('fav-yellow'),
  pink: token('fav-pink'),
  green: token('fav-green'),
  orange: token('fav-orange'),
  blue: token('fav-blue'),
  purple: token('fav-purple'),
};
