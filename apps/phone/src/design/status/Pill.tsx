import { StyleSheet, View } from 'react-native';
import { Icon, type IconName } from '#/design/icons/Icon';
import { CHROME_MAX_SCALE } from '#/design/text/font-caps';
import { Text } from '#/design/text/Text';
import type { Words } from '#/design/text/verbatim';
import { colors, radius, size, weight } from '#/design/theme';
import { Dot } from './Dot';
import { Spinner } from './Spinner';

export type Tone = 'ok' | 'warn' | 'bad' | 'accent' | 'busy' | 'dim';

export interface PillProps {
  label: Words;
  tone?: Tone;
  /** Stands in place of the tone's own icon; the marks of "ok" and "busy" stay. */
  icon?: IconName;
  /** The most that the label may take. */
  lines?: number;
  /** Of the label's text. */
  testID?: string;
}

/** Tones may come from a server: one that isn't known looks like "dim". */
function lookOf(tone: Tone): [foreground: string, background: string, icon?: IconName] {
  if (tone === 'ok') return [colors.successText, colors.successSoft];
  if (tone === 'warn') return [colors.warnText, colors.warnSoft, 'alert-circle'];
  if (tone === 'bad') return [colors.dangerText, colors.dangerSoft, 'close-circle'];
  if (tone === 'accent') return [colors.accentStrong, colors.accentSoft];
  return [colors.textOnHover, colors.hover];
}

function markOf(tone: Tone, color: string, icon?: IconName) {
  if (tone === 'ok') return <Dot tone="on" size={6} />;
  if (tone === 'busy') return <Spinner size={11} color={color} />;
  return icon ? <Icon name={icon} size={12} color={color} /> : null;
}

/** A short status, such as "Connected". */
export function Pill({ label, tone = 'dim', icon, lines = 1, testID }: PillProps) {
  const [color, background, ownIcon] = lookOf(tone);
  const mark = markOf(tone, color, icon ?? ownIcon);
  return (
    <View accessible style={styles.place}>
      <View style={[styles.pill, { backgroundColor: background, gap: tone === 'ok' ? 5 : 4 }]}>
        {mark ? <View aria-hidden>{mark}</View> : null}
        <Text
          numberOfLines={lines}
          maxFontSizeMultiplier={CHROME_MAX_SCALE}
          testID={testID}
          style={[styles.label, { color }]}
        >
          {label}
        </Text>
      </View>
    </View>
  );
}

export const StatusBadge = Pill;

const styles = StyleSheet.create({
  // At the start of a column, and in the middle of a row's height.
  place: { flexDirection: 'row', maxWidth: '100%' },
  pill: {
    flexDirection: 'row',
    flexShrink: 1,
    alignItems: 'center',
    paddingVertical: 3,
    paddingHorizontal: 8,
    borderRadius: radius.full,
  },
  label: { flexShrink: 1, fontSize: size.caption, lineHeight: 16, fontWeight: weight.semibold },
});
