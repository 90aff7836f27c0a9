import { spawn } from 'node:child_process';
import { availableParallelism } from 'node:os';

/** Side by side, the longest first. */
const CHECKS: Record<string, string> = {
  'app unit tests': 'npm run --silent test:app',
  build: 'node tools/prepare.mjs build',
  'gallery build': 'node tools/prepare.mjs gallery',
  'server unit tests': 'npm run --silent test:node',
  types: 'npm run --silent check:types',
  lint: 'npm run --silent check:lint',
  imports: 'npm run --silent check:imports',
  format: 'npm run --silent check:format',
  texts: 'npm run --silent check:texts',
};
/** Most of them keep two cores busy, and the builds need this much memory. */
const CHECK_CORES = 2;
const CHECK_MEMORY = 2e9;

const room = Math.min(availableParallelism() / CHECK_CORES, process.availableMemory() / CHECK_MEMORY);
const waiting = Object.keys(CHECKS);
const failed: string[] = [];
await Promise.all(Array.from({ length: Math.max(1, Math.floor(room)) }, takeChecks));
if (failed.length === 0 && !(await run('journeys', 'npm run --silent test:journeys', 'live'))) {
  failed.push('journeys');
}
console.log(failed.length ? `\nFailed: ${failed.join(', ')}.` : '\nAll checks passed.');
process.exitCode = failed.length ? 1 : 0;

async function takeChecks(): Promise<void> {
  for (let name = waiting.shift(); name; name = waiting.shift()) {
    if (!(await run(name, CHECKS[name]))) failed.push(name);
  }
}

/** Whether the command succeeded. What it prints is shown in one piece, and only when it failed, unless it is `live`. */
async function run(name: string, command: string, live?: 'live'): Promise<boolean> {
  const start = performance.now();
  if (live) console.log(`\n== ${name}`);
  const output: Buffer[] = [];
  const child = spawn(command, {
    shell: true,
    stdio: ['ignore', live ? 'inherit' : 'pipe', live ? 'inherit' : 'pipe'],
  });
  child.stdout?.on('data', (part: Buffer) => output.push(part));
  child.stderr?.on('data', (part: Buffer) => output.push(part));
  const code = await new Promise((resolve) => child.once('close', resolve));
  const seconds = Math.round((performance.now() - start) / 1000);
  if (code !== 0) console.log(`\n== ${name}\n${Buffer.concat(output)}`);
  console.log(`${code === 0 ? '✓' : '✗'} ${name} (${seconds} s)`);
  return code === 0;
}
