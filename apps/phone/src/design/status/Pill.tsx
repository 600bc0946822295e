import { StyleSheet, View } from 'react-native';
import { Icon, type IconName } from '#/design/icons/Icon';
import { CHROME_MAX_SCALE } from '#/design/text/font-caps';
import { Text } from '#/design/text/Text';
import type { Words } from '#/design/text/verbatim';
import { colors, radius, size, weight } from '#/design/theme';
import { Dot } from './Dot';
import { Spinner } from './Spinner';

export type Tone = 'ok' | 'warn' | 'bad' | 'accent' | 'busy' | 'dim';

interface PillProps {
  label: Words;
  tone?: Tone;
  /** Stands in place of the tone's own icon; the marks of "ok" and "busy" stay. */
  icon?: IconName;
  /** Of the label's text. */
  testID?: string;
}

const LOOKS = {
  ok: ['successText', 'successSoft'],
  warn: ['warnText', 'warnSoft'],
  bad: ['dangerText', 'dangerSoft'],
  accent: ['accentStrong', 'accentSoft'],
  busy: ['textDim', 'hover'],
  dim: ['textDim', 'hover'],
} as const;

const ICONS: { [tone in Tone]?: IconName } = { warn: 'alert-circle', bad: 'close-circle' };

function markOf(tone: Tone, color: string, icon = ICONS[tone]) {
  if (tone === 'ok') return <Dot tone="on" size={6} />;
  if (tone === 'busy') return <Spinner size={11} color={color} />;
  return icon ? <Icon name={icon} size={12} color={color} /> : null;
}

/** A short status, such as "Connected". */
export function Pill({ label, tone = 'dim', icon, testID }: PillProps) {
  const [foreground, background] = LOOKS[tone];
  const color = colors[foreground];
  const mark = markOf(tone, color, icon);
  return (
    <View accessible style={styles.place}>
      <View style={[styles.pill, { backgroundColor: colors[background], gap: tone === 'ok' ? 5 : 4 }]}>
        {mark ? <View aria-hidden>{mark}</View> : null}
        <Text
          numberOfLines={1}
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
    minHeight: 22,
    paddingHorizontal: 8,
    borderRadius: radius.full,
  },
  label: { flexShrink: 1, fontSize: size.caption, fontWeight: weight.semibold },
});
