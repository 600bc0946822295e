const { getDefaultConfig } = require('expo/metro-config');

const config = getDefaultConfig(__dirname);

// The router's root folder is compiled into its modules, so the app and the gallery must not share cached ones.
config.cacheVersion = process.env.RUVO_GALLERY === '1' ? 'gallery' : 'app';

module.exports = config;
