export const TABLE_PREVIEW = { cols: 3, rows: 5 } as const;

/** The part of a table that stands in its card, and whether there is more of it. */
export const tablePreview = <Row>(columns: readonly string[], rows: readonly Row[]) => ({
  cols: Math.min(columns.length, TABLE_PREVIEW.cols),
  rows: rows.slice(0, TABLE_PREVIEW.rows),
  overflow: columns.length > TABLE_PREVIEW.cols || rows.length > TABLE_PREVIEW.rows,
});
