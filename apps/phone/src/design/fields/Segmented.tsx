import { useEffect, useState } from 'react';
import { Platform, StyleSheet, View } from 'react-native';
import Animated, { useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { tap } from '#/design/buttons/haptic';
import { Target } from '#/design/buttons/Target';
import { hitSlopFor } from '#/design/buttons/touch-area';
import { Icon, type IconName } from '#/design/icons/Icon';
import { DURATION, easeOut } from '#/design/motion/motion';
import { styles as kit } from '#/design/styles';
import { CHROME_MAX_SCALE } from '#/design/text/font-caps';
import { Text } from '#/design/text/Text';
import { textOf, type Words } from '#/design/text/verbatim';
import { colors, font, isDark, radius, size, weight } from '#/design/theme';
import { themed } from '#/design/themed';
import { layoutIsRtl } from '#/platform/locale';

export interface SegmentOption<Value extends string = string> {
  value: Value;
  label: Words;
  icon?: IconName;
  tone?: 'warn';
  disabled?: boolean;
}

interface SegmentedProps<Value extends string> {
  value: Value | null | undefined;
  options: readonly SegmentOption<Value>[];
  onChange: (value: Value) => void;
  label: Words;
  /** Choosing does something at once. A browser's arrow keys, which choose whatever they come to, do nothing then. */
  acts?: boolean;
  /** What is chosen can be chosen again. */
  repeats?: boolean;
  testID?: string;
}

const PADDING = 3;
const SEGMENT_HEIGHT = 40;

/** A choice among a few, all in sight. */
export function Segmented<Value extends string>({
  value,
  options,
  onChange,
  label,
  acts = false,
  repeats = false,
  testID,
}: SegmentedProps<Value>) {
  const [width, setWidth] = useState(0);
  const index = options.findIndex((option) => option.value === value);
  const chosen = options[index];
  // A browser's Tab key stops at the group once; the arrow keys choose in it.
  const stop = chosen ?? options.find(({ disabled }) => !disabled);
  return (
    <View
      role={acts ? 'group' : 'radiogroup'}
      aria-label={textOf(label)}
      testID={testID}
      style={styles.track}
      onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}
    >
      {chosen && width > 0 ? (
        <Thumb index={index} width={(width - 2 * PADDING) / options.length} warns={chosen.tone === 'warn'} />
      ) : null}
      {options.map((option) => (
        <Segment
          key={option.value}
          {...option}
          selected={option === chosen}
          tabIndex={Platform.OS === 'web' && !acts && option !== stop ? -1 : undefined}
          testID={testID && `${testID}-${option.value}`}
          onPress={() => {
            if (option === chosen && !repeats) return;
            tap();
            onChange(option.value);
          }}
        />
      ))}
    </View>
  );
}

function Thumb({ index, width, warns }: { index: number; width: number; warns: boolean }) {
  const position = useSharedValue(index);
  useEffect(() => {
    position.value = withTiming(index, { duration: DURATION.slow, easing: easeOut });
  }, [position, index]);
  const step = layoutIsRtl() ? -width : width;
  const slide = useAnimatedStyle(() => ({ transform: [{ translateX: position.value * step }] }));
  return <Animated.View style={[styles.thumb, { width }, warns && styles.warning, slide]} />;
}

interface SegmentProps extends SegmentOption {
  selected: boolean;
  tabIndex?: -1;
  onPress: () => void;
  testID?: string;
}

function Segment({ label, icon, tone, disabled = false, selected, tabIndex, onPress, testID }: SegmentProps) {
  const chosenColor = tone === 'warn' ? colors.warnText : colors.text;
  const color = selected ? chosenColor : colors.textOnHover;
  const isOneWord = !/\s/.test(textOf(label));
  return (
    <Target
      role="radio"
      label={label}
      selected={selected}
      checked={selected}
      disabled={disabled}
      tabIndex={tabIndex}
      onPress={onPress}
      testID={testID}
      hitSlop={{ top: hitSlopFor(SEGMENT_HEIGHT), bottom: hitSlopFor(SEGMENT_HEIGHT) }}
      style={[styles.segment, disabled && { opacity: 0.45 }]}
    >
      <View style={[kit.row, { gap: 6, maxWidth: '100%' }]}>
        {icon ? <Icon name={icon} size={15} color={color} /> : null}
        <Text
          // A phone makes a single word smaller where it would be broken in two.
          numberOfLines={isOneWord ? 1 : 2}
          adjustsFontSizeToFit={isOneWord}
          maxFontSizeMultiplier={CHROME_MAX_SCALE}
          style={[styles.label, { color }]}
        >
          {label}
        </Text>
        {disabled ? <Icon name="lock-closed" size={11} color={colors.textDim} /> : null}
      </View>
    </Target>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    track: {
      flexDirection: 'row',
      padding: PADDING,
      borderRadius: radius.full,
      backgroundColor: colors.hover,
    },
    thumb: {
      position: 'absolute',
      start: PADDING,
      top: PADDING,
      bottom: PADDING,
      borderRadius: radius.full,
      // The fill alone is hardly to be told from the track.
      borderWidth: 1,
      borderColor: isDark ? colors.textFaint : colors.placeholder,
      ...(isDark
        ? { backgroundColor: '#3A3A44' }
        : {
            backgroundColor: colors.float,
            shadowColor: '#0B0B10',
            shadowOpacity: 0.12,
            shadowRadius: 3,
            shadowOffset: { width: 0, height: 1 },
            elevation: 1,
          }),
    },
    // See-through, so it casts no shadow.
    warning: {
      backgroundColor: colors.warnSoft,
      borderColor: colors.warnText,
      shadowOpacity: 0,
      elevation: 0,
    },
    segment: {
      flex: 1,
      minHeight: SEGMENT_HEIGHT,
      alignItems: 'center',
      justifyContent: 'center',
      paddingHorizontal: 2,
      borderRadius: radius.full,
    },
    label: {
      flexShrink: 1,
      minWidth: 0,
      fontSize: size.label,
      fontWeight: weight.medium,
      fontFamily: font.text,
      textAlign: 'center',
    },
  }),
);
