import { execFileSync } from 'node:child_process';
import { readFileSync } from 'node:fs';

/** A comment at the margin, and the declaration that it stands above. What a decorator holds is indented. */
const ABOUT = /^\/\*\*((?:(?!\*\/)[^])*)\*\/\n(?:[@ })\n].*\n|\n)*(\w.*)/gm;
const ABOUT_STYLES = /^\/\*((?:(?!\*\/)[^])*)\*\//m;

/**
 * `npm run files` lists the source files with what each is for, in the words of its own comments, and
 * `npm run files -- speed map` those that speak of it.
 */
const words = process.argv.slice(2).join(' ').toLowerCase();
const files = execFileSync('git', ['ls-files', 'src', 'protocol', 'server', 'tools'], { encoding: 'utf8' });
for (const file of files.split('\n')) {
  if (!/\.(ts|js|mjs)$|\/_[\w-]+\.scss$/.test(file) || /\.spec\.ts$|index\.ts$/.test(file)) continue;
  const line = `${file}  ${purposeOf(file)
    .replace(/\s*\n[ *]*/g, ' ')
    .trim()}`.trimEnd();
  if (line.toLowerCase().includes(words)) console.log(line);
}

/** What the file's class says of itself, else the first sentences about what it offers, else whatever it says first. */
function purposeOf(file: string): string {
  const source = readFileSync(file, 'utf8');
  if (file.endsWith('.scss')) return ABOUT_STYLES.exec(source)?.[1] ?? '';
  const comments = [...source.matchAll(ABOUT)].map(([, text, declaration]) => ({ text, declaration }));
  const ofClass = comments.find(({ declaration }) => /\bclass /.test(declaration!));
  if (ofClass) return ofClass.text!;
  const offered = comments.filter(({ declaration }) => declaration!.startsWith('export'));
  if (!offered.length) return comments[0]?.text ?? '';
  return offered.map(({ text }) => /^[^]*?[.:](?=\s|$)/.exec(text!)?.[0] ?? text).join(' ');
}
