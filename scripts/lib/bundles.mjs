// Builds the app for browser and phone, and the gallery; a build whose sources haven't changed is kept.
import { createHash } from 'node:crypto';
import { existsSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { compressFiles } from './compress.mjs';
import { compileForHermes } from './hermes.mjs';
import { root } from './setup.mjs';
import { bin, bundlerEnv, capture } from './tasks.mjs';

/**
 * An entry is part of its build's fingerprint, so changing its options or `env` causes a new
 * build.
 */
const BUILDS = {
  web: { platform: 'web' },
  // As readable code with its source map: the journeys on a phone without a screen run it.
  android: { platform: 'android', options: ['--no-bytecode', '--no-minify', '--source-maps'] },
  gallery: { platform: 'web', env: { RUVO_ROUTES: 'src/gallery/routes', RUVO_E2E: '1' } },
  blank: { platform: 'web', env: { RUVO_ROUTES: 'bench/blank' } },
  e2e: { platform: 'web', env: { RUVO_E2E: '1' } },
};

export const buildFolder = (name) => join(root, 'apps/phone/dist', name);

/** The script of the build for Android. */
export function androidScript() {
  // Works only after an export: the script's path is read from the `metadata.json` in that folder.
  const folder = buildFolder('android');
  const { fileMetadata } = JSON.parse(readFileSync(join(folder, 'metadata.json'), 'utf8'));
  return join(folder, fileMetadata.android.bundle);
}

/**
 * `dist` has to be here: the builds land in it, and hashing them would change the fingerprint
 * after each build.
 */
const SKIPPED = new Set(['node_modules', 'dist', '.expo', 'bench']);

function* sourceFiles(folder) {
  // Sorted because the hash depends on the order in which files are fed to it.
  for (const entry of readdirSync(folder, { withFileTypes: true }).sort((a, b) =>
    a.name < b.name ? -1 : 1,
  )) {
    const path = join(folder, entry.name);
    if (entry.isDirectory()) {
      if (!SKIPPED.has(entry.name)) yield* sourceFiles(path);
    } else if (!entry.name.includes('.test.')) yield path;
  }
}

/**
 * Covers the build's entry, the `RUVO_` variables, the lock file and the sources. Paths are hashed
 * from `root` on, so a renamed file counts as a change but a moved checkout doesn't.
 */
function fingerprint(build) {
  const hash = createHash('sha256');
  const settings = Object.entries(process.env).filter(([name]) => name.startsWith('RUVO_'));
  hash.update(JSON.stringify([build, settings.sort()]));
  hash.update(readFileSync(join(root, 'package-lock.json')));
  for (const folder of ['apps/phone', 'packages']) {
    for (const path of sourceFiles(join(root, folder)))
      hash.update(path.slice(root.length)).update(readFileSync(path));
  }
  return hash.digest('hex');
}

/** Builds one of them, unless nothing has changed. Resolves like `capture`. */
export async function bundle(name) {
  const { platform, env, options = [] } = BUILDS[name];
  const folder = buildFolder(name);
  const stamp = join(folder, '.built-from');
  // Taken before the build, so a source edited meanwhile no longer matches the stamp and is built
  // next time.
  const print = fingerprint(BUILDS[name]);
  if (existsSync(stamp) && readFileSync(stamp, 'utf8') === print)
    return { code: 0, output: '', note: 'unchanged' };
  // Removes the old stamp as well, so a failed build can't pass for an unchanged one.
  rmSync(folder, { recursive: true, force: true });
  const target = ['--platform', platform, '--output-dir', folder];
  let result = await capture(bin('expo'), ['export', ...target, ...options], {
    cwd: join(root, 'apps/phone'),
    env: bundlerEnv(env),
  });
  // Its result replaces that of the export, so a failure here also leaves the build without a
  // stamp.
  if (result.code === 0 && platform === 'android') result = await compileForHermes(androidScript());
  if (result.code === 0 && platform === 'web') await compressFiles(folder);
  if (result.code === 0) writeFileSync(stamp, print);
  return result;
}
