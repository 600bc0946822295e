/*
 * Draws the microphone and passes its gestures to the dictation, whose mode comes back to decide
 * the label, icon and halo. Holding and releasing go to startHold and endHold, which do nothing
 * while a screen reader is on; toggle is the way in then.
 */
import { memo } from 'react';
import { StyleSheet } from 'react-native';
import { hitSlopFor } from '#/design/buttons/touch-area';
import { Icon } from '#/design/icons/Icon';
import { verbatim } from '#/design/text/verbatim';
import { colors, height } from '#/design/theme';
import { themed } from '#/design/themed';
import { TalkTarget } from '#/features/voice/TalkTarget';
import { dt } from '#/i18n/dictation-texts';
import type { DictationControls } from './useDictation';
import { VoiceHalo } from './VoiceHalo';

/** The microphone of the composer: it listens while a finger holds it. */
export const MicButton = memo(({ dictation }: { dictation: DictationControls }) => {
  const { mode, listening, screenReader, startHold, endHold, toggle, level } = dictation;
  // Busy covers the two modes in which neither a press nor a toggle starts or ends anything. The
  // pressed background is left out while it listens, since the halo fills the button by then.
  return (
    <TalkTarget
      label={verbatim(dt(listening ? 'stopDictation' : 'dictate'))}
      hint={verbatim(dt(screenReader ? 'dictateHintScreenReader' : 'dictateHint'))}
      busy={mode === 'starting' || mode === 'importing'}
      selected={listening}
      hitSlop={hitSlopFor(height.chip)}
      style={({ pressed }) => [styles.button, pressed && !listening && styles.pressed]}
      screenReader={screenReader}
      onHold={startHold}
      onRelease={endHold}
      onToggle={toggle}
    >
      {listening ? <VoiceHalo level={level} /> : null}
      <Icon
        name={listening ? 'mic' : 'mic-outline'}
        size={18}
        color={listening ? colors.dangerText : colors.textDim}
      />
    </TalkTarget>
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
