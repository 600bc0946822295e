/*
 * Shows a warning as an icon beside a title and a body, in one of two colour schemes. Text, icon
 * and background all follow from the tone, and the whole banner is a single alert to screen
 * readers.
 */
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Icon } from '#/design/icons/Icon';
import { Live } from '#/design/text/Live';
import { speak } from '#/design/text/speak';
import { Text } from '#/design/text/Text';
import { textOf, type Words } from '#/design/text/verbatim';
import { colors, radius, space, type, weight } from '#/design/theme';
import { BesideLine } from './BesideLine';
import { LongText } from './LongText';

interface ApprovalRiskBannerProps {
  tone: 'danger' | 'warning';
  title: Words;
  /**
   * With `lines` it is turned into a plain string, because `LongText` folds strings only. Without
   * `lines`, or with 0, it goes to `Text` as it is.
   */
  body: Words;
  /** How many lines of the body show at first. Without this it is whole. */
  lines?: number;
  /**
   * Takes the place of everything inside when the banner is spoken, so one that is given here must
   * carry the body's meaning too. By default it is title and body together.
   */
  accessibilityLabel?: Words;
  /**
   * Comes after the tone's background and can override it.
   */
  style?: StyleProp<ViewStyle>;
}

/** What somebody should know before they allow it. */
export function ApprovalRiskBanner({
  tone,
  title,
  body,
  lines,
  accessibilityLabel = speak(title, body),
  style,
}: ApprovalRiskBannerProps) {
  const isDanger = tone === 'danger';
  const color = isDanger ? colors.dangerText : colors.warnText;
  return (
    <Live
      accessible
      role="alert"
      aria-label={textOf(accessibilityLabel)}
      style={[styles.banner, { backgroundColor: isDanger ? colors.dangerSoft : colors.warnSoft }, style]}
    >
      <BesideLine>
        <Icon name="alert-circle" size={16} color={color} />
      </BesideLine>
      <View style={styles.texts}>
        <Text style={[type.small, { color, fontWeight: weight.semibold }]}>{title}</Text>
        {lines ? (
          <LongText lines={lines} style={{ ...type.small, color: colors.text }}>
            {textOf(body)}
          </LongText>
        ) : (
          <Text style={[type.small, { color: colors.text }]}>{body}</Text>
        )}
      </View>
    </Live>
  );
}

const styles = StyleSheet.create({
  banner: { flexDirection: 'row', gap: space(2), padding: space(3), borderRadius: radius.field },
  texts: { flex: 1, gap: 2 },
});
