// `npm run files` lists the source files with what each is for, in the words of its own comments, and
// `npm run files -- speed map` those that speak of it, or show these words on the screen, in any language.

import { execFileSync } from 'node:child_process';
import { existsSync, readFileSync } from 'node:fs';

/** A comment at the margin, and the declaration that it stands above. What a decorator holds is indented. */
const ABOUT = /^\/\*\*((?:(?!\*\/)[^])*)\*\/\n(?:[@ })\n].*\n|\/\/.*\n|\n)*(\w.*)/gm;
/** Before all else but the imports, and about the file as a whole. */
const ABOUT_FILE = /^(?:(?:import|@use)[^;]*;\n|\n)*(?:\/\*(?!\*)([^]*?)\*\/|((?:\/\/ .*\n)+)\n)/;

const wanted = process.argv.slice(2).join(' ').toLowerCase();
/** "Fastest times" also means a "fastest time at the distance". */
const words = wanted.split(' ').map((word) => word.replace(/(?<=...)s$/, ''));
const hasWords = (text: string) => words.every((word) => text.toLowerCase().includes(word));
const spaced = (text: string) => text.toLowerCase().replaceAll('-', ' ');
const hasSideBySide = (text: string) => spaced(text).includes(spaced(wanted));
const dictionaries = ['EN', 'ZH_TW', 'ZH_CN'].map((lang) => {
  const texts = JSON.parse(readFileSync(`src/assets/languages/${lang}.json`, 'utf8')) as Record<
    string,
    string
  >;
  return new Map(Object.entries(texts));
});
// Whoever reads only the first lines hangs up.
process.stdout.on('error', () => process.exit());
const found: { line: string; isFirst: boolean }[] = [];
const files = execFileSync('git', ['ls-files', 'src', 'protocol', 'server', 'tools'], { encoding: 'utf8' });
for (const file of files.split('\n')) {
  if (!/\.(ts|js|mjs)$|\/_[\w-]+\.scss$/.test(file) || /\.spec\.ts$|index\.ts$/.test(file)) continue;
  const line = `${file}  ${purposeOf(file)
    .replace(/\s*\n[ */]*/g, ' ')
    .trim()}`.trimEnd();
  const texts = wanted && file.startsWith('src/') ? textsOf(file).filter(hasWords) : [];
  if (!texts.length && !hasWords(line)) continue;
  const shown = texts.find(hasSideBySide) ?? texts[0];
  found.push({ line: shown ? `${line}  [${shown}]` : line, isFirst: [line, ...texts].some(hasSideBySide) });
}
// Common words are in many files: those that have them side by side come first.
found.sort((a, b) => Number(b.isFirst) - Number(a.isFirst));
for (const { line } of found) console.log(line);

/** What it puts on the screen, in every language. */
function textsOf(file: string): string[] {
  const template = file.replace(/ts$/, 'html');
  const sources = [file, template].filter(existsSync).map((path) => readFileSync(path, 'utf8'));
  const names = sources.flatMap((source) => source.match(/(?<=['"`])\w+(?=['"`])/g) ?? []);
  return names.flatMap((name) => dictionaries.flatMap((texts) => texts.get(name) ?? []));
}

/** What the file or its class says of itself, else the first sentences about what it offers, else whatever it says first. */
function purposeOf(file: string): string {
  const source = readFileSync(file, 'utf8');
  const [, block, lines] = ABOUT_FILE.exec(source) ?? [];
  if (block ?? lines) return block ?? lines!.slice(2);
  const comments = [...source.matchAll(ABOUT)].map(([, text, declaration]) => ({ text, declaration }));
  const ofClass = comments.find(({ declaration }) => /\bclass /.test(declaration!));
  if (ofClass) return ofClass.text!;
  const offered = comments.filter(({ declaration }) => declaration!.startsWith('export'));
  if (!offered.length) return comments[0]?.text ?? '';
  return offered
    .map(({ text }) => /^[^]*?(?:\.(?=\s|$)|:(?=\s*\n[ *]*\n))/.exec(text!)?.[0] ?? text)
    .join(' ');
}
