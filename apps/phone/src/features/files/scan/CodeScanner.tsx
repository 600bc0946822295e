/*
 * Fills a screen with the camera, a frame to aim with, and a foot where the code can be typed
 * instead. Both ways report to the owner: onCode for what the camera reads, the entry's callbacks
 * for what is typed. The owner also keeps the typed text and the hint, so this component has no
 * state beyond camera access. Typing works whatever that access is, since the foot is drawn in
 * every case.
 */
import type { ReactNode } from 'react';
import { StatusBar, StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { IconButton } from '#/design/buttons/IconButton';
import { useShrunkByKeyboard } from '#/design/fields/above-keyboard';
import { TextInput, type TextInputProps } from '#/design/fields/TextInput';
import { ScrollView } from '#/design/surfaces/scrolling';
import { CHROME_MAX_SCALE } from '#/design/text/font-caps';
import { Live } from '#/design/text/Live';
import { Text } from '#/design/text/Text';
import type { Words } from '#/design/text/verbatim';
import { font, height, radius, size, space, type } from '#/design/theme';
import { HAS_APP_SETTINGS, openAppSettings } from '#/platform/app-settings';
import { layoutIsRtl } from '#/platform/locale';
import { ON_CAMERA } from './on-camera';
import { ScreenCamera } from './ScreenCamera';
import { StageButton } from './StageButton';
import { useCameraAccess } from './useCameraAccess';

/**
 * The owner supplies all the words and decides what a read code means.
 */
interface CodeScannerProps {
  title: Words;
  text: Words;
  /** Said when only the system's settings can turn the camera on. */
  offText: Words;
  /** Closes the screen. */
  closer: ReactNode;
  /** Called many times a second while a code is in sight. */
  onCode: (text: string) => void;
  /**
   * Shown in amber above the entry. The live region around it stays mounted while this is null, so
   * a screen reader can notice a hint that appears later.
   */
  hint: Words | null;
  /**
   * Spread into CodeEntry as it is.
   */
  entry: CodeEntryProps;
}

/** Reads the QR code that another screen shows, or takes it by hand. */
export function CodeScanner({ title, text, offText, closer, onCode, hint, entry }: CodeScannerProps) {
  // While access is still null, neither the camera nor a message about it shows, which avoids a
  // flash of the wrong one.
  const [access, ask] = useCameraAccess();
  const { top, bottom } = useSafeAreaInsets();
  // The keyboard hook is called inside the style, so no early return may be put above this one:
  // hooks must run on every render. The camera gets a null ref because no picture is taken here,
  // only codes are read.
  return (
    <Animated.View style={[styles.screen, useShrunkByKeyboard()]}>
      <StatusBar barStyle="light-content" />
      {access === 'on' ? <ScreenCamera ref={null} onCode={onCode} /> : null}
      <View style={{ paddingTop: top + space(2), paddingHorizontal: space(4) }}>{closer}</View>
      <ScrollView contentContainerStyle={styles.middle}>
        <View style={styles.frame} />
        <View style={styles.words}>
          <Text role="heading" aria-level={1} style={styles.title}>
            {title}
          </Text>
          <Text style={styles.text}>{text}</Text>
        </View>
        {access === 'off' ? <Text style={styles.text}>{offText}</Text> : null}
        {access === 'ask' ? <StageButton title="Allow camera" onPress={ask} /> : null}
        {access === 'off' && HAS_APP_SETTINGS ? (
          <StageButton title="Open Settings" onPress={openAppSettings} />
        ) : null}
      </ScrollView>
      <View style={[styles.foot, { paddingBottom: bottom + space(4) }]}>
        <Live>{hint ? <Text style={styles.hint}>{hint}</Text> : null}</Live>
        <CodeEntry {...entry} />
      </View>
    </Animated.View>
  );
}

/**
 * A controlled field: the owner holds the value and passes it back in. Capitalisation and
 * placeholder go straight to the input.
 */
interface CodeEntryProps extends Pick<TextInputProps, 'autoCapitalize' | 'placeholder'> {
  /** Opens the field. */
  opener: Words;
  label: Words;
  submitLabel: Words;
  /** Null while the field is closed. */
  value: string | null;
  disabled?: boolean;
  /**
   * Also called with an empty string to open the field, so the owner has to keep '' apart from
   * null.
   */
  onChange: (text: string) => void;
  /**
   * Called by the arrow button and by the keyboard's go key alike.
   */
  onSubmit: () => void;
}

/** Stands at the foot, right above the keyboard. */
function CodeEntry({
  opener,
  label,
  submitLabel,
  value,
  disabled,
  onChange,
  onSubmit,
  ...input
}: CodeEntryProps) {
  // Only null means closed. A test for an empty value would shut the field as soon as its last
  // character is deleted, and the opener, which sends '', could never open it.
  if (value === null) return <StageButton quiet title={opener} onPress={() => onChange('')} />;
  // The input mounts when the field opens, so autoFocus brings up the keyboard at that moment. The
  // "submit" behaviour keeps the focus after go, so a wrong code can be corrected at once. The
  // spread stands before value and the handlers, which therefore win. Input in capitals also gets
  // wide monospaced letters, and the arrow follows the reading direction.
  return (
    <View style={styles.entry}>
      <TextInput
        autoFocus
        autoCorrect={false}
        aria-label={label}
        placeholderTextColor={ON_CAMERA.dim}
        returnKeyType="go"
        submitBehavior="submit"
        maxFontSizeMultiplier={CHROME_MAX_SCALE}
        {...input}
        value={value}
        onChangeText={onChange}
        onSubmitEditing={onSubmit}
        style={[styles.field, input.autoCapitalize === 'characters' && styles.code]}
      />
      <IconButton
        icon={layoutIsRtl() ? 'arrow-back' : 'arrow-forward'}
        label={submitLabel}
        size={height.row}
        color={ON_CAMERA.dark}
        bg={ON_CAMERA.light}
        disabled={disabled}
        onPress={onSubmit}
      />
    </View>
  );
}

/**
 * A guide for the eye: this size isn't passed to the camera.
 */
const FRAME = 240;

/**
 * Words and foot have a shade of their own because the live picture behind them can be bright. In
 * the field, minWidth 0 lets the input shrink so that the button beside it keeps its place.
 */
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
  hint: { ...type.ui, maxWidth: 400, textAlign: 'center', color: ON_CAMERA.amber },
  entry: { flexDirection: 'row', alignItems: 'center', gap: space(2), width: '100%', maxWidth: 360 },
  field: {
    flex: 1,
    minWidth: 0,
    minHeight: height.row,
    paddingHorizontal: space(4),
    borderRadius: radius.field,
    fontSize: size.input,
    color: ON_CAMERA.text,
    backgroundColor: ON_CAMERA.glass,
  },
  code: { fontFamily: font.mono, fontSize: size.h3, letterSpacing: 2 },
});
