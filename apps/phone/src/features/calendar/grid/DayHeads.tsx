import { fmtDayNum, fmtWeekday } from '@ruvo/client/time/time-formats';
import type { PropsWithChildren } from 'react';
import { StyleSheet, View } from 'react-native';
import { Press } from '#/design/buttons/Press';
import { MIN_HIT } from '#/design/buttons/touch-area';
import { TITLE_MAX_SCALE } from '#/design/text/font-caps';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { borderW, colors, radius, size, weight } from '#/design/theme';
import { themed } from '#/design/themed';
import { useToday } from '#/features/calendar/shown-day';
import { GUTTER } from './grid-drags';

interface DayHeadsProps {
  days: readonly number[];
  colW: number;
  onSelectDay?: (day: number) => void;
}

/** Columns that are narrower than this have the number below the weekday. */
const ONE_LINE = 72;

export function DayHeads({ days, colW, onSelectDay }: DayHeadsProps) {
  const today = useToday();
  return (
    <View style={styles.heads}>
      {days.map((day) => (
        <Head key={day} onPress={onSelectDay && (() => onSelectDay(day))} width={colW}>
          <Words day={day} isToday={day === today} inLine={colW >= ONE_LINE} />
        </Head>
      ))}
    </View>
  );
}

const Head = ({ onPress, width, children }: PropsWithChildren<{ onPress?: () => void; width: number }>) =>
  onPress ? (
    <Press onPress={onPress} style={[styles.head, { width }]}>
      {children}
    </Press>
  ) : (
    <View role="heading" aria-level={2} style={[styles.head, { width }]}>
      {children}
    </View>
  );

const Words = ({ day, isToday, inLine }: { day: number; isToday: boolean; inLine: boolean }) => (
  <View style={[styles.words, inLine && styles.inLine]}>
    <Text
      numberOfLines={1}
      maxFontSizeMultiplier={TITLE_MAX_SCALE}
      style={[styles.weekday, isToday && styles.today]}
    >
      {verbatim(fmtWeekday(day))}
    </Text>
    <Text maxFontSizeMultiplier={TITLE_MAX_SCALE} style={[styles.number, isToday && styles.today]}>
      {verbatim(fmtDayNum(day))}
    </Text>
  </View>
);

const styles = themed(() =>
  StyleSheet.create({
    heads: {
      flexDirection: 'row',
      paddingStart: GUTTER,
      borderBottomWidth: borderW,
      borderColor: colors.hairline,
    },
    head: {
      minHeight: MIN_HIT,
      alignItems: 'center',
      justifyContent: 'center',
      borderRadius: radius.sm,
    },
    words: { alignItems: 'center', maxWidth: '100%' },
    inLine: { flexDirection: 'row', alignItems: 'baseline', gap: 4 },
    weekday: { fontSize: size.caption, lineHeight: 16, color: colors.textDim },
    number: { fontSize: size.read, lineHeight: 20, fontWeight: weight.semibold, color: colors.text },
    today: { color: colors.accentStrong },
  }),
);
