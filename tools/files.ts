import { execFileSync } from 'node:child_process';
import { readFileSync } from 'node:fs';

/** A comment at the margin, and the declaration that it stands above. What a decorator holds is indented. */
const ABOUT = /^\/\*\*((?:(?!\*\/)[^])*)\*\/\n(?:[@ })\n].*\n|\n)*(\w.*)/gm;

/**
 * `npm run files` lists the source files with what each is for, in the words of its own comment, and
 * `npm run files -- speed map` those that speak of it.
 */
const words = process.argv.slice(2).join(' ').toLowerCase();
const files = execFileSync('git', ['ls-files', 'src', 'protocol', 'server', 'tools'], { encoding: 'utf8' });
for (const file of files.split('\n')) {
  if (!/\.(ts|js|mjs)$/.test(file) || /\.spec\.ts$|index\.ts$/.test(file)) continue;
  const line = `${file}  ${purposeOf(readFileSync(file, 'utf8'))}`.trimEnd();
  if (line.toLowerCase().includes(words)) console.log(line);
}

/** What the file's class says of itself, else its first export, else whatever it says first. */
function purposeOf(source: string): string {
  const comments = [...source.matchAll(ABOUT)];
  const [, text = ''] =
    comments.find(([, , declaration]) => /\bclass /.test(declaration!)) ??
    comments.find(([, , declaration]) => declaration!.startsWith('export')) ??
    comments[0] ??
    [];
  return text.replace(/\s*\n \*\s?/g, ' ').trim();
}
