import type { DiffHunk } from '@ruvo/protocol/live-cards/card-spec';
import { listOf, textOf } from '@ruvo/protocol/values/json-record';
import { StyleSheet, View } from 'react-native';
import { tint } from '#/design/color';
import type { Direction } from '#/design/text/direction';
import { useFontScale } from '#/design/text/font-scale';
import { spokenAs } from '#/design/text/spoken-as';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, size, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { textWay, WayBox, wayMark } from '#/features/rich-text/Way';
import { lineWay } from './lines-way';
import { originColor } from './origin-color';
import type { Origin, ResolvedLine } from './resolved-lines';

/** Of the fixed width of all letters, as a share of their size. */
const LETTER = 0.6;
const TAB = '    ';
/** On a phone, what stands further in would have no room left. */
const MOST_BLANKS = 12;

interface MergeLinesProps {
  /** What they are, for who listens. */
  label: string;
  lines: readonly ResolvedLine[];
  way: Direction;
}

/** Lines of a file, each with the colour of where it comes from. */
export const MergeLines = ({ label, lines, way }: MergeLinesProps) => (
  <View {...spokenAs(verbatim(`${label}: ${lines.map(({ text }) => text).join('\n')}`))} style={styles.lines}>
    {lines.map(({ text, origin }, index) => (
      <Line key={index} text={text} origin={origin} way={lineWay(text, way)} />
    ))}
    {lines.length === 0 ? <Line text="∅" origin={null} way={way} /> : null}
  </View>
);

interface LineProps {
  text: string;
  /** Null for the sign that there are none. */
  origin: Origin | null;
  way: Direction;
}

function Line({ text, origin, way }: LineProps) {
  const color = originColor(origin);
  return (
    <View style={[styles.line, { borderStartColor: color, backgroundColor: tint(color, 0.12) }]}>
      <SourceText text={text} way={way} dim={!origin} />
    </View>
  );
}

interface SourceTextProps {
  text: string;
  way: Direction;
  dim?: boolean;
}

/** A line as it stands in the file. One that is too long for the screen goes on below its own beginning. */
function SourceText({ text, way, dim = false }: SourceTextProps) {
  const blanks = /^[\t ]*/.exec(text)?.[0] ?? '';
  const column = useFontScale(Number.POSITIVE_INFINITY) * size.label * LETTER;
  return (
    <WayBox way={way}>
      <Text
        selectable
        style={[
          styles.text,
          textWay(way),
          { paddingStart: column * Math.min(blanks.replaceAll('\t', TAB).length, MOST_BLANKS) },
          dim && styles.dim,
        ]}
      >
        {/* An empty line keeps its height. */}
        {verbatim(wayMark(text, way) + (text.slice(blanks.length) || ' '))}
      </Text>
    </WayBox>
  );
}

/** The lines around a conflict. */
export function AroundLines({ lines, way }: { lines: DiffHunk['before']; way: Direction }) {
  const texts = listOf(lines).map(textOf);
  if (texts.length === 0) return null;
  return (
    <WayBox way={way}>
      <View {...spokenAs(verbatim(texts.join('\n')))} style={styles.around}>
        {texts.map((text, index) => (
          <SourceText key={index} text={text} way={lineWay(text, way)} dim />
        ))}
      </View>
    </WayBox>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    lines: { borderRadius: 4, overflow: 'hidden' },
    line: { paddingVertical: 1, paddingStart: space(2), paddingEnd: space(2), borderStartWidth: 3 },
    around: { paddingHorizontal: space(2), marginStart: 3 },
    text: { ...type.mono, lineHeight: 20 },
    dim: { color: colors.textDim },
  }),
);
