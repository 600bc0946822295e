// Measures what must stay fast. Each figure is a ratio to a baseline of the same run, the median of several
// rounds, so it means the same on every machine. `npm run bench -- transcript` runs the files of that name.
import { mkdirSync, readdirSync } from 'node:fs';
import { basename, join } from 'node:path';
import { ensurePackages, root } from './lib/setup.mjs';
import { capture } from './lib/tasks.mjs';

ensurePackages();
const { build } = await import('esbuild');

const wanted = process.argv.slice(2);
const files = ['packages', 'apps', 'services', 'tests']
  .flatMap((area) => readdirSync(join(root, area)).map((name) => join(root, area, name, 'bench')))
  .flatMap((folder) => {
    try {
      return readdirSync(folder).map((name) => join(folder, name));
    } catch {
      return [];
    }
  })
  .filter(
    (file) => file.endsWith('.ts') && (wanted.length === 0 || wanted.some((name) => file.includes(name))),
  );

const out = join(root, '.cache/bench');
mkdirSync(out, { recursive: true });
let slow = false;
for (const file of files) {
  const bundled = join(out, `${basename(file, '.ts')}.mjs`);
  // Bundled as for the browser, so that the app's own modules can be measured too.
  await build({
    stdin: {
      contents: `import { benches } from ${JSON.stringify(file)}; import { measure } from './scripts/lib/measure.mjs'; await measure(benches); process.exit();`,
      resolveDir: root,
    },
    outfile: bundled,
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
      js: "import { createRequire } from 'node:module'; const require = createRequire(import.meta.url);",
    },
    logLevel: 'error',
  });
  const { code, output } = await capture(process.execPath, ['--expose-gc', bundled]);
  process.stdout.write(output);
  slow ||= code !== 0;
}
process.exitCode = slow ? 1 : 0;
