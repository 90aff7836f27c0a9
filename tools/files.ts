// `npm run files` lists the source files with what each is for, in the words of its own comments, and
// `npm run files -- speed map` those that speak of it.

import { execFileSync } from 'node:child_process';
import { readFileSync } from 'node:fs';

/** A comment at the margin, and the declaration that it stands above. What a decorator holds is indented. */
const ABOUT = /^\/\*\*((?:(?!\*\/)[^])*)\*\/\n(?:[@ })\n].*\n|\/\/.*\n|\n)*(\w.*)/gm;
/** Before all else but the imports, and about the file as a whole. */
const ABOUT_FILE = /^(?:(?:import|@use)[^;]*;\n|\n)*(?:\/\*(?!\*)([^]*?)\*\/|((?:\/\/ .*\n)+)\n)/;

const words = process.argv.slice(2).join(' ').toLowerCase().split(' ');
const files = execFileSync('git', ['ls-files', 'src', 'protocol', 'server', 'tools'], { encoding: 'utf8' });
for (const file of files.split('\n')) {
  if (!/\.(ts|js|mjs)$|\/_[\w-]+\.scss$/.test(file) || /\.spec\.ts$|index\.ts$/.test(file)) continue;
  const line = `${file}  ${purposeOf(file)
    .replace(/\s*\n[ */]*/g, ' ')
    .trim()}`.trimEnd();
  if (words.every((word) => line.toLowerCase().includes(word))) console.log(line);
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
