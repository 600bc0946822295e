const { join } = require('node:path');
const { AndroidConfig, withDangerousMod, XML } = require('expo/config-plugins');

// React Native looks at the first of all languages that Android knows, not at the phone's own, and would never turn the app
// round. But Android picks these words by the phone's language, and `expo-localization` reads them before the app starts.
const TURNED = { $: { name: 'ExpoLocalization_forcesRTL', translatable: 'false' }, _: 'true' };

/** Lays the app out from right to left on Android phones whose language is written so. */
module.exports = (config) =>
  withDangerousMod(config, [
    'android',
    async (config) => {
      const folder = await AndroidConfig.Paths.getResourceFolderAsync(config.modRequest.projectRoot);
      const path = join(folder, 'values-ldrtl/strings.xml');
      await XML.writeXMLAsync({ path, xml: { resources: { string: [TURNED] } } });
      return config;
    },
  ]);
