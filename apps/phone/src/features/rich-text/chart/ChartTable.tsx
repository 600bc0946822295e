/*
 * Writes the values of a chart as a table. Each row is a view of its own, so columns line up only
 * because all rows share one list of widths, reckoned from character counts instead of measured.
 * The rows go through a list that draws just a part when there are many, and which counts on one
 * height for all of them.
 */
import type { ChartSpec } from '@ruvo/protocol/charts/chart-spec';
import { chartTable } from '@ruvo/visuals/charts/chart-texts';
import { memo, useMemo } from 'react';
import { StyleSheet, View } from 'react-native';
import { useFontScale } from '#/design/text/font-scale';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { borderW, colors, space, type, weight } from '#/design/theme';
import { themed } from '#/design/themed';
import { SidewaysScroll } from '#/features/rich-text/SidewaysScroll';
import { lt } from '#/i18n/chart-texts';
import { LongList } from './LongList';
import type { ChartKit } from './useChartKit';

/** About the width of one character, and more for wide ones. */
const CHARACTER = 8;
const SPARE = 10;
const MOST_CHARACTERS = 24;
/**
 * The padding above and below a row taken together. It goes into both the style of a row and the
 * height told to the list, which have to agree.
 */
const EDGES = 12;

/** The most characters in each column. */
const lengthsOf = (columns: string[], rows: string[][]) =>
  columns.map((column, index) =>
    rows.reduce((widest, row) => Math.max(widest, row[index]!.length), column.length),
  );

/** Every value of the chart, to read. Many columns scroll sideways. */
export function ChartTable({ spec, kit }: { spec: ChartSpec; kit: ChartKit }) {
  const { columns, rows } = useMemo(() => chartTable(spec, kit.format, kit.words), [spec, kit]);
  const scale = useFontScale(Number.POSITIVE_INFINITY);
  // At a scale of 1 a column of 5 characters gets 5 * 8 + 10 = 50, and one of 40 counts as 24 and
  // gets 202; what doesn't fit is cut to one line. The list keeps its identity while its inputs
  // do, and the memo of the rows relies on that.
  const widths = useMemo(
    () =>
      lengthsOf(columns, rows).map(
        (length) => (Math.min(length, MOST_CHARACTERS) * CHARACTER + SPARE) * scale,
      ),
    [columns, rows, scale],
  );
  return (
    <SidewaysScroll contentStyle={styles.content}>
      <View aria-label={lt('chartData')} role="table" style={styles.table}>
        {columns.some(Boolean) ? <Row cells={columns} widths={widths} isHead /> : null}
        <LongList
          items={rows}
          rowHeight={Math.ceil(type.small.lineHeight * scale) + EDGES}
          draw={(cells, index) => <Row key={index} cells={cells} widths={widths} />}
        />
      </View>
    </SidewaysScroll>
  );
}

interface RowProps {
  cells: string[];
  widths: number[];
  isHead?: boolean;
}

/**
 * Remembered, so that scrolling a long table draws only the rows that are new. Empty cells are
 * left out of the spoken label, and an empty cell in the head isn't called a column header.
 */
const Row = memo(({ cells, widths, isHead = false }: RowProps) => (
  <View
    accessible
    role="row"
    aria-label={cells.filter(Boolean).join(', ')}
    style={[styles.row, !isHead && styles.ruled]}
  >
    {cells.map((cell, index) => (
      <View
        key={index}
        role={isHead && cell ? 'columnheader' : 'cell'}
        style={[styles.cell, { width: widths[index] }, index > 0 && styles.number]}
      >
        <Text numberOfLines={1} style={[styles.text, isHead && styles.head]}>
          {verbatim(cell)}
        </Text>
      </View>
    ))}
  </View>
));

const styles = themed(() =>
  StyleSheet.create({
    content: { flexGrow: 1 },
    table: { flexGrow: 1, paddingHorizontal: space(3), paddingBottom: space(2) },
    row: { flexDirection: 'row', gap: space(3), paddingVertical: EDGES / 2 },
    ruled: { borderTopWidth: borderW, borderTopColor: colors.border },
    cell: { flexGrow: 1 },
    number: { alignItems: 'flex-end' },
    text: { ...type.small, color: colors.text, fontVariant: ['tabular-nums'] },
    head: { fontWeight: weight.semibold, color: colors.textDim },
  }),
);
