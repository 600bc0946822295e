/*
 * Draws the time left beside a clock, a button that asks for the countdown to stop, and the
 * refusal if that fails. It keeps no state and runs no timer: the text follows from `view`, and
 * each new second needs a new render from above.
 */
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { Glyph } from '#/design/icons/Glyph';
import { ErrorText } from '#/design/text/ErrorText';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, space, type } from '#/design/theme';
import { BesideLine } from './BesideLine';
import { type TimerView, timerLabel } from './timer-view';

interface CountdownLineProps {
  view: TimerView;
  /**
   * 'asked' disables the button so that a request isn't made twice; 'refused' shows the error and
   * leaves the button ready for another try; null does neither.
   */
  waiting: 'asked' | 'refused' | null;
  onWaitForMe: () => void;
}

/** When the question will be answered without its reader, and the way to stop that. */
export function CountdownLine({ view, waiting, onWaitForMe }: CountdownLineProps) {
  return (
    <View>
      <View style={styles.line}>
        <BesideLine>
          <Glyph name="clock" size={14} color={view.floor ? colors.warnText : colors.textDim} />
        </BesideLine>
        <Text role="timer" style={[type.small, styles.label]}>
          {verbatim(timerLabel(view))}
        </Text>
      </View>
      {/* One that is forced to count down wouldn't wait. */}
      {view.floor || view.forced ? null : (
        <Button
          kind="ghost"
          size="sm"
          title="Wait for me"
          hint="Ruvo waits for your answer in this chat"
          disabled={waiting === 'asked'}
          onPress={onWaitForMe}
          style={styles.wait}
        />
      )}
      <View style={styles.refusal}>
        <ErrorText>{waiting === 'refused' ? "Couldn't do that. Try again." : null}</ErrorText>
      </View>
    </View>
  );
}

/**
 * 14 is the clock's size and `space(1.5)` the gap after it, so their sum is where the label
 * begins; change the icon's size and both margins must follow. The button goes back by `space(3)`
 * to make up for the room before its title. Digits of equal width keep the label from jittering as
 * it counts.
 */
const styles = StyleSheet.create({
  line: { flexDirection: 'row', gap: space(1.5) },
  label: { flex: 1, fontVariant: ['tabular-nums'] },
  // Its title begins where the label does.
  wait: { alignSelf: 'flex-start', marginStart: 14 + space(1.5) - space(3) },
  refusal: { marginStart: 14 + space(1.5) },
});
