import { memo, useRef } from 'react';
import { StyleSheet } from 'react-native';
import { Target } from '#/design/buttons/Target';
import { hitSlopFor } from '#/design/buttons/touch-area';
import { Icon } from '#/design/icons/Icon';
import { verbatim } from '#/design/text/verbatim';
import { colors, height } from '#/design/theme';
import { themed } from '#/design/themed';
import { dt } from '#/i18n/dictation-texts';
import { clock } from '#/platform/clock';
import type { DictationControls } from './useDictation';
import { VoiceHalo } from './VoiceHalo';

/** After a finger a browser clicks, too. */
const CLICK_FOLLOWS_MS = 500;

/** The microphone of the composer: it listens while a finger holds it. */
export const MicButton = memo(({ dictation }: { dictation: DictationControls }) => {
  const { mode, listening, screenReader, startHold, endHold, toggle, level } = dictation;
  const released = useRef(Number.NEGATIVE_INFINITY);
  return (
    <Target
      label={verbatim(dt(listening ? 'stopDictation' : 'dictate'))}
      hint={verbatim(dt(screenReader ? 'dictateHintScreenReader' : 'dictateHint'))}
      busy={mode === 'starting' || mode === 'importing'}
      selected={listening}
      hitSlop={hitSlopFor(height.chip)}
      style={({ pressed }) => [styles.button, pressed && !listening && styles.pressed]}
      onPressIn={startHold}
      onPressOut={() => {
        released.current = clock.elapsed();
        endHold();
      }}
      // A browser's screen reader clicks, and no finger has left just before.
      onPress={() => {
        if (screenReader || clock.elapsed() - released.current > CLICK_FOLLOWS_MS) toggle();
      }}
      onActivate={toggle}
      // Without this, a phone's browser would open its menu in the middle of a sentence.
      onLongPress={() => {}}
    >
      {listening ? <VoiceHalo level={level} /> : null}
      <Icon
        name={listening ? 'mic' : 'mic-outline'}
        size={18}
        color={listening ? colors.dangerText : colors.textDim}
      />
    </Target>
  );
});

const styles = themed(() =>
  StyleSheet.create({
    button: {
      alignItems: 'center',
      justifyContent: 'center',
      width: height.chip,
      height: height.chip,
      borderRadius: height.chip / 2,
    },
    pressed: { backgroundColor: colors.hover },
  }),
);
