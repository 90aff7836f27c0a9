import { spawn } from 'node:child_process';
import { existsSync, readFileSync, rmSync } from 'node:fs';
import { availableParallelism } from 'node:os';
import { relative } from 'node:path';

// Runs all checks of `./test`, as many side by side as the machine has room for.

/** What the journeys need: they take longest, and begin as soon as they can. */
const BEFORE_JOURNEYS: Record<string, string> = {
  build: 'node tools/prepare.mjs build',
  'gallery build': 'node tools/prepare.mjs gallery',
  browsers: 'node tools/prepare.mjs browser webkit',
};
const JOURNEY_RESULTS = '.stamps/journeys.json';
const JOURNEYS = {
  journeys: `npm run --silent test:journeys -- --reporter=default --reporter=json --outputFile=${JOURNEY_RESULTS}`,
};
/** They take what the journeys leave of the machine, the longest first. */
const BESIDE_JOURNEYS: Record<string, string> = {
  'server unit tests': 'npm run --silent test:node',
  'app unit tests': 'npm run --silent test:app',
  types: 'nice npm run --silent check:types',
  lint: 'nice npm run --silent check:lint',
  format: 'nice npm run --silent check:format',
  imports: 'nice npm run --silent check:imports',
  texts: 'nice npm run --silent check:texts',
};
/** Most of them keep two cores busy, and the builds need this much memory. */
const CHECK_CORES = 2;
const CHECK_MEMORY = 2e9;

const room = Math.min(availableParallelism() / CHECK_CORES, process.availableMemory() / CHECK_MEMORY);
const waiting = Object.entries({ ...BEFORE_JOURNEYS, ...BESIDE_JOURNEYS });
const missing = new Set(Object.keys(BEFORE_JOURNEYS));
let failed: string[] = [];
/** What this machine can't have, in the words of the step that went on without it. */
const leftOut: string[] = [];
rmSync(JOURNEY_RESULTS, { force: true });
await Promise.all(Array.from({ length: Math.max(1, Math.floor(room)) }, takeChecks));
await tryAlone();
console.log(
  ['', ...leftOut, failed.length ? `Failed: ${failed.join(', ')}.` : 'All checks passed.'].join('\n'),
);
process.exitCode = failed.length ? 1 : 0;

async function takeChecks(): Promise<void> {
  for (let next = waiting.shift(); next; next = waiting.shift()) {
    const [name, command] = next;
    if (!(await run(name, command, name in JOURNEYS))) failed.push(name);
    else if (missing.delete(name) && !missing.size) waiting.unshift(...Object.entries(JOURNEYS));
  }
}

/**
 * A full machine must not turn the result of a test: what fails with the machine to itself is broken. Both outcomes are
 * printed.
 */
async function tryAlone(): Promise<void> {
  const commands: Record<string, string> = { ...BESIDE_JOURNEYS, ...JOURNEYS };
  const tests = failed.filter((name) => name.endsWith('tests') || name in JOURNEYS);
  for (const name of tests) {
    const files = name in JOURNEYS ? failedJourneys() : [];
    // With more of them, it is no accident.
    if (name in JOURNEYS && (!files.length || files.length > 4)) continue;
    const again = [commands[name]!, ...files].join(' ');
    if (await run(`${name}, again and alone`, again, name in JOURNEYS))
      failed = failed.filter((one) => one !== name);
  }
}

function failedJourneys(): string[] {
  if (!existsSync(JOURNEY_RESULTS)) return [];
  const { testResults } = JSON.parse(readFileSync(JOURNEY_RESULTS, 'utf8')) as {
    testResults: { name: string; status: string }[];
  };
  return testResults.filter(({ status }) => status === 'failed').map(({ name }) => relative('.', name));
}

/** Whether the command succeeded. What it prints is shown in one piece, and only when it failed, unless it is `live`. */
async function run(name: string, command: string, live: boolean): Promise<boolean> {
  const start = performance.now();
  if (live) console.log(`\n== ${name}`);
  const output: Buffer[] = [];
  const child = spawn(command, { shell: true, stdio: ['ignore', 'pipe', 'pipe'] });
  const hear = (part: Buffer) => void (live ? process.stdout.write(part) : output.push(part));
  child.stdout.on('data', hear);
  child.stderr.on('data', hear);
  const code = await new Promise((resolve) => child.once('close', resolve));
  const seconds = Math.round((performance.now() - start) / 1000);
  const printed = Buffer.concat(output).toString();
  if (code !== 0 && !live) console.log(`\n== ${name}\n${printed}`);
  leftOut.push(...(printed.match(/^Left out: .*/gm) ?? []));
  console.log(`${code === 0 ? '✓' : '✗'} ${name} (${seconds} s)`);
  return code === 0;
}
