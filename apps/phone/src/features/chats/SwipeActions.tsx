/*
 * Draws the Rename and Delete buttons that a row uncovers as it is drawn aside. `SwipeActions`
 * works out one font size and a least width for each label, so that both fit into `ACTIONS_WIDTH`.
 * Each `Action` then follows the shared `x` to fade its label in, without a React render for each
 * step of the finger.
 */
import { StyleSheet, View } from 'react-native';
import Animated, {
  Extrapolation,
  interpolate,
  type SharedValue,
  useAnimatedStyle,
} from 'react-native-reanimated';
import { tap } from '#/design/buttons/haptic';
import { Target } from '#/design/buttons/Target';
import { Icon, type IconName } from '#/design/icons/Icon';
import { TITLE_MAX_SCALE } from '#/design/text/font-caps';
import { useFontScale } from '#/design/text/font-scale';
import { Text } from '#/design/text/Text';
import { textWidth } from '#/design/text/text-width';
import { textOf, verbatim } from '#/design/text/verbatim';
import { colors, radius, size, weight } from '#/design/theme';
import { themed } from '#/design/themed';
import { trf } from '#/i18n/lookup';

/** How much room they take. */
export const ACTIONS_WIDTH = 176;
/** On either side of a label. */
const AIR = 6;

interface SwipeActionsProps {
  /** The chat's. */
  name: string;
  /** How far the row has gone: below 0 once it shows any of them. */
  x: SharedValue<number>;
  onRename: () => void;
  onDelete: () => void;
}

/** What lies behind a row that is drawn aside. */
export function SwipeActions({ name, x, onRename, onDelete }: SwipeActionsProps) {
  // Capped like the labels' own `maxFontSizeMultiplier`, so what is measured here matches what is
  // drawn.
  const scale = useFontScale(TITLE_MAX_SCALE);
  // Long labels share the room by what they need, and are drawn smaller before they are cut.
  const needed = scale * textWidth(textOf('Rename') + textOf('Delete'), 1);
  // `needed` is the width of both labels at font size 1. Four strips of air leave 176 - 24 = 152,
  // so a `needed` of 16 allows at most 9.5, while one of 8 allows 19 and `size.caption` sets the
  // limit if it is smaller.
  const fontSize = Math.min(size.caption, (ACTIONS_WIDTH - 4 * AIR) / needed);
  // Goes in as `minWidth`: the buttons share the room equally until a label needs more than its
  // half.
  const widthOf = (label: string) => scale * textWidth(textOf(label), fontSize) + 2 * AIR;
  return (
    <View style={styles.group}>
      <Action
        icon="pencil-outline"
        label="Rename"
        spoken={trf('Rename {name}', { name })}
        color={colors.text}
        background={colors.surface3}
        x={x}
        fontSize={fontSize}
        minWidth={widthOf('Rename')}
        onPress={onRename}
      />
      <Action
        icon="trash-outline"
        label="Delete"
        spoken={trf('Delete {name}', { name })}
        color="#fff"
        background={colors.dangerStrong}
        x={x}
        fontSize={fontSize}
        minWidth={widthOf('Delete')}
        onPress={onDelete}
      />
    </View>
  );
}

interface ActionProps {
  icon: IconName;
  label: string;
  /**
   * What a screen reader says. It names the chat, which the short visible label doesn't.
   */
  spoken: string;
  color: string;
  background: string;
  x: SharedValue<number>;
  fontSize: number;
  minWidth: number;
  onPress: () => void;
}

function Action({ icon, label, spoken, color, background, x, fontSize, minWidth, onPress }: ActionProps) {
  // The label is hidden until half of the width is uncovered and full from 85% on: `x` at -88
  // gives 0, -118.8 gives 0.5, and -149.6 or beyond gives 1. Clamping keeps it within 0 and 1. The
  // icon doesn't fade.
  const comeIn = useAnimatedStyle(() => ({
    opacity: interpolate(-x.value / ACTIONS_WIDTH, [0.5, 0.85], [0, 1], Extrapolation.CLAMP),
  }));
  return (
    <Target
      label={verbatim(spoken)}
      onPress={() => {
        tap();
        onPress();
      }}
      style={[styles.action, { minWidth, backgroundColor: background }]}
    >
      <Icon name={icon} size={18} color={color} />
      <Animated.View style={comeIn}>
        <Text
          numberOfLines={1}
          ellipsizeMode="clip"
          maxFontSizeMultiplier={TITLE_MAX_SCALE}
          style={[styles.label, { color, fontSize }]}
        >
          {label}
        </Text>
      </Animated.View>
    </Target>
  );
}

/**
 * `end` puts the group on the right, or on the left where the layout runs right to left.
 * `overflow` clips the buttons' backgrounds to the group's round corners.
 */
const styles = themed(() =>
  StyleSheet.create({
    group: {
      position: 'absolute',
      top: 2,
      bottom: 2,
      end: 0,
      width: ACTIONS_WIDTH,
      flexDirection: 'row',
      overflow: 'hidden',
      borderRadius: radius.md,
    },
    action: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 4 },
    label: { lineHeight: 16, fontWeight: weight.medium },
  }),
);
