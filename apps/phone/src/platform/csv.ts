/** Without this mark at its start, Excel takes a table's letters for those of an older alphabet. */
export const forExcel = (csv: string) => `\uFEFF${csv.replace(/^\uFEFF/, '')}`;
