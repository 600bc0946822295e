import type { ReactNode } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';
import { Icon, type IconName } from '#/design/icons/Icon';
import { Spinner } from '#/design/status/Spinner';
import { OWN_COLORS, styles } from '#/design/styles';
import { CHROME_MAX_SCALE } from '#/design/text/font-caps';
import { Text } from '#/design/text/Text';
import { useMostLines } from '#/design/text/useMostLines';
import type { Words } from '#/design/text/verbatim';
import { colors, size as fontSize, height } from '#/design/theme';
import { Press } from './Press';
import { hitSlopFor } from './touch-area';

type Kind = 'primary' | 'go' | 'secondary' | 'danger' | 'ghost';
type Size = 'lg' | 'md' | 'sm';

export interface ButtonProps {
  title: Words;
  onPress?: () => void;
  kind?: Kind;
  size?: Size;
  /** Short for the size "md". */
  small?: boolean;
  icon?: IconName;
  /** Stands before the title in place of an icon. */
  leading?: ReactNode;
  busy?: boolean;
  disabled?: boolean;
  /** What is missing before it can do anything: a press says so. */
  lack?: Words | null;
  /** Whether what it opens in its place is open. */
  expanded?: boolean;
  /** Begins with the title, and says what it is about where only the eye can tell. */
  accessibilityLabel?: Words;
  hint?: Words;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

function lookOf(kind: Kind): [background: string, foreground: string] {
  if (kind === 'secondary') return [colors.hover, colors.text];
  if (kind === 'danger') return [colors.dangerSoft, colors.dangerText];
  if (kind === 'ghost') return ['transparent', colors.accentStrong];
  if (kind === 'primary' || kind === 'go') return [colors.fill, colors.fillFg];
  return ['transparent', colors.text];
}

const SIZES = {
  lg: { height: height.lg, font: fontSize.read, icon: 18, gap: 8 },
  md: { height: height.md, font: fontSize.ui, icon: 16, gap: 8 },
  sm: { height: height.chip, font: fontSize.label, icon: 16, gap: 6 },
};

export function Button({
  title,
  onPress,
  kind = 'primary',
  small = false,
  size = small ? 'md' : 'lg',
  icon,
  leading = null,
  busy = false,
  disabled = false,
  lack,
  expanded,
  accessibilityLabel = title,
  hint,
  style,
  testID,
}: ButtonProps) {
  const [background, foreground] = lookOf(kind);
  const metrics = SIZES[size];
  const mostLines = useMostLines(2);
  const mark = leading ?? (icon && <Icon name={icon} size={metrics.icon} color={foreground} />);
  return (
    <Press
      onPress={onPress}
      disabled={disabled || busy}
      lack={lack}
      busy={busy}
      expanded={expanded}
      dim={!busy}
      hitSlop={hitSlopFor(metrics.height)}
      accessibilityLabel={accessibilityLabel}
      accessibilityHint={hint}
      testID={testID}
      style={[
        styles.btn,
        size === 'md' && styles.btnMd,
        size === 'sm' && styles.btnSm,
        { backgroundColor: background },
        busy && OWN_COLORS,
        style,
      ]}
    >
      {/* The title keeps its place under the spinner, so the button keeps its width. */}
      <View style={[styles.row, { gap: metrics.gap, opacity: busy ? 0 : 1 }]}>
        {mark}
        <Text
          numberOfLines={mostLines}
          maxFontSizeMultiplier={CHROME_MAX_SCALE}
          style={[styles.btnText, { fontSize: metrics.font, color: foreground, flexShrink: 1 }]}
        >
          {title}
        </Text>
      </View>
      {busy ? (
        <View style={{ position: 'absolute' }}>
          <Spinner color={foreground} />
        </View>
      ) : null}
    </Press>
  );
}
