// What every command does first: the right Node.js, and the packages that the lock file names.
import { spawnSync } from 'node:child_process';
import { existsSync, readFileSync } from 'node:fs';
import { fileURLToPath } from 'node:url';

export const root = fileURLToPath(new URL('../..', import.meta.url));

/**
 * Ends the command with one sentence that says what to do.
 * @returns {never}
 */
export function giveUp(sentence) {
  console.error(`\n${sentence}\n`);
  process.exit(1);
}

const OLDEST_NODE = [20, 19];

function checkNode() {
  const [major, minor] = process.versions.node.split('.').map(Number);
  const old = major < OLDEST_NODE[0] || (major === OLDEST_NODE[0] && minor < OLDEST_NODE[1]);
  if (old)
    giveUp(
      `Ruvo needs Node.js ${OLDEST_NODE.join('.')} or later, and this is ${process.version}: install a newer one and run the command again.`,
    );
}

const readJson = (path) => JSON.parse(readFileSync(path, 'utf8'));

/** Whether all packages are installed in the versions of the lock file. npm leaves a record of what it installed. */
function packagesAreCurrent() {
  const record = `${root}node_modules/.package-lock.json`;
  if (!existsSync(record)) return false;
  const wanted = readJson(`${root}package-lock.json`).packages;
  const installed = readJson(record).packages;
  return Object.entries(wanted).every(
    ([path, entry]) =>
      !path.includes('node_modules/') ||
      entry.optional ||
      entry.link ||
      installed[path]?.version === entry.version,
  );
}

export function ensurePackages() {
  checkNode();
  if (packagesAreCurrent()) return;
  console.log('Installing packages (once, and again when the lock file changes) …');
  const npm = process.platform === 'win32' ? 'npm.cmd' : 'npm';
  const { status, stderr } = spawnSync(npm, ['ci'], {
    cwd: root,
    stdio: ['ignore', 'inherit', 'pipe'],
    encoding: 'utf8',
    shell: process.platform === 'win32',
  });
  if (status === 0) return;
  if (/ENOTFOUND|EAI_AGAIN|ECONNREFUSED|ETIMEDOUT|ENETUNREACH|ECONNRESET|ERR_SOCKET_TIMEOUT/.test(stderr)) {
    giveUp('The packages could not be fetched: connect to the internet and run the command again.');
  }
  console.error(stderr);
  giveUp('The packages could not be installed: the lines above say why.');
}
