import { execFileSync, spawnSync } from 'node:child_process';

// `npm run check:changed` checks format and lint of the files that differ from the last commit, new ones too, and
// `npm run check:changed -- main` of those that differ from `main`.

const git = (...args: string[]) =>
  execFileSync('git', args, { encoding: 'utf8' }).split('\0').filter(Boolean);
const since = process.argv[2] ?? 'HEAD';
const files = [
  ...git('diff', '-z', '--name-only', '--diff-filter=d', since, '--'),
  ...git('ls-files', '-z', '--others', '--exclude-standard'),
];
const check = (command: string, ...options: string[]) =>
  spawnSync(command, [...options, ...files], { stdio: 'inherit' }).status === 0;
if (!files.length) console.log('No file has changed.');
else if (
  ![check('prettier', '--check', '--ignore-unknown'), check('eslint', '--no-warn-ignored')].every(Boolean)
)
  process.exitCode = 1;
