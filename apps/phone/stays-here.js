const { join } = require('node:path');
const { AndroidConfig, withAndroidManifest, withDangerousMod, XML } = require('expo/config-plugins');

// Every place where Android lets an app store something. The root is only what lies in none of the others.
const PLACES = ['root', 'file', 'database', 'sharedpref', 'external'];
const exclude = [...PLACES, ...PLACES.slice(0, 4).map((place) => `device_${place}`)].map((domain) => ({
  $: { domain, path: '.' },
}));
const RULES = { 'data-extraction-rules': { 'cloud-backup': { exclude }, 'device-transfer': { exclude } } };

/** From Android 12 on, who sets up a new phone gets every app's data there, though the app allows no backup. */
module.exports = (config) =>
  withDangerousMod(
    withAndroidManifest(config, (config) => {
      const { $ } = AndroidConfig.Manifest.getMainApplicationOrThrow(config.modResults);
      $['android:dataExtractionRules'] = '@xml/stays_here';
      return config;
    }),
    [
      'android',
      async (config) => {
        const folder = await AndroidConfig.Paths.getResourceFolderAsync(config.modRequest.projectRoot);
        await XML.writeXMLAsync({ path: join(folder, 'xml/stays_here.xml'), xml: RULES });
        return config;
      },
    ],
  );
