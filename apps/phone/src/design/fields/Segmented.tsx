import { useEffect, useState } from 'react';
import { Platform, StyleSheet, useWindowDimensions, View } from 'react-native';
import Animated, { useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { tap } from '#/design/buttons/haptic';
import { Target } from '#/design/buttons/Target';
import { hitSlopFor } from '#/design/buttons/touch-area';
import { Icon, type IconName } from '#/design/icons/Icon';
import { DURATION, easeOut } from '#/design/motion/motion';
import { styles as kit } from '#/design/styles';
import { CHROME_MAX_SCALE } from '#/design/text/font-caps';
import { useFontScale } from '#/design/text/font-scale';
import { Text } from '#/design/text/Text';
import { fitsLines } from '#/design/text/text-width';
import { textOf, type Words } from '#/design/text/verbatim';
import { colors, font, isDark, radius, size, space, weight } from '#/design/theme';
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
const ICON = 15;
const GAP = 6;
/** More of them stand in two rows: one below the other, they would take the screen from what they choose. */
const MOST_STACKED = 4;

/** A phone makes a single word smaller where it would be broken in two. */
const linesOf = (label: Words) => (/\s/.test(textOf(label)) ? 2 : 1);

/** A choice among a few, all in sight: side by side while no word has to be broken or left out for it. */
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
  const scale = useFontScale(CHROME_MAX_SCALE);
  const window = useWindowDimensions();
  const column = ((width || window.width - 2 * space(4)) - 2 * PADDING) / options.length;
  /** Beside each label: a long one would touch the round ends of what is chosen. */
  const air = column / 20;
  const isStacked = options.some(
    ({ label, icon }) =>
      !fitsLines(
        textOf(label),
        size.label * scale,
        column - 2 * air - (icon ? ICON + GAP : 0),
        linesOf(label),
      ),
  );
  const columns = options.length > MOST_STACKED ? Math.ceil(options.length / 2) : 1;
  // A browser's Tab key stops at the group once; the arrow keys choose in it.
  const stop = chosen ?? options.find(({ disabled }) => !disabled);
  return (
    <View
      role={acts ? 'group' : 'radiogroup'}
      aria-label={textOf(label)}
      testID={testID}
      style={[styles.track, isStacked && styles.stack]}
      onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}
    >
      {chosen && width > 0 && !isStacked ? (
        <Thumb index={index} width={(width - 2 * PADDING) / options.length} warns={chosen.tone === 'warn'} />
      ) : null}
      {options.map((option) => (
        <Segment
          key={option.value}
          {...option}
          selected={option === chosen}
          air={air}
          share={isStacked ? 1 / columns : undefined}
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
  air: number;
  /** Of the width, where they stand in rows. */
  share?: number;
  tabIndex?: -1;
  onPress: () => void;
  testID?: string;
}

function Segment({
  // A word of the program's own, which a screen reader would say.
  value: _value,
  label,
  icon,
  tone,
  disabled = false,
  selected,
  air,
  share,
  ...target
}: SegmentProps) {
  const chosenColor = tone === 'warn' ? colors.warnText : colors.text;
  const color = selected ? chosenColor : colors.textOnHover;
  const lines = linesOf(label);
  return (
    <Target
      role="radio"
      label={label}
      selected={selected}
      checked={selected}
      disabled={disabled}
      {...target}
      hitSlop={{ top: hitSlopFor(SEGMENT_HEIGHT), bottom: hitSlopFor(SEGMENT_HEIGHT) }}
      style={[
        styles.segment,
        { paddingHorizontal: air },
        share !== undefined && { flexBasis: `${100 * share}%` as const },
        disabled && { opacity: 0.45 },
      ]}
    >
      {share && selected ? (
        <View style={[styles.thumb, styles.whole, tone === 'warn' && styles.warning]} />
      ) : null}
      <View style={[kit.row, { gap: GAP, maxWidth: '100%' }]}>
        {icon ? <Icon name={icon} size={ICON} color={color} /> : null}
        <Text
          numberOfLines={lines}
          adjustsFontSizeToFit={lines === 1}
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
    stack: { flexWrap: 'wrap', borderRadius: SEGMENT_HEIGHT / 2 + PADDING },
    whole: { start: 0, end: 0, top: 0, bottom: 0 },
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
