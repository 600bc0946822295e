/*
 * Draws a small part of a table in its card and, if anything is cut off, a row that opens the
 * whole of it in a sheet. tablePreview decides how much is shown, and the font scale decides
 * whether Grid draws it in columns or Stacks puts the cells under each other. Both get the
 * shortened columns, but the sheet gets the full columns and rows.
 */
import type { NodeOf } from '@ruvo/protocol/live-cards/card-spec';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Sheet } from '#/design/overlays/Sheet';
import { CHROME_MAX_SCALE } from '#/design/text/font-caps';
import { spokenAs } from '#/design/text/spoken-as';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { space } from '#/design/theme';
import { useCard } from '#/features/live-cards/card/card-scope';
import { lt } from '#/i18n/live-texts';
import { look, useStacked } from './card-look';
import { OpenRow } from './OpenRow';
import { tablePreview } from './table-preview';
import { WholeTable } from './WholeTable';

/** The upper left of a table. All of it opens in a sheet. */
export function TableNode({ n: { columns, rows } }: { n: NodeOf<'table'> }) {
  // At most 3 columns and 5 rows stay. Either limit is enough to overflow: 4 columns with 2 rows
  // show 3 columns and both rows, and still offer the sheet.
  const preview = tablePreview(columns, rows);
  // Only the columns are cut to width. The preview's rows keep all their cells, so Grid and Stacks
  // must go by the columns, or cells without a heading would appear.
  const shown = columns.slice(0, preview.cols);
  // From a font scale of 1.5 on, cells side by side would get too little room.
  const Preview = useStacked() ? Stacks : Grid;
  const [open, setOpen] = useState(false);
  // The sheet bears the title of the card, as the node's columns and rows bring none of their own.
  const { title } = useCard().spec;
  return (
    <View style={look.nodes}>
      <Preview columns={shown} rows={preview.rows} />
      {preview.overflow ? (
        <>
          <OpenRow label={lt('showRows', { n: rows.length })} onPress={() => setOpen(true)} />
          <Sheet padded={false} open={open} onClose={() => setOpen(false)} title={verbatim(title)}>
            <WholeTable columns={columns} rows={rows} />
          </Sheet>
        </>
      ) : null}
    </View>
  );
}

type Table = Pick<NodeOf<'table'>, 'columns' | 'rows'>;

/**
 * A row is spoken with its headings, so that a cell makes sense without the header: columns Name
 * and Size with the cells "a" and "3" give "Name: a, Size: 3". A row with too few cells gets empty
 * ones, which keeps the later columns in place; Stacks leaves empty cells out instead.
 */
const Grid = ({ columns, rows }: Table) => (
  <View role="table">
    <View role="row" style={styles.row}>
      {columns.map((column, index) => (
        <View key={index} role="columnheader" style={look.fill}>
          <Text numberOfLines={1} maxFontSizeMultiplier={CHROME_MAX_SCALE} style={look.heading}>
            {verbatim(column)}
          </Text>
        </View>
      ))}
    </View>
    {rows.map((cells, index) => (
      <View
        key={index}
        {...spokenAs(verbatim(columns.map((column, at) => `${column}: ${cells[at] ?? ''}`).join(', ')))}
        role="row"
        style={[styles.row, look.ruled]}
      >
        {columns.map((_, at) => (
          <View key={at} role="cell" style={look.fill}>
            <Text numberOfLines={2} style={look.number}>
              {verbatim(cells[at] ?? '')}
            </Text>
          </View>
        ))}
      </View>
    ))}
  </View>
);

/** Each row's cells one under the other. */
const Stacks = ({ columns, rows }: Table) => (
  <View>
    {rows.map((cells, index) => (
      <View key={index} style={index > 0 && look.ruled}>
        {columns.map((column, at) =>
          cells[at] ? (
            <Text key={at} style={look.text}>
              <Text style={look.heading}>{verbatim(`${column}  `)}</Text>
              {verbatim(cells[at])}
            </Text>
          ) : null,
        )}
      </View>
    ))}
  </View>
);

const styles = StyleSheet.create({ row: { flexDirection: 'row', gap: space(3) } });
