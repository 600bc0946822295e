// The closed sets of words in a live card. Messages list them in this order.

export const UI_GLYPHS = [
  'globe',
  'terminal',
  'code',
  'file',
  'file-edit',
  'search',
  'send',
  'mail',
  'calendar',
  'card',
  'image',
  'laptop',
  'list',
  'sparkle',
  'clock',
  'home',
  'github',
  'download',
  'wrench',
  'chat',
  'eye',
] as const;
/**
 * Derived from the list, so a word added above is at once allowed by the type.
 */
export type UiGlyph = (typeof UI_GLYPHS)[number];

/**
 * An unknown type is answered with this whole list joined by commas, so its order shows in the
 * error text.
 */
export const NODE_KINDS = [
  'section',
  'row',
  'divider',
  'text',
  'keyvalue',
  'list',
  'table',
  'image',
  'graph',
  'progress',
  'timeline',
  'choice',
  'compare',
  'form',
  'buttons',
  'diff',
  'commit_graph',
  'stat',
  'meter',
  'price_breakdown',
  'tabs',
  'accordion',
  'columns',
  'grid',
  'callout',
  'quote',
  'code',
  'link',
  'gallery',
  'media',
  'avatar_list',
  'steps_guide',
  'checklist',
  'calendar_slots',
] as const;
export type NodeKind = (typeof NODE_KINDS)[number];

/**
 * The tests spell this list out in the message for a field without a kind, so a reordering or a
 * new kind changes that expected text.
 */
export const FIELD_KINDS = [
  'text',
  'longtext',
  'number',
  'date',
  'time',
  'datetime',
  'toggle',
  'select',
  'slider',
  'rating',
  'stepper',
  'segmented',
  'multiselect',
] as const;
export type FieldKind = (typeof FIELD_KINDS)[number];

/**
 * Only this set has working; a figure or meter with that tone falls outside VALUE_TONES.
 */
export const CARD_TONES = ['neutral', 'working', 'success', 'warning', 'danger'] as const;
export type CardTone = (typeof CARD_TONES)[number];

/** Of figures and meters. */
export const VALUE_TONES = ['neutral', 'success', 'warning', 'danger'] as const;
export type ValueTone = (typeof VALUE_TONES)[number];

/**
 * Has info where VALUE_TONES has neutral, so the two types can't stand in for each other.
 */
export const CALLOUT_TONES = ['info', 'success', 'warning', 'danger'] as const;
export type CalloutTone = (typeof CALLOUT_TONES)[number];

export const STEP_STATUSES = ['pending', 'running', 'done', 'failed', 'skipped'] as const;
export type StepStatus = (typeof STEP_STATUSES)[number];

export const PRESENCES = ['online', 'away', 'busy', 'offline'] as const;
export type Presence = (typeof PRESENCES)[number];

export const ACTION_STYLES = ['primary', 'secondary', 'destructive'] as const;
export type ActionStyle = (typeof ACTION_STYLES)[number];

/**
 * The message reads "ours, theirs, both or edit", with the last word set off by or.
 */
export const HUNK_CHOICES = ['ours', 'theirs', 'both', 'edit'] as const;
export type HunkChoice = (typeof HUNK_CHOICES)[number];

export const METER_SHAPES = ['bar', 'ring'] as const;
export const GALLERY_LAYOUTS = ['grid', 'carousel'] as const;
export const MEDIA_KINDS = ['video', 'audio'] as const;
