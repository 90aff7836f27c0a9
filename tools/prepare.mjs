// What `start` and `test` need before they can run, each step skipped while nothing has changed.
// Plain JavaScript on purpose: it runs before anything is installed.
import { execFileSync, spawnSync } from 'node:child_process';
import { createHash } from 'node:crypto';
import { once as next } from 'node:events';
import { existsSync, mkdirSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { connect, createServer } from 'node:net';
import { join, resolve } from 'node:path';

const appSources = [
  'src',
  'protocol',
  'angular.json',
  'ngsw-config.json',
  'tools/build-app.ts',
  'tsconfig.json',
  'package.json',
  'package-lock.json',
];
/** What Debian recommends with a browser is for a desktop, and takes half of the time. */
const INSTALL = ['install', '-y', '-qq', '--no-install-recommends'];
const steps = { install, build, gallery, browser, webkit };
for (const step of process.argv.slice(2)) {
  await takeTurn(step);
  steps[step]();
}

/** Two at once would take each other's files away. The turn ends with this process, however that ends. */
async function takeTurn(step) {
  mkdirSync('.stamps', { recursive: true });
  const file = join('.stamps', `${step}.turn`);
  // A killed process leaves its file behind, and two who clear it away may take each other's. Linux needs none.
  const isLinux = process.platform === 'linux';
  const path = isLinux ? `\0${createHash('sha256').update(resolve(file)).digest('hex')}` : file;
  // Who waits must not keep this process from its end, which they wait for.
  const turn = createServer((other) => other.unref())
    .listen(path)
    .unref();
  const { code } = (await next(turn, 'listening').catch((error) => error)) ?? {};
  if (code !== 'EADDRINUSE') return;
  const other = connect(path);
  const isThere = await next(other, 'connect').then(
    () => true,
    () => false,
  );
  if (isThere) {
    console.log('Waiting for another start, which is at it already…');
    await next(other, 'close').catch(() => {});
  } else if (!isLinux) rmSync(file, { force: true });
  return takeTurn(step);
}

function install() {
  const oldest = JSON.parse(readFileSync('package.json', 'utf8')).engines.node.replace('>=', '');
  if (process.versions.node.localeCompare(oldest, 'en', { numeric: true }) < 0)
    fail(`Node ${oldest} or newer is needed: https://nodejs.org`);
  once('install', ['package.json', 'package-lock.json'], 'node_modules', () => {
    if (isInstalled()) return;
    // What npm warns of while all goes well concerns the authors of the packages.
    quietly('Installing the packages', ['ci', '--no-fund', '--no-audit']);
  });
}

/** Whether somebody has installed by hand: to do it again would take the packages from all that runs meanwhile. */
function isInstalled() {
  const [wanted, found] = ['package-lock.json', 'node_modules/.package-lock.json'].map((file) =>
    existsSync(file) ? JSON.parse(readFileSync(file, 'utf8')).packages : {},
  );
  return Object.entries(wanted).every(
    ([path, { version, optional }]) => !path || (found[path] ? found[path].version === version : optional),
  );
}

function build() {
  once('build', appSources, 'dist/app/index.html', () =>
    quietly('Building the app', ['run', '--silent', 'build']),
  );
}

/** The widgets on a page of their own, for the journeys that look at them. */
function gallery() {
  once('gallery', appSources, 'dist/gallery/index.html', () =>
    quietly('Building the gallery', ['run', '--silent', 'build:gallery']),
  );
}

/** Journeys need a Chromium: `CHROMIUM_PATH`, else one on the PATH, else Debian's own package when root may install it. */
function browser() {
  if (process.env.CHROMIUM_PATH) return;
  if (!['chromium', 'chromium-browser', 'google-chrome'].some(found)) {
    if (!mayInstall()) fail('The journeys need Chromium. Install it, or name its path in CHROMIUM_PATH.');
    run('apt-get', ['update', '-qq']);
    run('apt-get', [...INSTALL, 'chromium', 'fonts-liberation', 'fonts-noto-cjk']);
  }
  if (mayInstall() && !found('chromium-headless-shell')) addShell();
}

/**
 * Most journeys run in half the time in the Chromium without windows. It comes in the version of the full one, so that
 * nothing is upgraded; where Debian no longer has that, the full one does it all.
 */
function addShell() {
  const { stdout: version } = spawnSync('dpkg-query', ['-W', '-f', '${Version}', 'chromium'], {
    encoding: 'utf8',
  });
  if (!version) return;
  const install = [...INSTALL, `chromium-headless-shell=${version}`];
  if (spawnSync('apt-get', install).status === 0) return;
  spawnSync('apt-get', ['update', '-qq']);
  spawnSync('apt-get', install);
}

/** One journey runs in the engine of iPhones and iPads. A machine that can't have it does without. */
function webkit() {
  const programs = ['WebKitWebDriver', 'Xvfb'];
  if (process.env.SAFARI || programs.every(found)) return;
  if (mayInstall()) {
    spawnSync('apt-get', ['update', '-qq']);
    spawnSync('apt-get', [...INSTALL, 'webkit2gtk-driver', 'xvfb', 'gstreamer1.0-plugins-good']);
    if (programs.every(found)) return;
  }
  console.log(`Left out: the journey in WebKit, which needs ${programs.join(' and ')}.`);
}

function mayInstall() {
  return process.getuid?.() === 0 && found('apt-get');
}

function found(command) {
  return spawnSync('sh', ['-c', `command -v ${command}`]).status === 0;
}

/** Runs `work` unless `result` is there and the sources are those of the last time. */
function once(name, sources, result, work) {
  const hash = createHash('sha256').update(process.version);
  for (const source of sources.flatMap(files)) hash.update(source).update(readFileSync(source));
  const digest = hash.digest('hex');
  const stamp = join('.stamps', name);
  if (existsSync(result) && existsSync(stamp) && readFileSync(stamp, 'utf8') === digest) return;
  work();
  writeFileSync(stamp, digest);
}

function files(path) {
  if (!existsSync(path)) return [];
  try {
    return readdirSync(path, { recursive: true, withFileTypes: true })
      .filter((entry) => entry.isFile() && !entry.name.endsWith('.spec.ts'))
      .map((entry) => join(entry.parentPath ?? entry.path, entry.name))
      .sort();
  } catch {
    return [path];
  }
}

/** What npm prints shows when it has failed. */
function quietly(task, args) {
  console.log(`${task}, for a minute or two…`);
  const npm = spawnSync('npm', args, {
    stdio: ['ignore', 'pipe', 'pipe'],
    encoding: 'utf8',
    maxBuffer: Infinity,
  });
  if (npm.status !== 0) fail(`${npm.stdout ?? ''}${npm.stderr ?? npm.error}\n${task} has failed.`);
}

function run(command, args) {
  execFileSync(command, args, { stdio: ['ignore', 'inherit', 'inherit'] });
}

function fail(message) {
  console.error(message);
  process.exit(1);
}
