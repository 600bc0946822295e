// What a live card may hold. Lengths count UTF-16 code units.

export const UI_SCHEMA = 'ruvo-ui/1';

/** The tools with which the assistant draws a card and changes one. */
export const UI_TOOLS = { show: 'ui_show', update: 'ui_update' } as const;

export const UI_LIMITS = {
  /** Of the whole card as compact JSON. */
  specBytes: 32768,
  /** In the whole card. */
  nodes: 200,
  title: 120,
  short: 80,
  text: 2000,
  summary: 240,
  id: 40,
  listItems: 50,
  tableColumns: 6,
  tableRows: 50,
  options: 12,
  compare: 3,
  fields: 12,
  actions: 4,
  steps: 20,
  hunks: 30,
  /** On one side of a hunk. */
  hunkLines: 200,
  commits: 40,
  branches: 4,
  /** How deep containers nest. */
  depth: 4,
  stats: 4,
  tabs: 5,
  accordion: 8,
  checkItems: 20,
  gallery: 12,
  people: 12,
  slots: 24,
  priceItems: 20,
  guideSteps: 12,
  gridItems: 12,
  columns: 3,
  code: 4000,
} as const;
