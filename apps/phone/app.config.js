const { readdirSync } = require('node:fs');
const { join, parse } = require('node:path');

// The gallery and the blank app of the benches are built with this same file, each from its own folder of routes.
const routes = process.env.RUVO_ROUTES ?? 'src/app';

/** Where people use Ruvo in a browser: an Android phone hands links to it over to the app. */
const web = new URL(process.env.RUVO_WEB_URL ?? 'https://ruvo.ai');

/** What the app's links begin with, beside `scheme`. */
const OTHER_SCHEMES = ['ruvo', 'ostrel'];

/** Under this name Apple Pay knows the app. */
const APPLE_MERCHANT_ID = 'merchant.ai.ruvo.phone';

/**
 * The languages that the app speaks beside English, by their Apple codes: "pt" is read in Brazil and in Portugal, and Chinese goes
 * by its script.
 */
const LANGUAGES = readdirSync(join(__dirname, 'permissions'))
  .filter((file) => file.endsWith('.json'))
  .map((file) => parse(file).name);

const opensWith = (...data) => ({ action: 'VIEW', category: ['BROWSABLE', 'DEFAULT'], data });

/** @type {import('expo/config').ExpoConfig} */
const config = {
  name: 'Ruvo AI',
  slug: 'ruvo',
  version: '1.0.0',
  // The router wants to know one to write links with.
  scheme: 'morvane',
  icon: './src/assets/icons/icon.png',
  orientation: 'default',
  userInterfaceStyle: 'automatic',
  platforms: ['android', 'ios', 'web'],
  // What an iPhone says when it asks for a permission. In English it stands with the plugins.
  locales: Object.fromEntries(LANGUAGES.map((code) => [code, `./permissions/${code}.json`])),
  android: {
    package: 'ai.ruvo.phone',
    // Chats and keys stay on this phone: no backup carries them to another.
    allowBackup: false,
    // Without this file of the Firebase project, no message can be pushed to the app.
    googleServicesFile: process.env.RUVO_GOOGLE_SERVICES,
    intentFilters: [
      opensWith(...OTHER_SCHEMES.map((scheme) => ({ scheme }))),
      {
        ...opensWith(
          ...[
            ...['/app', '/app/', '/app/pair', '/pair', '/app/work'].map((path) => ({ path })),
            { pathPrefix: '/app/work/' },
          ].map((place) => ({ scheme: 'https', host: web.host, ...place })),
        ),
        autoVerify: true,
      },
    ],
    // Reminders of events come on time: without these Android may bring them up to an hour late.
    permissions: ['SCHEDULE_EXACT_ALARM', 'USE_EXACT_ALARM'].map((name) => `android.permission.${name}`),
    blockedPermissions: [
      // Every new Expo app asks for these. Writing stays: up to Android 9, nobody can take a photo without it.
      'SYSTEM_ALERT_WINDOW',
      'READ_EXTERNAL_STORAGE',
      // Contacts are only looked up.
      'WRITE_CONTACTS',
      // Shaking is felt without it.
      'ACTIVITY_RECOGNITION',
    ].map((name) => `android.permission.${name}`),
    adaptiveIcon: {
      foregroundImage: './src/assets/icons/android-foreground.png',
      monochromeImage: './src/assets/icons/android-monochrome.png',
      backgroundColor: '#ffffff',
    },
  },
  ios: {
    bundleIdentifier: 'ai.ruvo.phone',
    infoPlist: {
      CFBundleAllowMixedLocalizations: true,
      CFBundleURLTypes: [{ CFBundleURLSchemes: ['morvane', ...OTHER_SCHEMES] }],
      // Whoever shares a picture is offered to keep it there. Without these words that would end the app.
      NSPhotoLibraryAddUsageDescription: 'Ruvo adds the pictures that you save.',
    },
  },
  web: { bundler: 'metro', output: 'single' },
  plugins: [
    ['expo-router', { root: routes, sitemap: false }],
    // To an app that names no languages, every iPhone speaks English.
    [
      'expo-localization',
      { supportsRTL: true, forcesRTL: false, supportedLocales: { ios: ['en', ...LANGUAGES] } },
    ],
    './right-to-left',
    [
      'expo-calendar',
      {
        calendarPermission:
          'Ruvo looks at your events when that helps with what you ask, and adds those that you allow.',
        remindersPermission: false,
      },
    ],
    [
      'expo-contacts',
      {
        contactsPermission:
          'Ruvo looks up the people that you mention, with their phone numbers and email addresses.',
      },
    ],
    [
      'expo-location',
      {
        locationWhenInUsePermission:
          'Ruvo learns where you are when that helps with what you ask, and reminds you at your places.',
        locationAlwaysAndWhenInUsePermission: false,
        locationAlwaysPermission: false,
        motionUsagePermission: false,
      },
    ],
    [
      'expo-image-picker',
      {
        photosPermission: 'Ruvo gets the photos and videos that you choose to send.',
        cameraPermission: 'Ruvo gets the photos that you take, and reads the pages and codes that you scan.',
      },
    ],
    [
      'expo-local-authentication',
      { faceIDPermission: 'Face ID makes sure that it is you who allows what Ruvo may do.' },
    ],
    [
      'expo-notifications',
      { icon: './src/assets/icons/notification.png', color: '#EF4036', defaultChannel: 'default' },
    ],
    './stays-here',
    './own-task',
    ['expo-secure-store', { configureAndroidBackup: false }],
    ['expo-sensors', { motionPermission: false }],
    ['@stripe/stripe-react-native', { merchantIdentifier: APPLE_MERCHANT_ID, enableGooglePay: true }],
    [
      'expo-speech-recognition',
      {
        microphonePermission: 'Ruvo listens while you hold the microphone and speak.',
        speechRecognitionPermission: 'Ruvo writes down what you say.',
      },
    ],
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
    appleMerchantId: APPLE_MERCHANT_ID,
    schoolsUrl: process.env.RUVO_SCHOOLS_URL ?? 'https://ruvo.ai/schools',
  },
};

module.exports = config;
