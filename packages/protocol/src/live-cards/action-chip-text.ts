/*
 * Turns the values of a press into one short line of chat. The nodes of the card are first
 * gathered by id, then each value is put into words according to the kind of its node. A value
 * without a node is shown as it is if it is a number or text. Fixed words go through `say`, so a
 * caller can supply its own wording.
 */
import { cutText } from '../values/cut-text';
import { fill } from '../values/fill';
import { isPlainRecord, isText, listOf } from '../values/json-record';
import type { CardNode, CardSpec } from './card-spec';
import { textForm } from './text-form';
import type { UiAction } from './ui-action';
import { entriesOf, walkNodes } from './walk-nodes';

/** What a press says in the chat: what was picked, or the button's label with some of what was filled in. */
export function actionChipText({ action_id, label, values }: UiAction, spec?: CardSpec, say = fill): string {
  // The first node with an id wins. Nodes without one share the key undefined, which no key of
  // `values` equals.
  const inputs = new Map<unknown, CardNode>();
  walkNodes(spec?.body ?? [], (node) => {
    if (!inputs.has(node.id)) inputs.set(node.id, node);
  });
  const said: string[] = [];
  let picked = '';
  for (const [id, value] of Object.entries(values)) {
    // Stops after two texts, which keeps a long form from filling the line.
    if (said.length === 2) break;
    const node = inputs.get(id);
    const text = valueText(node, value, say);
    // When the node itself performs this action, its option replaces the label and all other
    // values: "Second" instead of "Go · Ann".
    if (node && 'action' in node && node.action === action_id) picked = text;
    else if (text) said.push(text);
  }
  return cutText(picked || [label, ...said].join(' · '), 120);
}

/**
 * A checklist value that is no array, or a diff value that is no record, leaves the switch and is
 * treated like a value without a node.
 */
function valueText(node: CardNode | undefined, value: unknown, say: typeof fill): string {
  switch (node?.type) {
    case 'checklist':
      if (Array.isArray(value)) return `${value.length}/${listOf(node.items).length}`;
      break;
    case 'choice':
      return namesOf(value, node.options, ({ label }) => textForm(label));
    case 'compare':
      return namesOf(value, node.options, ({ title }) => textForm(title));
    case 'calendar_slots':
      return namesOf(value, node.slots, ({ day, time }) => `${textForm(day)} ${textForm(time)}`);
    case 'diff':
      if (isPlainRecord(value)) return `${textForm(node.file).split('/').at(-1)}: ${picksText(value, say)}`;
  }
  return typeof value === 'number' ? String(value) : isText(value) ? value : '';
}

/** The names of the options that were picked. */
function namesOf<T extends { id: string }>(value: unknown, options: T[], nameOf: (option: T) => string) {
  // An id that no option has stands for itself, and anything that isn't text is dropped.
  const names = new Map(entriesOf(options).map((option) => [option.id, nameOf(option)]));
  const ids = Array.isArray(value) ? value : [value];
  return ids
    .filter(isText)
    .map((id) => names.get(id) ?? id)
    .join(', ');
}

const PICK_WORDS: ReadonlyMap<unknown, string> = new Map([
  ['ours', 'Keep mine'],
  ['theirs', 'Keep theirs'],
  ['both', 'Keep both'],
  ['edit', 'Edited'],
]);

/**
 * A pick is either the word itself or a record with a `choice`. Equal picks give their common
 * wording; mixed ones, or none at all, give a count, such as "3 resolved" for ours, both, both.
 */
function picksText(picks: object, say: typeof fill): string {
  const words = Object.values(picks).map(
    (pick) => PICK_WORDS.get(isPlainRecord(pick) ? pick.choice : pick) ?? '…',
  );
  const [word] = words;
  return word && words.every((other) => other === word)
    ? say(word, {})
    : say('{n} resolved', { n: words.length });
}
