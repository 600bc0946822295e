// Builds the app for browser and phone, and the gallery; a build whose sources haven't changed is kept.
import { createHash } from 'node:crypto';
import { existsSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { root } from './setup.mjs';
import { bin, bundlerEnv, capture } from './tasks.mjs';

const BUILDS = {
  web: { platform: 'web' },
  android: { platform: 'android' },
  gallery: { platform: 'web', env: { RUVO_ROUTES: 'src/gallery/routes' } },
  blank: { platform: 'web', env: { RUVO_ROUTES: 'bench/blank' } },
  e2e: { platform: 'web', env: { RUVO_E2E: '1' } },
};

export const buildFolder = (name) => join(root, 'apps/phone/dist', name);

const SKIPPED = new Set(['node_modules', 'dist', '.expo', 'bench']);

function* sourceFiles(folder) {
  for (const entry of readdirSync(folder, { withFileTypes: true }).sort((a, b) =>
    a.name < b.name ? -1 : 1,
  )) {
    const path = join(folder, entry.name);
    if (entry.isDirectory()) {
      if (!SKIPPED.has(entry.name)) yield* sourceFiles(path);
    } else if (!entry.name.includes('.test.')) yield path;
  }
}

function fingerprint(env) {
  const hash = createHash('sha256');
  const settings = Object.entries({ ...process.env, ...env }).filter(([name]) => name.startsWith('RUVO_'));
  hash.update(JSON.stringify(settings.sort()));
  hash.update(readFileSync(join(root, 'package-lock.json')));
  for (const folder of ['apps/phone', 'packages']) {
    for (const path of sourceFiles(join(root, folder)))
      hash.update(path.slice(root.length)).update(readFileSync(path));
  }
  return hash.digest('hex');
}

/** Builds one of them, unless nothing has changed. Resolves like `capture`. */
export async function bundle(name) {
  const { platform, env } = BUILDS[name];
  const folder = buildFolder(name);
  const stamp = join(folder, '.built-from');
  const print = fingerprint(env);
  if (existsSync(stamp) && readFileSync(stamp, 'utf8') === print)
    return { code: 0, output: '', note: 'unchanged' };
  rmSync(folder, { recursive: true, force: true });
  const result = await capture(bin('expo'), ['export', '--platform', platform, '--output-dir', folder], {
    cwd: join(root, 'apps/phone'),
    env: bundlerEnv(env),
  });
  if (result.code === 0) writeFileSync(stamp, print);
  return result;
}
