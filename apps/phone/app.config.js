// The gallery and the blank app of the benches are built with this same file, each from its own folder of routes.
const routes = process.env.RUVO_ROUTES ?? 'src/app';

/** @type {import('expo/config').ExpoConfig} */
const config = {
  name: 'Ruvo AI',
  slug: 'ruvo',
  version: '1.0.0',
  scheme: ['morvane', 'ruvo', 'ostrel'],
  icon: './src/assets/icons/icon.png',
  orientation: 'default',
  userInterfaceStyle: 'automatic',
  platforms: ['android', 'ios', 'web'],
  // Chats and keys stay on this phone: no backup carries them to another.
  android: {
    package: 'ai.ruvo.phone',
    allowBackup: false,
    adaptiveIcon: {
      foregroundImage: './src/assets/icons/android-foreground.png',
      monochromeImage: './src/assets/icons/android-monochrome.png',
      backgroundColor: '#ffffff',
    },
  },
  ios: { bundleIdentifier: 'ai.ruvo.phone' },
  web: { bundler: 'metro', output: 'single', favicon: './src/assets/icons/icon.png' },
  plugins: [
    ['expo-router', { root: routes, sitemap: false }],
    ['expo-localization', { supportsRTL: true }],
    [
      'expo-local-authentication',
      { faceIDPermission: 'Face ID makes sure that it is you who allows what Ruvo may do.' },
    ],
    'expo-secure-store',
    [
      'expo-splash-screen',
      {
        image: './src/assets/icons/splash-light.png',
        imageWidth: 160,
        backgroundColor: '#ffffff',
        dark: { image: './src/assets/icons/splash-dark.png', backgroundColor: '#000000' },
      },
    ],
  ],
  extra: {
    apiUrl: process.env.RUVO_API_URL ?? '',
    edgeUrl: process.env.RUVO_EDGE_URL ?? '',
    e2e: process.env.RUVO_E2E === '1',
    iosPush: process.env.RUVO_IOS_PUSH === '1',
    supportEmail: process.env.RUVO_SUPPORT_EMAIL ?? 'support@ruvo.ai',
    updateUrl: process.env.RUVO_UPDATE_URL ?? 'https://ruvo.ai/download',
    termsUrl: process.env.RUVO_TERMS_URL ?? 'https://ruvo.ai/terms',
    privacyUrl: process.env.RUVO_PRIVACY_URL ?? 'https://ruvo.ai/privacy',
    schoolsUrl: process.env.RUVO_SCHOOLS_URL ?? 'https://ruvo.ai/schools',
  },
};

module.exports = config;
