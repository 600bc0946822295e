/*
 * Draws a full table inside a sideways scroll, with nothing shortened and all text selectable.
 * Header and body cells share one computed width, which lines the columns up without measuring any
 * text. The columns set the count of cells in a row: a missing cell becomes an empty one that
 * keeps its place, and a surplus cell is not drawn.
 */
import type { NodeOf } from '@ruvo/protocol/live-cards/card-spec';
import { StyleSheet, View } from 'react-native';
import { useFontScale } from '#/design/text/font-scale';
import { Text } from '#/design/text/Text';
import { startBase } from '#/design/text/text-base';
import { verbatim } from '#/design/text/verbatim';
import { space } from '#/design/theme';
import { SidewaysScroll } from '#/features/rich-text/SidewaysScroll';
import { look } from './card-look';

/**
 * Before font scaling; at a scale of 2 a column is 304 wide.
 */
const COLUMN_WIDTH = 152;

/** A table with every column and row, as wide as it needs to be. */
export function WholeTable({ columns, rows }: Pick<NodeOf<'table'>, 'columns' | 'rows'>) {
  // No cap here, as the texts below set none either. A capped width would squeeze large text into
  // narrow columns, while the sideways scroll has room for wide ones.
  const width = COLUMN_WIDTH * useFontScale(Number.POSITIVE_INFINITY);
  return (
    <SidewaysScroll contentStyle={styles.table}>
      <View role="table">
        <View role="row" style={styles.row}>
          {columns.map((column, index) => (
            <View key={index} role="columnheader" style={{ width }}>
              <Text selectable style={[look.heading, startBase()]}>
                {verbatim(column)}
              </Text>
            </View>
          ))}
        </View>
        {rows.map((cells, index) => (
          <View key={index} role="row" style={[styles.row, look.ruled]}>
            {columns.map((_, at) => (
              <View key={at} role="cell" style={{ width }}>
                <Text selectable style={[look.text, startBase()]}>
                  {verbatim(cells[at] ?? '')}
                </Text>
              </View>
            ))}
          </View>
        ))}
      </View>
    </SidewaysScroll>
  );
}

const styles = StyleSheet.create({
  // It begins below the sheet's title, and runs out to the edge.
  table: { paddingTop: space(1), paddingHorizontal: space(5) },
  row: { flexDirection: 'row', gap: space(3) },
});
