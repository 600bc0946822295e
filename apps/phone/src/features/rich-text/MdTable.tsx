import type { Block, Inline, TableColumn } from '@ruvo/visuals/markdown/blocks';
import { plainText } from '@ruvo/visuals/markdown/plain-text';
import { memo } from 'react';
import { StyleSheet, type TextStyle, useWindowDimensions, View } from 'react-native';
import { useFontScale } from '#/design/text/font-scale';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { borderW, colors, radius, size, space, weight } from '#/design/theme';
import { themed } from '#/design/themed';
import { Line } from './Line';
import { SidewaysScroll } from './SidewaysScroll';

type Table = Pick<Extract<Block, { type: 'table' }>, 'columns' | 'rows'>;

/** In narrower windows each row becomes a card with a line for each column. */
const GRID_FROM = 360;

export const MdTable = (table: Table) =>
  useWindowDimensions().width < GRID_FROM ? <Cards {...table} /> : <Grid {...table} />;

const Cards = ({ columns, rows }: Table) => (
  <View style={styles.table}>
    {rows.map((row, index) => (
      <View key={index} style={[styles.card, index > 0 && styles.ruled]}>
        {columns.map(({ header }, column) => (
          <Line
            key={column}
            tokens={row[column] ?? []}
            style={styles.text}
            before={
              <Text key="head" style={styles.head}>
                {verbatim(`${plainText(header) || '·'}  `)}
              </Text>
            }
          />
        ))}
      </View>
    ))}
  </View>
);

const Grid = ({ columns, rows }: Table) => (
  <SidewaysScroll fades>
    <View role="table" style={styles.table}>
      <View role="row" style={[styles.row, styles.header]}>
        {columns.map((column, index) => (
          <Cell key={index} column={column} tokens={column.header} isHead />
        ))}
      </View>
      {rows.map((row, index) => (
        <Row key={index} columns={columns} cells={row} />
      ))}
    </View>
  </SidewaysScroll>
);

// While a table grows, the rows above stay as they are.
const Row = memo(({ columns, cells }: Pick<Table, 'columns'> & { cells: Table['rows'][number] }) => (
  <View role="row" style={[styles.row, styles.ruled]}>
    {columns.map((column, index) => (
      <Cell key={index} column={column} tokens={cells[index] ?? []} />
    ))}
  </View>
));

interface CellProps {
  column: TableColumn;
  tokens: readonly Inline[];
  isHead?: boolean;
}

function Cell({ column: { align, width }, tokens, isHead = false }: CellProps) {
  const scale = useFontScale(Number.POSITIVE_INFINITY);
  const style: TextStyle = isHead ? { ...styles.text, ...styles.head } : styles.text;
  return (
    <View role={isHead ? 'columnheader' : 'cell'} style={[styles.cell, { width: width * scale }]}>
      <Line tokens={tokens} style={align ? { ...style, textAlign: align } : style} />
    </View>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    table: {
      borderRadius: radius.md,
      borderWidth: borderW,
      borderColor: colors.border,
      overflow: 'hidden',
    },
    row: { flexDirection: 'row' },
    header: { backgroundColor: colors.surface2 },
    ruled: { borderTopWidth: borderW, borderTopColor: colors.border },
    cell: { paddingHorizontal: space(3), paddingVertical: 10 },
    text: { fontSize: size.ui, lineHeight: 20, color: colors.text },
    head: { fontSize: size.label, fontWeight: weight.semibold, color: colors.textDim },
    card: { gap: space(1), padding: space(3) },
  }),
);
