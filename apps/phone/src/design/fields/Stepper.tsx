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

type Step = 1 | -1;

interface StepperProps {
  label: Words;
  valueText: Words;
  onStep: (step: Step) => void;
  testID?: string;
}

/** Moves a value one step back or on. */
export function Stepper({ label, valueText, onStep, testID }: StepperProps) {
  const name = textOf(label);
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
      style={[styles.row, { gap: 8 }]}
    >
      <StepButton icon="remove" label={`${textOf('Earlier')} ${name}`} onPress={() => onStep(-1)} />
      <Text
        aria-live={inBrowser ? 'polite' : undefined}
        maxFontSizeMultiplier={CHROME_MAX_SCALE}
        style={[type.body, { minWidth: 76, textAlign: 'center', fontVariant: ['tabular-nums'] }]}
      >
        {valueText}
      </Text>
      <StepButton icon="add" label={`${textOf('Later')} ${name}`} onPress={() => onStep(1)} />
    </View>
  );
}

const StepButton = ({ icon, label, onPress }: { icon: IconName; label: string; onPress: () => void }) => (
  <Press
    scale={motionScale.pressScaleRound}
    accessibilityLabel={verbatim(label)}
    onPress={onPress}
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
