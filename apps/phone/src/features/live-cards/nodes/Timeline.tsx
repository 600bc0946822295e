/*
 * Draws events in the order given, with a rail of dots joined by a line. The time stands in a
 * column of its own before the rail or, with large text, above the title. A compact card shows
 * only the first items, and More gets the number of the rest.
 */
import type { NodeOf } from '@ruvo/protocol/live-cards/card-spec';
import { StyleSheet, View } from 'react-native';
import { Dot } from '#/design/status/Dot';
import { CHROME_MAX_SCALE } from '#/design/text/font-caps';
import { useFontScale } from '#/design/text/font-scale';
import { speak } from '#/design/text/speak';
import { spokenAs } from '#/design/text/spoken-as';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { FirstLine } from '#/features/thread/steps/FirstLine';
import { look, useStacked } from './card-look';
import { useClamped } from './clamp-items';
import { More } from './More';

/**
 * Before font scaling. One fixed width for all times keeps the dots under each other, however long
 * a time is.
 */
const TIME_WIDTH = 64;

/** What happened when. */
export function Timeline({ n: { items } }: { n: NodeOf<'timeline'> }) {
  // In a compact card 5 items are all shown, but of 6 only 4, with a rest of 2.
  const { shown, rest } = useClamped(items);
  const stacked = useStacked();
  // Uses the cap that the time's own text has, so that column and text grow together and stop
  // together.
  const timeWidth = TIME_WIDTH * useFontScale(CHROME_MAX_SCALE);
  return (
    <View>
      {shown.map(({ time, title, detail }, index) => {
        // Last of those shown, not of all: the rail ends here even if More follows.
        const isLast = index === shown.length - 1;
        // Made once and placed in one of two spots below. The fixed width is dropped when stacked,
        // where the time has the title's column to itself.
        const when = (
          <Text
            maxFontSizeMultiplier={CHROME_MAX_SCALE}
            style={[look.detail, styles.time, !stacked && { width: timeWidth }]}
          >
            {verbatim(time)}
          </Text>
        );
        return (
          <View
            key={index}
            {...spokenAs(speak(verbatim(time), verbatim(title), detail && verbatim(detail)))}
            style={look.line}
          >
            {stacked ? null : when}
            <View style={styles.rail}>
              <FirstLine height={type.ui.lineHeight}>
                <Dot />
              </FirstLine>
              {isLast ? null : <View style={styles.way} />}
            </View>
            <View style={[look.fill, !isLast && styles.apart]}>
              {stacked ? when : null}
              <Text style={look.title}>{verbatim(title)}</Text>
              {detail ? <Text style={look.detail}>{verbatim(detail)}</Text> : null}
            </View>
          </View>
        );
      })}
      <More n={rest} />
    </View>
  );
}

/**
 * The space between events is padding inside the row, not a gap between rows, so the rail
 * stretches through it and `way` can fill it. The negative margin lets the line reach 6 further at
 * both ends, towards the dots; without it the rail would look broken.
 */
const styles = themed(() =>
  StyleSheet.create({
    time: { lineHeight: 20, fontVariant: ['tabular-nums'] },
    rail: { alignItems: 'center' },
    way: { flex: 1, width: 1.5, marginVertical: -6, backgroundColor: colors.border },
    apart: { paddingBottom: space(3) },
  }),
);
