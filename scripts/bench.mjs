// Measures what must stay fast. Each figure is a ratio to a baseline of the same run, the median of several rounds,
// so it means the same on every machine. `npm run bench -- transcript` runs only the files with that word in their
// path.
import { existsSync, mkdirSync, readdirSync } from 'node:fs';
import { basename, join } from 'node:path';
import { ensurePackages, root } from './lib/setup.mjs';
import { capture } from './lib/tasks.mjs';

ensurePackages();
const { build } = await import('esbuild');

const out = join(root, '.cache/bench');

function benchFiles(wanted) {
  const projects = ['packages', 'apps', 'services', 'tests'].flatMap((area) =>
    readdirSync(join(root, area)).map((name) => join(root, area, name)),
  );
  return projects
    .map((project) => join(project, 'bench'))
    .filter((folder) => existsSync(folder))
    .flatMap((folder) => readdirSync(folder).map((name) => join(folder, name)))
    .filter((file) => file.endsWith('.ts'))
    .filter((file) => wanted.length === 0 || wanted.some((word) => file.includes(word)));
}

/** Bundles a file of benches as for the browser, so that the app's own modules can be measured too. */
async function bundle(file) {
  const outfile = join(out, `${basename(file, '.ts')}.mjs`);
  await build({
    stdin: {
      contents: `import { benches } from ${JSON.stringify(file)}; import { measure } from './scripts/lib/measure.mjs'; await measure(benches); process.exit();`,
      resolveDir: root,
    },
    outfile,
    bundle: true,
    format: 'esm',
    platform: 'node',
    target: 'node20',
    conditions: ['browser'],
    mainFields: ['browser', 'module', 'main'],
    resolveExtensions: ['.web.tsx', '.web.ts', '.tsx', '.ts', '.web.js', '.mjs', '.js', '.json'],
    loader: { '.js': 'jsx', '.ttf': 'dataurl', '.png': 'dataurl', '.webp': 'dataurl' },
    alias: { 'react-native': 'react-native-web' },
    tsconfig: join(root, 'apps/phone/tsconfig.json'),
    external: ['playwright-core', '@playwright/test', 'esbuild'],
    define: { __DEV__: 'false', 'process.env.NODE_ENV': '"production"', 'process.env.EXPO_OS': '"web"' },
    banner: {
      js: "import { createRequire as requireFrom } from 'node:module'; const require = requireFrom(import.meta.url);",
    },
    logLevel: 'error',
  });
  return outfile;
}

mkdirSync(out, { recursive: true });
let slow = false;
for (const file of benchFiles(process.argv.slice(2))) {
  const { code, output } = await capture(process.execPath, ['--expose-gc', await bundle(file)]);
  process.stdout.write(output);
  slow ||= code !== 0;
}
process.exitCode = slow ? 1 : 0;
