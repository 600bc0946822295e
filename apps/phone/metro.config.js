const { getDefaultConfig } = require('expo/metro-config');

const config = getDefaultConfig(__dirname);

// The app's settings are compiled into its modules: those cached under other settings are of no use.
config.cacheVersion = JSON.stringify(require('./app.config'));

// The validation library brings its messages in fifty languages, and the app shows none of them.
const isMessages = (from, name) => /[\\/]zod[\\/]/.test(from) && /locales[\\/]index\.c?js$/.test(name);

config.resolver.resolveRequest = (context, name, platform) =>
  isMessages(context.originModulePath, name)
    ? { type: 'empty' }
    : context.resolveRequest(context, name, platform);

// A module runs when something of it is first used, so nobody waits for screens that they haven't opened.
config.transformer.getTransformOptions = async () => ({
  transform: { experimentalImportSupport: true, inlineRequires: true },
});

// For an error, even a caught one, Chromium parses the functions under way once more. The bundle's outermost code is the
// whole bundle: 40 ms. So in a browser the app starts as soon as that code has ended.
config.serializer.getRunModuleStatement = (id) =>
  `typeof document === 'undefined' ? __r(${id}) : queueMicrotask(() => __r(${id}));`;

module.exports = config;
