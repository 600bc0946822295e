const { getDefaultConfig } = require('expo/metro-config');

const config = getDefaultConfig(__dirname);

// The app's settings are compiled into its modules, so modules that were cached under other settings must not be used.
config.cacheVersion = JSON.stringify(require('./app.config'));

// A browser's reader of QR codes.
config.resolver.assetExts.push('wasm');

// Leaves out what the app doesn't use of the validation library: messages in fifty languages, and its compilers.
const isUnused = (from, name) =>
  /[\\/]zod[\\/]/.test(from) && /(locales[\\/]index|[\\/]compile|[\\/]from-json-schema)\.c?js$/.test(name);

// The animation library compares its version with that of its other half, but only while developing.
const isForDevelopment = (name) => name === 'react-native-reanimated/scripts/validate-worklets-version';

// Its ready-made animations that the app doesn't use, which browsers would load with it: all but fades.
const isUnusedAnimation = (from, name) =>
  /[\\/]react-native-reanimated[\\/]/.test(from) &&
  /^\.\/(animation\/)?(Bounce|Flip|Lightspeed|Pinwheel|Roll|Rotate|Slide|Stretch|Zoom)(\.web)?$/.test(name);

/** Ours keeps its place when somebody goes back and forward. */
const PAGE_HISTORY = { type: 'sourceFile', filePath: require.resolve('./src/platform/page-history.web.ts') };
const isPageHistory = (from, name) =>
  name === './createMemoryHistory' && /[\\/]expo-router[\\/]build[\\/]fork[\\/]/.test(from);

config.resolver.resolveRequest = (context, name, platform) => {
  if (platform === 'web' && isPageHistory(context.originModulePath, name)) return PAGE_HISTORY;
  return isUnused(context.originModulePath, name) ||
    (platform === 'web' && isUnusedAnimation(context.originModulePath, name)) ||
    (!context.dev && isForDevelopment(name))
    ? { type: 'empty' }
    : context.resolveRequest(context, name, platform);
};

// Escaped, a letter of another script is six bytes instead of two: Arabic texts would take twice as long to arrive.
config.transformer.minifierConfig.output.ascii_only = false;

// Builds for journeys take "name.e2e.ts" in place of "name.ts", where a test can't do what the real one asks for.
if (process.env.RUVO_E2E === '1') config.resolver.sourceExts.unshift('e2e.ts');

// Runs a module only when something of it is first used, so the start doesn't wait for screens that aren't open.
config.transformer.getTransformOptions = async () => ({
  transform: { experimentalImportSupport: true, inlineRequires: true },
});

// When an error is created, even one that is caught, Chromium parses every running function again. While the bundle's
// outermost code runs, that is the whole bundle and takes 40 ms. So browsers start the app right after that code.
config.serializer.getRunModuleStatement = (id) =>
  `typeof document === 'undefined' ? __r(${id}) : queueMicrotask(() => __r(${id}));`;

// What several late parts of the app share is a script that browsers would load and run before the first picture. So the
// page only names it, and `platform/page-whole` loads it.
const serialize = config.serializer.customSerializer;
config.serializer.customSerializer = async (...bundle) => {
  const result = await serialize(...bundle);
  const shared = result.artifacts?.find(({ filename }) => filename.includes('/__common-'));
  if (shared) {
    shared.metadata.isAsync = true;
    const source = `<link rel="shared-script" href="/${shared.filename}" />`;
    result.artifacts.push({ type: 'css-external', filename: 'shared-script', source, metadata: {} });
  }
  return result;
};

module.exports = config;
