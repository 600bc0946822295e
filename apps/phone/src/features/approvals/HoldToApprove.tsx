import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, {
  Easing,
  ReduceMotion,
  useAnimatedStyle,
  useSharedValue,
  withSpring,
  withTiming,
} from 'react-native-reanimated';
import { useStore } from 'zustand';
import { Target } from '#/design/buttons/Target';
import { tint } from '#/design/color';
import { CheckMark } from '#/design/icons/CheckMark';
import { Icon } from '#/design/icons/Icon';
import { REDUCED_MOTION, SPRING } from '#/design/motion/motion';
import { CHROME_MAX_SCALE } from '#/design/text/font-caps';
import { Live } from '#/design/text/Live';
import { speak } from '#/design/text/speak';
import { Text } from '#/design/text/Text';
import { useMostLines } from '#/design/text/useMostLines';
import { textOf, verbatim, type Words } from '#/design/text/verbatim';
import { colors, height, isDark, radius, size, space, type, weight } from '#/design/theme';
import { themed } from '#/design/themed';
import { UNREAD_MS } from '#/design/unread';
import { tr } from '#/i18n/lookup';
import { noBiometrics } from '#/platform/biometrics';
import { clock } from '#/platform/clock';
import { confirmWithBiometrics } from './confirm-with-biometrics';
import { HOLD_MS, Hold, type HoldPhase } from './hold';
import { tellTooSoon } from './tell-too-soon';
import { useStill } from './useStill';

interface HoldToApproveProps {
  label?: Words;
  /** What is approved. The phone's own question shows it, and screen readers speak it. */
  prompt?: string;
  /** Makes sure that it is the phone's owner who holds. */
  biometric?: boolean;
  /** `onApproved` does that itself, as when it signs with a key that only the owner unlocks. */
  verifiesInside?: boolean;
  /** Fails by throwing: the error's message is shown, and the button can be held again. */
  onApproved: () => unknown;
  disabled?: boolean;
  compact?: boolean;
  phaseLabels?: { busy?: Words; done?: Words };
  testID?: string;
}

/**
 * The one way to approve what can't be taken back. It approves once; then its caller takes it away, or gives it
 * another `key` for another try.
 */
export function HoldToApprove({
  label = 'Hold to approve',
  prompt = '',
  biometric = true,
  verifiesInside = false,
  onApproved,
  disabled = false,
  compact = false,
  phaseLabels,
  testID,
}: HoldToApproveProps) {
  const [hold] = useState(() => new Hold(clock));
  const { place, ifStill } = useStill();
  // Enough for an amount at the end of a long sentence.
  const mostLines = useMostLines(3);
  const { phase, message: failure } = useStore(hold.view);
  const refusal = biometric ? noBiometrics : null;
  const message = refusal ?? failure;
  const isOff = disabled || refusal !== null;
  const isWorking = phase === 'auth' || phase === 'busy';

  const question = `${textOf(label)}\n${prompt}`;
  // biome-ignore lint/correctness/useExhaustiveDependencies: a hold belongs to one question, and ends with it.
  useEffect(() => () => hold.end(), [hold, question, isOff]);

  const filled = useSharedValue(0);
  const scaled = useSharedValue(1);
  useEffect(() => {
    const isHeld = phase === 'holding';
    if (!REDUCED_MOTION) scaled.value = withSpring(isHeld ? 0.975 : 1, SPRING.press);
    if (isHeld) {
      // It shows the time that the hold takes, which no setting makes shorter.
      const steady = { easing: Easing.linear, reduceMotion: ReduceMotion.Never };
      filled.value = withTiming(1, { duration: HOLD_MS, ...steady });
    } else if (phase === 'idle') {
      filled.value = withTiming(0, { duration: failure ? 250 : 200 });
    }
  }, [phase, failure, filled, scaled]);
  const fill = useAnimatedStyle(() => ({ width: `${filled.value * 100}%` }));
  const squeeze = useAnimatedStyle(() => ({ transform: [{ scale: scaled.value }] }));

  // The caption of a hold may be shorter. A button that shrinks, or lets its surroundings move, loses the finger.
  const [sizeAtRest, setSizeAtRest] = useState({});

  const confirm = biometric ? () => confirmWithBiometrics(prompt || tr("Confirm it's you")) : undefined;
  const captions: Record<HoldPhase, Words> = {
    idle: label,
    holding: 'Keep holding…',
    auth: "Confirm it's you…",
    busy: verifiesInside ? "Confirm it's you…" : (phaseLabels?.busy ?? 'Approving…'),
    done: phaseLabels?.done ?? 'Approved',
  };
  return (
    <View {...place} style={styles.place}>
      <Target
        label={speak(label, verbatim(prompt))}
        hint="Press and hold for one second, then confirm it's you. With VoiceOver, double-tap and hold."
        disabled={isOff || isWorking || phase === 'done'}
        busy={isWorking || phase === 'done'}
        hitSlop={compact ? { top: 4, bottom: 4 } : undefined}
        testID={testID}
        style={compact ? styles.compactShape : styles.shape}
        onPressIn={() => ifStill(() => void hold.press({ confirm, approve: onApproved }))}
        onPressOut={() => hold.release()}
        // Who goes on holding hasn't just pressed twice. Without this, a phone's browser would open its menu, too.
        delayLongPress={UNREAD_MS}
        onLongPress={() => phase === 'idle' && tellTooSoon(place.ref.current)}
      >
        <Animated.View
          onLayout={({ nativeEvent: { layout } }) => {
            if (phase === 'idle') setSizeAtRest({ minWidth: layout.width, minHeight: layout.height });
          }}
          style={[
            styles.button,
            compact ? styles.compact : styles.shape,
            phase === 'holding' && sizeAtRest,
            (isOff || isWorking) && phase !== 'done' && styles.pale,
            squeeze,
          ]}
        >
          <Animated.View style={[styles.fill, fill]} />
          {phase === 'done' ? (
            <CheckMark size={18} color={colors.fillFg} />
          ) : (
            <Icon
              name={biometric || verifiesInside ? 'finger-print' : 'hand-left-outline'}
              size={18}
              color={colors.fillFg}
            />
          )}
          <Text
            numberOfLines={mostLines}
            maxFontSizeMultiplier={CHROME_MAX_SCALE}
            style={[styles.caption, compact && { fontSize: size.ui }]}
          >
            {captions[phase]}
          </Text>
        </Animated.View>
      </Target>
      <Live style={!message && { position: 'absolute' }}>
        {message ? (
          <Text testID={testID && `${testID}-msg`} style={styles.message}>
            {message}
          </Text>
        ) : null}
      </Live>
    </View>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    place: { gap: space(1.5) },
    button: {
      flexDirection: 'row',
      alignItems: 'center',
      justifyContent: 'center',
      gap: space(2),
      minHeight: height.lg,
      paddingVertical: space(2),
      paddingHorizontal: space(5),
      overflow: 'hidden',
      backgroundColor: colors.fill,
    },
    shape: { borderRadius: radius.full },
    compactShape: { borderRadius: radius.md },
    compact: {
      minHeight: height.md,
      paddingVertical: space(1.5),
      paddingHorizontal: space(4),
      borderRadius: radius.md,
    },
    pale: { opacity: 0.7 },
    fill: {
      position: 'absolute',
      top: 0,
      bottom: 0,
      start: 0,
      backgroundColor: isDark ? tint('#000000', 0.14) : tint('#FFFFFF', 0.22),
    },
    caption: {
      flexShrink: 1,
      fontSize: size.read,
      fontWeight: weight.medium,
      textAlign: 'center',
      color: colors.fillFg,
    },
    message: { ...type.small, textAlign: 'center', color: colors.warnText },
  }),
);
