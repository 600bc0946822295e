import { Platform, StyleSheet, View } from 'react-native';
import { Icon } from '#/design/icons/Icon';
import { ScrollView } from '#/design/surfaces/scrolling';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { space, type } from '#/design/theme';
import { trn } from '#/i18n/lookup';
import { openAppSettings } from '#/platform/app-settings';
import { ON_CAMERA } from './on-camera';
import { StageButton } from './StageButton';
import type { Scanning } from './useScan';

interface CameraOffProps {
  /** Nobody has decided yet. */
  mayAsk: boolean;
  onAsk: () => void;
  scanning: Pick<Scanning, 'pages' | 'busy' | 'choose' | 'finish'>;
}

/** Stands where the camera's picture would be. Photos of pages can be sent all the same. */
export function CameraOff({ mayAsk, onAsk, scanning }: CameraOffProps) {
  const { pages, busy, choose, finish } = scanning;
  const attach = trn(pages.length, 'one:Attach {n} photo|other:Attach {n} photos');
  return (
    <ScrollView contentContainerStyle={styles.page}>
      <Icon name="scan-outline" size={56} color={ON_CAMERA.text} />
      <Text role="heading" aria-level={2} style={styles.title}>
        {mayAsk ? 'Allow the camera to scan' : 'Camera access is off'}
      </Text>
      <Text style={styles.text}>
        {mayAsk
          ? 'Ruvo AI uses the camera only while this screen is open, to photograph pages and read QR codes. Nothing leaves your phone until you send it.'
          : 'Turn on the camera for Ruvo AI in Settings to scan pages and QR codes. You can still choose a photo from your library.'}
      </Text>
      <View style={styles.ways}>
        {pages.length > 0 ? <StageButton title={verbatim(attach)} busy={busy} onPress={finish} /> : null}
        {mayAsk ? <StageButton title="Allow camera" quiet={pages.length > 0} onPress={onAsk} /> : null}
        {/* A browser's settings are out of a page's reach. */}
        {mayAsk || Platform.OS === 'web' ? null : (
          <StageButton title="Open Settings" quiet={pages.length > 0} onPress={openAppSettings} />
        )}
        <StageButton title="Choose photos instead" quiet onPress={choose} />
      </View>
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  page: { flexGrow: 1, alignItems: 'center', justifyContent: 'center', padding: space(6) },
  title: { ...type.title3, color: ON_CAMERA.text, textAlign: 'center', marginTop: space(5) },
  text: { ...type.body, color: ON_CAMERA.dim, textAlign: 'center', maxWidth: 340, marginTop: space(2) },
  ways: { width: '100%', maxWidth: 320, gap: space(1), marginTop: space(8) },
});
