// Every check that doesn't run the code.
import { bin, capture, step } from './tasks.mjs';

const types = (project) => () => capture(bin('tsc'), ['-p', project]);

export async function staticChecks() {
  const results = await Promise.all([
    step('format, lint, import rules and cycles', () =>
      capture(bin('biome'), ['check', '--error-on-warnings', '.']),
    ),
    step('types: packages, service, tests', types('.')),
    step('types: the app on a phone', types('apps/phone')),
    step('types: the app in a browser', types('apps/phone/tsconfig.web.json')),
  ]);
  return results.every(Boolean);
}
