// Every check that doesn't run the code.
import { join } from 'node:path';
import { root } from './setup.mjs';
import { bin, capture, step } from './tasks.mjs';

/** Reads again only what has changed since the last check, and what depends on it. */
function types(project) {
  const known = join(root, '.cache/types', `${project.replace(/\W+/g, '-')}.tsbuildinfo`);
  return () => capture(bin('tsc'), ['-p', project, '--incremental', '--tsBuildInfoFile', known]);
}

export async function staticChecks() {
  const results = await Promise.all([
    step('format, lint, import rules and cycles', () =>
      capture(bin('biome'), ['check', '--error-on-warnings', '.']),
    ),
    step('types: packages, service, tests', types('.')),
    step('types: the app on a phone', types('apps/phone')),
    step('types: the app in a browser', types('apps/phone/tsconfig.web.json')),
    step('every text is in english.ts', () =>
      capture(process.execPath, [join(root, 'scripts/lib/check-texts.mjs')]),
    ),
  ]);
  return results.every(Boolean);
}
