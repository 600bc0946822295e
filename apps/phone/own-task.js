const { AndroidConfig, withAndroidManifest } = require('expo/config-plugins');

/** Up to Android 10, an app that names the same task as this one could show its own screen in Ruvo's place. */
module.exports = (config) =>
  withAndroidManifest(config, (config) => {
    const { $ } = AndroidConfig.Manifest.getMainActivityOrThrow(config.modResults);
    $['android:taskAffinity'] = '';
    return config;
  });
