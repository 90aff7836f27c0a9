// Builds the app, then has its first page ask for all scripts and fonts of a start at once.
//
// They are asked for as plain scripts, not by "modulepreload": Chromium reads those on a thread of its own and leaves
// the compiled code aside that it has kept from earlier starts.
import { execFileSync } from 'node:child_process';
import { readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';

interface Output {
  inputs: Record<string, unknown>;
  imports: { path: string; kind: string }[];
}

const FOLDER = 'dist/app';
const PAGE = `${FOLDER}/index.html`;
const STATS = `${FOLDER}/stats.json`;
/**
 * Tells Chromium to compile a script's functions together, and to keep them for the next start: most of them run at
 * each start, and one by one they take longer. Others read a comment.
 */
const COMPILE_ALL = '//# allFunctionsCalledOnLoad';
/** Where a member starts. */
const FIRST_SCREEN = 'src/app/pages/races/race-cards/race-cards.page.ts';

execFileSync('npx', ['ng', 'build', '--stats-json'], {
  stdio: 'inherit',
  // Few large files: each one costs a start its way through the service worker.
  env: { ...process.env, NG_BUILD_OPTIMIZE_CHUNKS: '1' },
});
const { outputs } = JSON.parse(readFileSync(STATS, 'utf8')) as { outputs: Record<string, Output> };
rmSync(STATS);

const page = readFileSync(PAGE, 'utf8').replace(/<link rel="modulepreload"[^>]*>/g, '');
const entries = [...page.matchAll(/<script src="([^"]+)" type="module">/g)].map(([, file]) => file!);
const firstScreen = Object.keys(outputs).find((file) => FIRST_SCREEN in outputs[file]!.inputs);
if (!entries.length || !firstScreen) throw new Error('The scripts of a start are not where they were.');
const always = withImports(entries);
const forMembers = withImports([firstScreen]).filter((file) => !always.includes(file));

// The largest has much that a start does not need.
for (const file of [...always, ...forMembers].filter((name) => !name.startsWith('main-'))) {
  const path = `${FOLDER}/${file}`;
  writeFileSync(path, `${COMPILE_ALL}\n${readFileSync(path, 'utf8')}`);
}

const links = [
  ...always.map((file) => `<link rel="preload" as="script" crossorigin href="${file}">`),
  // A visitor's first page does not wait for it.
  ...forMembers.map(
    (file) => `<link rel="preload" as="script" crossorigin fetchpriority="low" href="${file}">`,
  ),
  // Else the page is laid out once more when they come.
  ...readdirSync(`${FOLDER}/media`).map(
    (file) => `<link rel="preload" as="font" type="font/woff2" crossorigin href="media/${file}">`,
  ),
];
writeFileSync(PAGE, page.replace('</head>', `${links.join('')}</head>`));
// The service worker compares the page with what it was told of it.
execFileSync('npx', ['ngsw-config', FOLDER, 'ngsw-config.json'], { stdio: 'inherit' });

/** These files and all that the browser must have before it runs them. */
function withImports(files: string[]): string[] {
  const found = new Set(files);
  for (const file of found)
    for (const { path, kind } of outputs[file]?.imports ?? [])
      if (kind === 'import-statement') found.add(path);
  return [...found];
}
