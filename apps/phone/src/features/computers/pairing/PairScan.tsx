import { normalizePairCode } from '@ruvo/client/computers/pair-code';
import { StatusBar, StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { IconButton } from '#/design/buttons/IconButton';
import { useShrunkByKeyboard } from '#/design/fields/above-keyboard';
import { TextInput } from '#/design/fields/TextInput';
import { ScrollView } from '#/design/surfaces/scrolling';
import { CHROME_MAX_SCALE } from '#/design/text/font-caps';
import { Live } from '#/design/text/Live';
import { Text } from '#/design/text/Text';
import { font, height, radius, size, space, type } from '#/design/theme';
import { ON_CAMERA } from '#/features/files/scan/on-camera';
import { StageButton } from '#/features/files/scan/StageButton';
import { useCameraAccess } from '#/features/files/scan/useCameraAccess';
import { HAS_APP_SETTINGS, openAppSettings } from '#/platform/app-settings';
import { Camera } from '#/platform/Camera';
import { layoutIsRtl } from '#/platform/locale';
import { closePairing, type Pairing } from './usePairing';

type PairScanProps = Pick<Pairing, 'hint' | 'busy' | 'typed' | 'type' | 'submit' | 'read'>;

/** Reads the code that a computer shows, or takes it by hand. */
export function PairScan(props: PairScanProps) {
  const [access, ask] = useCameraAccess();
  const { top } = useSafeAreaInsets();
  return (
    <Animated.View style={[styles.screen, useShrunkByKeyboard()]}>
      <StatusBar barStyle="light-content" />
      {access === 'on' ? <Camera ref={null} onCode={props.read} /> : null}
      <View style={{ paddingTop: top + space(2), paddingHorizontal: space(4) }}>
        <IconButton
          icon={layoutIsRtl() ? 'chevron-forward' : 'chevron-back'}
          label="Back"
          size={height.lg}
          color={ON_CAMERA.text}
          bg={ON_CAMERA.glass}
          onPress={closePairing}
        />
      </View>
      <ScrollView contentContainerStyle={styles.middle}>
        <View style={styles.frame} />
        <View style={styles.words}>
          <Text role="heading" aria-level={1} style={styles.title}>
            Scan the code on your computer
          </Text>
          <Text style={styles.text}>
            Open the Ruvo AI app on your Mac or PC. When it shows a code, point your phone at the QR code.
          </Text>
        </View>
        {access === 'off' ? (
          <Text style={styles.text}>
            Camera access is off for Ruvo AI. Turn it on in Settings, or type the code instead.
          </Text>
        ) : null}
        {access === 'ask' ? <StageButton title="Allow camera" onPress={ask} /> : null}
        {access === 'off' && HAS_APP_SETTINGS ? (
          <StageButton title="Open Settings" onPress={openAppSettings} />
        ) : null}
      </ScrollView>
      <TypedCode {...props} />
    </Animated.View>
  );
}

/** Stands at the foot, right above the keyboard. */
function TypedCode({ hint, busy, typed, type: write, submit }: PairScanProps) {
  const { bottom } = useSafeAreaInsets();
  return (
    <View style={[styles.foot, { paddingBottom: bottom + space(4) }]}>
      <Live>{hint ? <Text style={styles.hint}>{hint}</Text> : null}</Live>
      {typed === null ? (
        <StageButton quiet title="Type the code instead" onPress={() => write('')} />
      ) : (
        <View style={styles.entry}>
          <TextInput
            autoFocus
            autoCapitalize="characters"
            autoCorrect={false}
            aria-label="Code on that computer"
            placeholder="ABCD-2345"
            placeholderTextColor={ON_CAMERA.dim}
            returnKeyType="go"
            submitBehavior="submit"
            maxFontSizeMultiplier={CHROME_MAX_SCALE}
            value={typed}
            onChangeText={write}
            onSubmitEditing={submit}
            style={styles.field}
          />
          <IconButton
            icon={layoutIsRtl() ? 'arrow-back' : 'arrow-forward'}
            label="Check code"
            size={height.row}
            color={ON_CAMERA.dark}
            bg={ON_CAMERA.light}
            disabled={busy || normalizePairCode(typed) === null}
            onPress={submit}
          />
        </View>
      )}
    </View>
  );
}

const FRAME = 240;
const AMBER = '#FFC46B';

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: '#000000' },
  middle: {
    flexGrow: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: space(5),
    padding: space(6),
  },
  frame: {
    width: FRAME,
    height: FRAME,
    borderWidth: 3,
    borderColor: ON_CAMERA.text,
    borderRadius: radius.xl,
  },
  words: {
    maxWidth: 360,
    gap: space(1.5),
    paddingVertical: space(3),
    paddingHorizontal: space(4),
    borderRadius: radius.lg,
    backgroundColor: ON_CAMERA.shade,
  },
  title: { ...type.title3, textAlign: 'center', color: ON_CAMERA.text },
  text: { ...type.ui, maxWidth: 340, textAlign: 'center', color: ON_CAMERA.text },
  foot: {
    gap: space(3),
    paddingTop: space(4),
    paddingHorizontal: space(6),
    alignItems: 'center',
    backgroundColor: ON_CAMERA.shade,
  },
  hint: { ...type.ui, maxWidth: 400, textAlign: 'center', color: AMBER },
  entry: { flexDirection: 'row', alignItems: 'center', gap: space(2), width: '100%', maxWidth: 360 },
  field: {
    flex: 1,
    minHeight: height.row,
    paddingHorizontal: space(4),
    borderRadius: radius.field,
    fontFamily: font.mono,
    fontSize: size.h3,
    letterSpacing: 2,
    color: ON_CAMERA.text,
    backgroundColor: ON_CAMERA.glass,
  },
});
