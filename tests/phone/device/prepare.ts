// Builds what a phone without a screen runs: the app for Android, and the native side that is played around it.
import { existsSync, linkSync, mkdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { build } from 'esbuild';
import { androidScript, bundle } from '../../../scripts/lib/bundles.mjs';
import { compiledName, compileForHermes } from '../../../scripts/lib/hermes.mjs';
import { root } from '../../../scripts/lib/setup.mjs';
import { readSettings, type SharedSettings } from './settings';

const folder = join(root, '.cache/phone');
const nativeSide = join(folder, 'native.js');
const app = join(folder, 'app.js');
const settings = join(folder, 'settings.json');

/** What the engine runs, in this order. */
export const SCRIPTS = [nativeSide, app].map((source) => ({ source, compiled: compiledName(source) }));

export const sharedSettings = (): SharedSettings => JSON.parse(readFileSync(settings, 'utf8'));

/** What hasn't changed is not built again. */
export default async function prepare() {
  mkdirSync(folder, { recursive: true });
  succeed(await bundle('android'));
  // The next build takes nothing away from phones that are running.
  for (const [from, to] of [
    [androidScript(), app],
    [compiledName(androidScript()), compiledName(app)],
  ] as const) {
    rmSync(to, { force: true });
    linkSync(from, to);
  }
  writeFileSync(settings, JSON.stringify(readSettings()));
  const { outputFiles } = await build({
    entryPoints: [join(root, 'tests/phone/native/main.ts')],
    bundle: true,
    write: false,
    target: 'es2022',
    // Hermes doesn't wait in async arrow functions that take their parameters apart. The app's own build knows that.
    supported: { 'async-await': false },
  });
  const source = outputFiles[0]!.text;
  if (existsSync(compiledName(nativeSide)) && readFileSync(nativeSide, 'utf8') === source) return;
  writeFileSync(nativeSide, source);
  succeed(await compileForHermes(nativeSide));
}

function succeed({ code, output }: { code: number; output: string }) {
  if (code !== 0) throw new Error(output);
}
