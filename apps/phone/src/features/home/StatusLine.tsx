/*
 * Renders the line that tells what goes on right now: the words heard so far while listening,
 * otherwise what `wordsFor` picks from the state, `told` and the hint. Heard words stand outside
 * `Live` and the others inside it, and one takes the place of the other. A settings button joins
 * when the hint calls for it. What is shown follows from the props and the font scale.
 */
import { useDeferredValue } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import type { FaceState } from '#/design/brand/AssistantFace';
import { Button } from '#/design/buttons/Button';
import { fade } from '#/design/motion/entrances';
import { ROW_MAX_SCALE } from '#/design/text/font-caps';
import { useFontScale } from '#/design/text/font-scale';
import { Live } from '#/design/text/Live';
import { Text } from '#/design/text/Text';
import { verbatim, type Words } from '#/design/text/verbatim';
import { colors, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { hintText } from '#/features/voice/hint-text';
import type { VoiceHint } from '#/features/voice/voice-hints';
import { dt } from '#/i18n/dictation-texts';
import { tr } from '#/i18n/lookup';
import { HAS_APP_SETTINGS, openAppSettings } from '#/platform/app-settings';
import { LastLines } from './LastLines';

interface StatusLineProps {
  state: FaceState;
  /** What somebody has said until now. */
  heard: string;
  /**
   * Null leaves the line to the ways of asking. While listening, thinking or speaking, the hint's
   * words give way to the state.
   */
  hint: VoiceHint | null;
  /** The answer below says itself what Ruvo does. */
  told: boolean;
}

/** How many letters a phone has room for beside each other. */
const LINE = 40;

/**
 * The order decides: listening is named even while `told` is set, but `told` silences everything
 * after it, the hint included.
 */
function wordsFor({ state, hint, told }: StatusLineProps, scale: number): Words {
  if (state === 'listening') return 'Listening…';
  if (told) return '';
  if (state === 'thinking') return 'Thinking…';
  if (state === 'speaking') return 'Speaking';
  if (hint) return verbatim(hintText(hint));
  // In English this has 31 characters: at a scale of 1.25 it counts as 38.75 and stays whole, at
  // 1.3 it counts as 40.3 and breaks at the dot.
  const ways = tr('Tap Ruvo to type · Hold to talk');
  // Where they need two lines, each has its own.
  return verbatim(ways.length * scale > LINE ? ways.replace(' · ', '\n') : ways);
}

/** What Ruvo does or hears, or what can be done. */
export function StatusLine(props: StatusLineProps) {
  const { state, heard, hint, told } = props;
  const scale = useFontScale(Number.POSITIVE_INFINITY);
  // Until the first word is in, the line still says "Listening…".
  const isHeard = state === 'listening' && heard !== '';
  // The first picture has it at once.
  const entering = useDeferredValue(true, false) ? fade() : undefined;
  // Doesn't look at `told`, so the button can stand beneath an empty line.
  const offersSettings = hint?.settings && HAS_APP_SETTINGS && state !== 'listening';
  // The key below mounts the words anew when the state or `told` changes, so they fade in again. A
  // new hint alone just swaps them.
  return (
    <View style={styles.line}>
      {/* A screen reader that spoke them would talk into the microphone. */}
      {isHeard ? (
        <Animated.View entering={entering}>
          <LastLines lines={5} lineHeight={type.title2.lineHeight} maxScale={ROW_MAX_SCALE}>
            <Text maxFontSizeMultiplier={ROW_MAX_SCALE} style={styles.heard}>
              {verbatim(heard)}
            </Text>
          </LastLines>
        </Animated.View>
      ) : null}
      <Live>
        {isHeard ? null : (
          <Animated.View key={`${state} ${told}`} entering={entering}>
            <Text style={styles.text}>{wordsFor(props, scale)}</Text>
          </Animated.View>
        )}
      </Live>
      {offersSettings ? (
        <Button
          kind="ghost"
          size="sm"
          title={verbatim(dt('settings'))}
          accessibilityLabel={verbatim(dt('openSettings'))}
          onPress={() => void openAppSettings()}
        />
      ) : null}
    </View>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    line: { alignItems: 'center', minHeight: type.title3.lineHeight + space(2), paddingTop: space(2) },
    text: { ...type.body, color: colors.textDim, textAlign: 'center' },
    heard: { ...type.title2, textAlign: 'center' },
  }),
);
