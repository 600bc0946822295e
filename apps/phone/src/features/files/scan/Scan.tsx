/*
 * Joins camera access and the scanning state into one screen. Access decides what is shown: a dim
 * icon while it is unknown, the finder when it is on, and otherwise a message with other ways to
 * go on. useScan holds the pages, the open code and the camera's ref, and everything below works
 * on that one object. So pages outlive a switch between finder and message.
 */
import { StatusBar, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { goBack } from '#/design/headers/go-back';
import { Icon } from '#/design/icons/Icon';
import { useKeepScreens } from '#/design/keep-screens';
import { CHROME_MAX_SCALE } from '#/design/text/font-caps';
import { Text } from '#/design/text/Text';
import { height, radius, space, type } from '#/design/theme';
import { CameraOff } from './CameraOff';
import { CodeCard } from './CodeCard';
import { Controls } from './Controls';
import { GlassButton } from './GlassButton';
import { ON_CAMERA } from './on-camera';
import { ScreenCamera } from './ScreenCamera';
import { useCameraAccess } from './useCameraAccess';
import { type Scanning, useScan } from './useScan';

/**
 * Outside the component, so it is the same function on each render, both for useScan and for the
 * close button.
 */
const close = () => goBack('/');

/** Photographs pages and reads QR codes, for the next message. */
export function Scan() {
  const [access, ask] = useCameraAccess();
  const scanning = useScan(close);
  const { top } = useSafeAreaInsets();
  // True while there is a page or an open code.
  useKeepScreens(scanning.pages.length > 0 || scanning.code !== null);
  // The camera comes first, so the header and finder are painted over it. It stays mounted while a
  // code card is up, but gets no onCode then: another code in sight can't replace the card being
  // read. It starts reading again when the code is cleared.
  return (
    <View style={styles.screen}>
      <StatusBar barStyle="light-content" />
      {access === 'on' ? (
        <ScreenCamera ref={scanning.camera} onCode={scanning.code ? undefined : scanning.read} />
      ) : null}
      <View style={[styles.header, { paddingTop: top + space(2) }]}>
        <GlassButton icon="close" label="Close" size={height.lg} onPress={close} />
        <Text role="heading" aria-level={1} maxFontSizeMultiplier={CHROME_MAX_SCALE} style={styles.title}>
          Scan
        </Text>
      </View>
      {access === null ? (
        <View style={styles.middle}>
          <Icon name="scan-outline" size={56} color={ON_CAMERA.dim} />
        </View>
      ) : access === 'on' ? (
        <Finder {...scanning} />
      ) : (
        <CameraOff mayAsk={access === 'ask'} onAsk={ask} scanning={scanning} />
      )}
    </View>
  );
}

/** What stands over the camera's picture. */
function Finder(scanning: Scanning) {
  const { code, pages, suggest, keepScanning } = scanning;
  const { bottom } = useSafeAreaInsets();
  // The card takes the place of the hint and of all controls, so no page can be shot behind it.
  // Pages taken before stay in the scanning state.
  if (code) {
    return (
      <View style={[styles.code, { paddingBottom: bottom + space(3) }]}>
        <CodeCard code={code} onSuggestion={suggest} onDismiss={keepScanning} />
      </View>
    );
  }
  // The hint goes with the first page, but the box around it stays: its flex pushes the controls
  // down to the foot.
  return (
    <>
      <View style={styles.middle}>
        {pages.length === 0 ? (
          <Text maxFontSizeMultiplier={CHROME_MAX_SCALE} style={styles.hint}>
            Line up a page and tap the shutter, or point at a QR code.
          </Text>
        ) : null}
      </View>
      <Controls {...scanning} />
    </>
  );
}

/**
 * The middle lets touches through, since it holds nothing to press.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: '#000000' },
  header: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space(3),
    paddingHorizontal: space(4),
    paddingBottom: space(2),
    backgroundColor: ON_CAMERA.shade,
  },
  title: { ...type.heading, color: ON_CAMERA.text },
  middle: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    padding: space(6),
    pointerEvents: 'none',
  },
  hint: {
    ...type.ui,
    maxWidth: 280,
    overflow: 'hidden',
    paddingHorizontal: space(4),
    paddingVertical: space(2),
    borderRadius: radius.lg,
    textAlign: 'center',
    color: ON_CAMERA.text,
    backgroundColor: ON_CAMERA.shade,
  },
  code: { flex: 1, justifyContent: 'flex-end', padding: space(3) },
});
