import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { buildFolder, bundle } from '../../scripts/lib/bundles.mjs';
import { root } from '../../scripts/lib/setup.mjs';

/** Builds the app and serves it from a process of its own, so that its work doesn't count as the page's. */
export async function serveBuild(build: 'web' | 'blank' | 'gallery'): Promise<string> {
  const built = await bundle(build);
  if (built.code !== 0) throw new Error(built.output);
  const service = spawn(process.execPath, ['--import', 'tsx', 'services/local/src/main.ts'], {
    cwd: root,
    env: { ...process.env, PORT: '0', WEB: buildFolder(build) },
    stdio: ['ignore', 'pipe', 'inherit'],
  });
  process.on('exit', () => service.kill());
  const [greeting] = await once(service.stdout, 'data');
  const url = String(greeting).match(/http:\S+/)?.[0];
  if (!url) throw new Error('The service named no address.');
  return url;
}
