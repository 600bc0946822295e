import { type PropsWithChildren, use } from 'react';
import { StyleSheet, View } from 'react-native';
import { CheckMark } from '#/design/icons/CheckMark';
import { useFontScale } from '#/design/text/font-scale';
import { Text } from '#/design/text/Text';
import { textOf, verbatim } from '#/design/text/verbatim';
import { colors, size, space } from '#/design/theme';
import { themed } from '#/design/themed';
import { Way } from './Way';

interface ListRowProps extends PropsWithChildren {
  /** Its number; other items have a bullet. */
  number?: number;
  /** How wide numbers stand in this list, at the normal text size. */
  markerWidth: number;
  /** Whether a task is done. */
  done?: boolean;
  /** That of the text beside the marker. */
  lineHeight: number;
  /** The first line of that text may be higher than others. */
  startsTall: boolean;
}

/** An item of a list: its marker hangs beside the text. */
export function ListRow({ number, markerWidth, done, lineHeight, startsTall, children }: ListRowProps) {
  const scale = useFontScale(Number.POSITIVE_INFINITY);
  const isRtl = use(Way) === 'rtl';
  const isTask = done !== undefined;
  const isNumbered = number !== undefined && !isTask;
  return (
    <View style={[styles.row, startsTall && !isTask && styles.onLine]}>
      {isTask ? (
        <View style={[styles.boxed, { height: lineHeight * scale }]}>
          <View
            role={done ? 'img' : undefined}
            aria-label={done ? textOf('Done') : undefined}
            style={[styles.box, { width: 16 * scale, height: 16 * scale }, done && styles.ticked]}
          >
            {done ? <CheckMark size={12 * scale} color={colors.fillFg} stroke={3} /> : null}
          </View>
        </View>
      ) : (
        <View
          style={
            isNumbered
              ? [styles.numbered, { minWidth: markerWidth * scale }]
              : [styles.bulleted, { width: 20 * scale }]
          }
        >
          <Text numberOfLines={1} style={[styles.marker, { lineHeight }]}>
            {/* The mark puts the point on the side where the text goes on. */}
            {verbatim(isNumbered ? `${isRtl ? '\u200F' : ''}${number}.` : '•')}
          </Text>
        </View>
      )}
      <View style={[styles.content, done && styles.done]}>{children}</View>
    </View>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    row: { flexDirection: 'row' },
    onLine: { alignItems: 'baseline' },
    numbered: { alignItems: 'flex-end', paddingEnd: space(1) },
    bulleted: { alignItems: 'center' },
    marker: { fontSize: size.input, color: colors.textDim, fontVariant: ['tabular-nums'] },
    boxed: { justifyContent: 'center', paddingEnd: space(2) },
    box: {
      alignItems: 'center',
      justifyContent: 'center',
      borderRadius: 5,
      borderWidth: 1.5,
      borderColor: colors.borderStrong,
    },
    ticked: { borderColor: colors.fill, backgroundColor: colors.fill },
    content: { flex: 1 },
    done: { opacity: 0.6 },
  }),
);
