/*
 * Draws the bar from which a question is typed, spoken or scanned, and leaves the work itself to
 * its owner's callbacks. Listening, what was heard and the loudness come in as props; the bar
 * itself keeps only whether it has the focus and whether the microphone is held down. The
 * microphone's props pass through AskBar to Microphone, which turns holding, letting go and
 * toggling into the matching callbacks.
 */
import { router } from 'expo-router';
import { useEffectEvent, useLayoutEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { type SharedValue } from 'react-native-reanimated';
import { IconButton } from '#/design/buttons/IconButton';
import { Press } from '#/design/buttons/Press';
import { Icon } from '#/design/icons/Icon';
import { TRANSITION } from '#/design/motion/transition';
import { CHROME_MAX_SCALE } from '#/design/text/font-caps';
import { Text } from '#/design/text/Text';
import { verbatim, type Words } from '#/design/text/verbatim';
import { colors, depth, height, radius, size, space } from '#/design/theme';
import { themed } from '#/design/themed';
import { VoiceHalo } from '#/features/chat/dictation/VoiceHalo';
import { TalkTarget } from '#/features/voice/TalkTarget';
import { LastLines } from './LastLines';

interface MicrophoneProps {
  listening: boolean;
  /** How loud somebody speaks, from 0 to 1. */
  level: SharedValue<number>;
  /**
   * Changes the microphone's label and drops its hint, as holding and speaking is explained only
   * to those without a screen reader.
   */
  screenReader: boolean;
  onTalk: () => void;
  onRelease: () => void;
  onToggle: () => void;
}

interface AskBarProps extends MicrophoneProps {
  /** What was heard until now. */
  heard: string;
  /** Somebody wants to write, and the composer is still on its way. */
  opening?: boolean;
  onType: () => void;
  onScan: () => void;
  /** It goes while the keyboard is on it: that would move on into the composer, and open that. */
  onLeave: () => void;
}

/**
 * Used both for the text's line height and for the window of LastLines: if they differed, the one
 * visible line would be cut or show part of another.
 */
const LINE = 22;

/**
 * Listening wins over opening, and an empty text counts as nothing heard yet: listening with ''
 * gives 'Listening…' even while the composer loads.
 */
function wordsFor(listening: boolean, heard: string, opening: boolean): Words {
  if (listening) return heard ? verbatim(heard) : 'Listening…';
  return opening ? 'Loading…' : 'Ask Ruvo anything';
}

/** Where asking begins: by hand, by voice or by camera. It looks like the composer, and makes way for it. */
export function AskBar({
  listening,
  heard,
  opening = false,
  level,
  screenReader,
  onType,
  onScan,
  onLeave,
  ...talk
}: AskBarProps) {
  // A ref, because focus changes nothing that is drawn. The handlers sit on the bar's outer view
  // and so cover whichever of its controls has the focus.
  const hasFocus = useRef(false);
  // Heard words may wrap onto further lines, of which LastLines has room for one; the fixed
  // phrases are held to a single line.
  const isHeard = listening && heard !== '';
  const leave = useEffectEvent(() => hasFocus.current && onLeave());
  // With no dependencies the cleanup waits until the bar goes. As a layout effect it runs during
  // the removal itself, earlier than a plain effect's would, and the effect event calls the latest
  // onLeave.
  useLayoutEffect(() => () => void leave(), []);
  return (
    <View
      onFocus={() => void (hasFocus.current = true)}
      onBlur={() => void (hasFocus.current = false)}
      style={[styles.bar, listening && depth.e2]}
    >
      <Press scale={1} accessibilityLabel="Ask Ruvo anything" onPress={onType} style={styles.field}>
        <LastLines lines={1} lineHeight={LINE} maxScale={CHROME_MAX_SCALE}>
          <Text
            numberOfLines={isHeard ? undefined : 1}
            maxFontSizeMultiplier={CHROME_MAX_SCALE}
            style={[styles.text, listening && { color: colors.text }]}
          >
            {wordsFor(listening, heard, opening)}
          </Text>
        </LastLines>
      </Press>
      <IconButton
        icon="scan-outline"
        label="Scan a page or QR code"
        onPress={() => {
          onScan();
          router.navigate('/scan');
        }}
      />
      <Microphone listening={listening} screenReader={screenReader} level={level} {...talk} />
    </View>
  );
}

function Microphone({ listening, level, screenReader, onTalk, onRelease, onToggle }: MicrophoneProps) {
  const [isDown, setDown] = useState(false);
  // The press shrinks the button at once, before the owner has answered with listening. When
  // listening is toggled instead, isDown isn't set here, and listening alone keeps it small.
  const shrinks = isDown || listening;
  const press = (down: boolean) => {
    setDown(down);
    if (down) onTalk();
    else onRelease();
  };
  return (
    <TalkTarget
      label={screenReader ? (listening ? 'Stop talking' : 'Talk to Ruvo') : 'Hold to talk'}
      hint={screenReader ? undefined : 'Press and hold, speak, then let go to send.'}
      selected={listening}
      screenReader={screenReader}
      onHold={() => press(true)}
      onRelease={() => press(false)}
      onToggle={onToggle}
      style={styles.microphone}
    >
      {listening ? <VoiceHalo level={level} color={colors.irisLine} /> : null}
      <Animated.View style={[styles.round, { transform: [{ scale: shrinks ? 0.92 : 1 }] }, TRANSITION]}>
        <Icon name="mic" size={20} color={colors.accentText} />
      </Animated.View>
    </TalkTarget>
  );
}

/**
 * The field takes the width that the two buttons leave. Half of the microphone's side as radius
 * makes its square a circle, for the touch area and the coloured face alike.
 */
const styles = themed(() =>
  StyleSheet.create({
    bar: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: space(1),
      minHeight: height.row,
      padding: space(1),
      borderRadius: radius.composer,
      backgroundColor: colors.surface,
      ...depth.e1,
    },
    field: { flex: 1, justifyContent: 'center', minHeight: height.lg, paddingHorizontal: space(3) },
    text: { fontSize: size.input, lineHeight: LINE, color: colors.textDim },
    microphone: { width: height.lg, height: height.lg, borderRadius: height.lg / 2 },
    round: {
      flex: 1,
      alignItems: 'center',
      justifyContent: 'center',
      borderRadius: height.lg / 2,
      backgroundColor: colors.accent,
    },
  }),
);
