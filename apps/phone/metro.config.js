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

module.exports = config;
