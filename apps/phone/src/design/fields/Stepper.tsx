import { useEffect, useRef, useState } from 'react';
import { Platform, View } from 'react-native';
import { Press } from '#/design/buttons/Press';
import { MIN_HIT } from '#/design/buttons/touch-area';
import { Icon, type IconName } from '#/design/icons/Icon';
import { motionScale } from '#/design/motion/motion-scale';
import { styles } from '#/design/styles';
import { CHROME_MAX_SCALE } from '#/design/text/font-caps';
import { Text } from '#/design/text/Text';
import { textOf, verbatim, type Words } from '#/design/text/verbatim';
import { colors, type } from '#/design/theme';
import { trf } from '#/i18n/lookup';
import { clock } from '#/platform/clock';

type Step = 1 | -1;

interface StepperProps {
  label: Words;
  valueText: Words;
  onStep: (step: Step) => void;
  testID?: string;
}

/** Moves a value one step back or on, or further while a side is held down. */
export function Stepper({ label, valueText, onStep, testID }: StepperProps) {
  const name = textOf(label);
  // It doesn't get smaller again while there is room: the buttons are to stay under the finger.
  const [{ width, height }, setSize] = useState({ width: 76, height: 0 });
  // A phone's screen reader steps with a swipe on the whole; a browser's uses the two buttons.
  const inBrowser = Platform.OS === 'web';
  const spoken = inBrowser
    ? ({ role: 'group' } as const)
    : ({
        accessible: true,
        role: 'slider',
        'aria-valuetext': textOf(valueText),
        accessibilityActions: [{ name: 'increment' }, { name: 'decrement' }],
      } as const);
  return (
    <View
      {...spoken}
      aria-label={name}
      onAccessibilityAction={({ nativeEvent }) => onStep(nativeEvent.actionName === 'increment' ? 1 : -1)}
      testID={testID}
      style={[styles.row, { flexShrink: 1, gap: 8 }]}
    >
      <StepButton
        icon="remove"
        label={trf('Earlier {name}', { name })}
        value={textOf(valueText)}
        onStep={() => onStep(-1)}
      />
      <View
        onLayout={({ nativeEvent: { layout } }) =>
          setSize((most) => ({
            width: Math.max(most.width, layout.width),
            height: Math.max(most.height, layout.height),
          }))
        }
        style={{ flexShrink: 1, minHeight: height, justifyContent: 'center' }}
      >
        <Text
          aria-live={inBrowser ? 'polite' : undefined}
          maxFontSizeMultiplier={CHROME_MAX_SCALE}
          style={[type.body, { textAlign: 'center', fontVariant: ['tabular-nums'] }]}
        >
          {valueText}
        </Text>
        <View style={{ width, maxWidth: '100%' }} />
      </View>
      <StepButton
        icon="add"
        label={trf('Later {name}', { name })}
        value={textOf(valueText)}
        onStep={() => onStep(1)}
      />
    </View>
  );
}

/** Milliseconds to the next step: after some it goes faster, but never so fast that nobody can stop in time. */
const pauseAfter = (steps: number) => (steps < 8 ? 150 : 75);

interface StepButtonProps {
  icon: IconName;
  label: string;
  /** What the stepper shows. */
  value: string;
  onStep: () => void;
}

function StepButton({ icon, label, value, onStep }: StepButtonProps) {
  const isHeld = useRef(false);
  // Each step goes on from where the last one led.
  const now = useRef({ value, onStep });
  now.current = { value, onStep };
  useEffect(
    () => () => {
      isHeld.current = false;
    },
    [],
  );
  const repeat = (steps: number, before?: string) => {
    // Where a step changes nothing, the end is reached.
    if (!isHeld.current || now.current.value === before) return;
    const { value, onStep } = now.current;
    onStep();
    clock.after(pauseAfter(steps), () => repeat(steps + 1, value));
  };
  return (
    <Press
      scale={motionScale.pressScaleRound}
      accessibilityLabel={verbatim(label)}
      onPress={onStep}
      onLongPress={() => {
        isHeld.current = true;
        repeat(1);
      }}
      onPressOut={() => {
        isHeld.current = false;
      }}
      style={{
        width: MIN_HIT,
        height: MIN_HIT,
        borderRadius: MIN_HIT / 2,
        alignItems: 'center',
        justifyContent: 'center',
        backgroundColor: colors.hover,
      }}
    >
      <Icon name={icon} size={18} color={colors.text} />
    </Press>
  );
}
