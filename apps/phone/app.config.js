// The gallery of the design system is a second app of routes over the same sources; it never ships.
const gallery = process.env.RUVO_GALLERY === '1';

/** @type {import('expo/config').ExpoConfig} */
const config = {
  name: 'Ruvo AI',
  slug: 'ruvo',
  version: '1.0.0',
  scheme: ['morvane', 'ruvo', 'ostrel'],
  orientation: 'portrait',
  userInterfaceStyle: 'automatic',
  platforms: ['android', 'ios', 'web'],
  android: { package: 'ai.ruvo.phone' },
  ios: { bundleIdentifier: 'ai.ruvo.phone' },
  web: { bundler: 'metro', output: 'single' },
  plugins: [['expo-router', { root: gallery ? 'src/gallery' : 'src/app' }]],
  extra: {
    apiUrl: process.env.RUVO_API_URL ?? '',
    edgeUrl: process.env.RUVO_EDGE_URL ?? '',
    e2e: process.env.RUVO_E2E === '1',
  },
};

module.exports = config;
