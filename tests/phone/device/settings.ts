// What is the same for every phone: the app's settings, and pieces of the libraries that it brings along.
import { readdirSync, readFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import { dirname, join } from 'node:path';
import { root } from '../../../scripts/lib/setup.mjs';
import type { Settings } from '../messages';

export type SharedSettings = Omit<Settings, 'phone' | 'kept'>;

const app = join(root, 'apps/phone');
const fromApp = createRequire(join(app, 'package.json'));

export function readSettings(): SharedSettings {
  const [major, minor, patch] = fromApp('react-native/package.json').version.split('.').map(Number);
  const options = { isPublicConfig: true, skipSDKVersionRequirement: true };
  return {
    config: fromApp('expo/config').getConfig(app, options).exp,
    reactNative: { major, minor, patch, prerelease: null },
    worklets: {
      unpackers: readUnpackers(),
      flags: fromApp('react-native-worklets/src/featureFlags/staticFlags.json'),
    },
  };
}

/** JavaScript that the worklets library keeps in its C++ sources, by name. */
function readUnpackers(): Record<string, string> {
  const library = dirname(fromApp.resolve('react-native-worklets/package.json'));
  const folder = join(library, 'Common/cpp/worklets/Resources');
  const files = readdirSync(folder).filter((name) => name.endsWith('.cpp'));
  return Object.fromEntries(
    files.map((name) => {
      const source = readFileSync(join(folder, name), 'utf8');
      const [, script = ''] = /R"DELIMITER__\(([\s\S]*)\)DELIMITER__"/.exec(source) ?? [];
      return [name.slice(0, -'.cpp'.length), script];
    }),
  );
}
