// Builds the app, joins the many small scripts of a start to two large ones, and has the page ask for all that a start
// needs at once: scripts, fonts, and the worker that owns the databases.
//
// They are asked for as plain scripts, not by "modulepreload": Chromium reads those on a thread of its own and leaves
// the compiled code aside that it has kept from earlier starts.
import { spawnSync } from 'node:child_process';
import { existsSync, readdirSync, readFileSync, renameSync, rmSync, writeFileSync } from 'node:fs';
import { resolve } from 'node:path';
import { promisify } from 'node:util';
import { brotliCompress, gzip } from 'node:zlib';
import { rolldown, type OutputChunk } from 'rolldown';
import { EARLY_DATABASES_SCRIPT } from '#protocol/early-databases';

interface Output {
  inputs: Record<string, unknown>;
  imports: { path: string; kind: string }[];
}

/** Where a server finds the app. It keeps the former one until the new one is whole. */
const APP = 'dist/app';
const FORMER = 'dist/former-app';
const FOLDER = 'dist/next-app';
const PAGE = `${FOLDER}/index.html`;
const STATS = `${FOLDER}/stats.json`;
/**
 * Tells Chromium to compile a script's functions together, and to keep them for the next start: most of them run at
 * each start, and one by one they take longer. Others read a comment.
 */
const COMPILE_ALL = '//# allFunctionsCalledOnLoad';
/** Where a member starts. */
const FIRST_SCREEN = 'src/app/pages/races/race-cards/race-cards.page.ts';
/** What a start does without, but a lost connection must not: the question that it leads to. */
const DIALOGS = ['base/dialogs/kit-dialogs.ts', 'navigation/nav-modal/nav-modal.page.ts'].map(
  (file) => `src/app/providers/${file}`,
);
/** What the bundler calls a small file of its own, which the joined ones import. */
const HELPERS = 'rolldown-runtime';
const KIT = /^node_modules\/@ionic\/core\//;
/** Kinds and bytes of the files that are worth packing. The page is short, and journeys put a changed one in its place. */
const [PACKABLE, PACKED_FROM] = [/\.(css|js|json|txt|wasm)$/, 1024];

run('ng', 'build', '--stats-json');
const { outputs } = JSON.parse(readFileSync(STATS, 'utf8')) as { outputs: Record<string, Output> };
rmSync(STATS);

const page = readFileSync(PAGE, 'utf8').replace(/<link rel="modulepreload"[^>]*>/g, '');
const [, polyfills, main] = /<script src="(polyfills[^"]+)" .*<script src="(main[^"]+)"/.exec(page) ?? [];
const [firstScreen, ...dialogs] = [FIRST_SCREEN, ...DIALOGS].map((source) => fileWith(source));
const worker = readdirSync(FOLDER).find((file) => /^worker-\w{8}\.js$/.test(file));
if (!polyfills || !main || !worker) throw new Error('The scripts of a start are not where they were.');

const always = withImports([main]);
// The kit fetches its gestures and the like one by one, while its first page waits.
const ofTheKit = always
  .flatMap((file) => outputs[file]!.imports.filter(({ kind }) => kind === 'dynamic-import'))
  .map(({ path }) => path)
  .filter((file) => Object.keys(outputs[file]!.inputs).every((input) => KIT.test(input)));
const forMembers = withImports([firstScreen, ...ofTheKit]).filter((file) => !always.includes(file));
const joined = await join(main, {
  main: always,
  firstScreen: forMembers,
  dialogs: withImports(dialogs).filter((file) => ![...always, ...forMembers].includes(file)),
});

for (const file of [polyfills, joined.main, joined.firstScreen]) {
  const path = `${FOLDER}/${file}`;
  writeFileSync(path, `${COMPILE_ALL}\n${readFileSync(path, 'utf8')}`);
}

const links = [
  ...[polyfills, joined.main].map((file) => `<link rel="preload" as="script" crossorigin href="${file}">`),
  // A visitor's first page does not wait for them.
  ...[joined.firstScreen, joined.dialogs, joined[HELPERS]].map(
    (file) => `<link rel="preload" as="script" crossorigin fetchpriority="low" href="${file}">`,
  ),
  // Else the page is laid out once more when they come.
  ...readdirSync(`${FOLDER}/media`).map(
    (file) => `<link rel="preload" as="font" type="font/woff2" crossorigin href="media/${file}">`,
  ),
];
const script = `<script data-worker="${worker}">${EARLY_DATABASES_SCRIPT}</script>`;
writeFileSync(
  PAGE,
  page
    .replace(/<base [^>]*>/, `$&${script}`)
    .replace(main, joined.main)
    .replace('</head>', `${links.join('')}</head>`),
);
// The service worker compares the page with what it was told of it.
run('ngsw-config', FOLDER, 'ngsw-config.json');
// Only now, or each device would fetch the packed files as well.
await Promise.all(
  readdirSync(FOLDER, { recursive: true, encoding: 'utf8' })
    .filter((file) => PACKABLE.test(file))
    .map((file) => pack(`${FOLDER}/${file}`)),
);

rmSync(FORMER, { recursive: true, force: true });
if (existsSync(APP)) renameSync(APP, FORMER);
renameSync(FOLDER, APP);
rmSync(FORMER, { recursive: true, force: true });

/** Whatever fails has said why: where it was called from helps nobody. */
function run(...command: string[]): void {
  const { status } = spawnSync('npx', command, { stdio: 'inherit' });
  if (status !== 0) process.exit(status ?? 1);
}

/** As short as can be, once and for all: the server sends them as they are. */
async function pack(path: string): Promise<void> {
  const content = readFileSync(path);
  if (content.length < PACKED_FROM) return;
  writeFileSync(`${path}.br`, await promisify(brotliCompress)(content));
  writeFileSync(`${path}.gz`, await promisify(gzip)(content, { level: 9 }));
}

function fileWith(source: string): string {
  const file = Object.keys(outputs).find((name) => source in outputs[name]!.inputs);
  if (!file) throw new Error(`No script has ${source}`);
  return file;
}

/** These files and all that the browser must have before it runs them. */
function withImports(files: string[]): string[] {
  const found = new Set(files);
  for (const file of found)
    for (const { path, kind } of outputs[file]!.imports) if (kind === 'import-statement') found.add(path);
  return [...found];
}

/**
 * The bundler makes a file of whatever the same pages share: a start would take a hundred. Each costs it a way through the
 * service worker. Here, all that is always needed becomes one, and so does each part that is named.
 */
async function join<P extends string>(
  entry: string,
  parts: Record<P, string[]>,
): Promise<Record<P | typeof HELPERS, string>> {
  const bundle = await rolldown({
    input: resolve(FOLDER, entry),
    preserveEntrySignatures: 'allow-extension',
  });
  const groups = Object.entries<string[]>(parts).map(([name, files]) => {
    const paths = new Set(files.map((file) => resolve(FOLDER, file)));
    return { name, test: (path: string) => paths.has(path) };
  });
  const { output } = await bundle.generate({
    minify: { mangle: false, compress: false },
    chunkFileNames: ({ name }) => `${name === 'main' ? name : 'chunk'}-[hash].js`,
    codeSplitting: { includeDependenciesRecursively: false, groups },
  });
  await bundle.close();
  // The entry itself only leads to the part that holds it.
  const chunks = output.filter((file): file is OutputChunk => file.type === 'chunk' && !file.isEntry);
  const joined = chunks.flatMap(({ moduleIds }) => moduleIds).filter((id) => id.startsWith(resolve(FOLDER)));
  for (const file of joined) rmSync(file);
  for (const { fileName, code } of chunks) writeFileSync(`${FOLDER}/${fileName}`, code);
  const names = chunks.map(({ name, fileName }) => [name, fileName]);
  return Object.fromEntries(names) as Record<P | typeof HELPERS, string>;
}
