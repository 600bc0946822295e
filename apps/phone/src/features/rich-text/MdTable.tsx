/*
 * Draws a table as a grid that scrolls sideways, or as a stack of cards in a narrow window. Both
 * go through `rowsOf`, which cuts the rows into parts and takes the component for a single row,
 * `Row` or `Card`, as an argument. The parts are memoized, so that a table that grows at its end
 * draws only the parts that changed. This rests on unchanged rows and columns staying the same
 * objects from one render to the next.
 */
import { type Block, firstColumn, type Inline, type TableColumn } from '@ruvo/visuals/markdown/blocks';
import { plainText } from '@ruvo/visuals/markdown/plain-text';
import { type ComponentType, memo } from 'react';
import { StyleSheet, type TextStyle, useWindowDimensions, View } from 'react-native';
import { shallow } from 'zustand/shallow';
import { useFontScale } from '#/design/text/font-scale';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { borderW, colors, radius, size, space, weight } from '#/design/theme';
import { themed } from '#/design/themed';
import { Line } from './Line';
import { SidewaysScroll } from './SidewaysScroll';
import { Stack } from './Stack';

type Table = Pick<Extract<Block, { type: 'table' }>, 'columns' | 'rows'>;

/** In narrower windows each row becomes a card with a line for each column. */
const GRID_FROM = 360;

/**
 * A window of exactly 360 still gets the grid. The two branches have different roots, so crossing
 * the limit mounts the table anew.
 */
export const MdTable = (table: Table) =>
  useWindowDimensions().width < GRID_FROM ? (
    <View style={styles.table}>{rowsOf(table, Card)}</View>
  ) : (
    <Grid {...table} />
  );

const Grid = (table: Table) => (
  <SidewaysScroll fades>
    <View role="table" style={styles.table}>
      <View role="row" style={[styles.row, styles.header]}>
        {shown(table.columns).map((column, index) => (
          <Cell key={index} column={column} tokens={column.header} isHead />
        ))}
      </View>
      {rowsOf(table, Row)}
    </View>
  </SidewaysScroll>
);

interface RowProps extends Pick<Table, 'columns'> {
  cells: Table['rows'][number];
  isFirst: boolean;
}

/**
 * Leaves out the columns before `firstColumn`. Cells are not cut with them, so an index into this
 * list needs that offset: if it is 1, the first column shown reads `cells[1]`.
 */
const shown = (columns: Table['columns']) => columns.slice(firstColumn(columns));

const ROWS_TOGETHER = 24;

/**
 * 50 rows make three parts: rows 0 to 23, 24 to 47, and 48 to 49. Rows added at the end never move
 * earlier ones to another part, so the position can serve as the key. No rows make no parts.
 */
const rowsOf = ({ columns, rows }: Table, Row: ComponentType<RowProps>) =>
  Array.from({ length: Math.ceil(rows.length / ROWS_TOGETHER) }, (_, part) => {
    const from = part * ROWS_TOGETHER;
    // A new array on every call, which is why `Rows` compares the rows one by one and not the
    // array itself.
    const some = rows.slice(from, from + ROWS_TOGETHER);
    return <Rows key={part} columns={columns} rows={some} isFirst={part === 0} Row={Row} />;
  });

interface RowsProps extends Table {
  isFirst: boolean;
  /**
   * `Rows` leaves this and `isFirst` out of its comparison. That holds as long as both are fixed
   * for a mounted part: `isFirst` follows from its key, and the grid and the cards never share a
   * mounted part. A prop that can change has to be added there.
   */
  Row: ComponentType<RowProps>;
}

/** Some rows of a table. While that grows, those above stay as they are. */
const Rows = memo(
  ({ columns, rows, isFirst, Row }: RowsProps) => (
    <Stack>
      {rows.map((cells, index) => (
        <Row key={index} columns={columns} cells={cells} isFirst={isFirst && index === 0} />
      ))}
    </Stack>
  ),
  (before, now) => before.columns === now.columns && shallow(before.rows, now.rows),
);

/**
 * Each line starts with the header of its column as plain text, or with a dot if that is empty.
 * The first card has no rule above it, since the border of the table is there already.
 */
const Card = memo(({ columns, cells, isFirst }: RowProps) => (
  <View style={[styles.card, !isFirst && styles.ruled]}>
    {shown(columns).map(({ header }, index) => (
      <Line
        key={index}
        tokens={cells[index + firstColumn(columns)] ?? []}
        style={styles.text}
        before={
          <Text key="head" style={styles.head}>
            {verbatim(`${plainText(header) || '·'}  `)}
          </Text>
        }
      />
    ))}
  </View>
));

/**
 * Needs no `isFirst`: the header stands above the first row, so every row has a rule. A row with
 * too few cells is filled up with empty ones, which keeps the columns in line.
 */
const Row = memo(({ columns, cells }: RowProps) => (
  <View role="row" style={[styles.row, styles.ruled]}>
    {shown(columns).map((column, index) => (
      <Cell key={index} column={column} tokens={cells[index + firstColumn(columns)] ?? []} />
    ))}
  </View>
));

interface CellProps {
  column: TableColumn;
  tokens: readonly Inline[];
  isHead?: boolean;
}

/**
 * Rows are laid out apart from each other, so columns line up only because header and cells take
 * the same width from the column. It grows with the text size: 120 at a scale of 1.5 gives 180.
 */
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
