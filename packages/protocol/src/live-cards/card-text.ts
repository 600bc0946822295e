// A card for those who don't see it: lines of text, and options with numbers to reply with.

import type { CardNode, CardSpec, NodeOf } from './card-spec';
import type { CardValues } from './card-values';
import { textForm } from './text-form';
import { UI_SCHEMA } from './ui-limits';
import type { StepStatus } from './ui-words';
import { cardActions } from './walk-nodes';

/**
 * Several options may share an `action_id` and differ only in `values`; those that just press a
 * button have no `values`.
 */
export interface ReplyOption {
  /**
   * Counted from 1 across the whole card, in the order in which the options are printed.
   */
  n: number;
  action_id: string;
  label: string;
  /** It takes a confirming word, too. */
  hold: boolean;
  /** What it picks in a node. */
  values?: CardValues;
}

/**
 * Each of these has an id of its own, which becomes the key of the picked value.
 */
type Picked = NodeOf<'choice'> | NodeOf<'compare'> | NodeOf<'calendar_slots'>;

/** Makes reply options of what can be picked in a node. False when picking it does nothing. */
type Offer = (node: Picked, labels: [id: string, label: string][]) => boolean;

/**
 * Walking the body does two things: it returns the lines to show and, through `offer`, collects
 * the options. Buttons that no option has used come after those, and numbers are given last.
 */
export function cardText(card: CardSpec): { text: string; options: ReplyOption[] } {
  // With no actions in the map, a finished card can offer neither picks nor buttons.
  const actions = new Map(card.done ? [] : cardActions(card).map((action) => [action.id, action]));
  const offered: Omit<ReplyOption, 'n'>[] = [];
  const offer: Offer = (node, labels) => {
    const action = actions.get(node.action ?? '');
    // Covers a node that names no action as well as one whose action isn't in the map.
    if (!action) return false;
    for (const [id, label] of labels) {
      // Picking "a" in a choice "c" sends ["a"] with `multi` and "a" without it. One reply picks
      // one option either way.
      const value = node.type === 'choice' && node.multi ? [id] : id;
      offered.push({
        action_id: action.id,
        label,
        hold: action.hold === true,
        values: new Map([[node.id, value]]),
      });
    }
    return true;
  };
  const head = `${card.title}${between(' (', card.state, ')')}`;
  // Has to run before `taken` is built, since `offered` is filled during this walk.
  const body = card.body.flatMap((node) => linesOf(node, offer));
  // An action that options already perform would otherwise be listed again, without a value to go
  // with it.
  const taken = new Set(offered.map(({ action_id }) => action_id));
  for (const { id, label, hold, disabled } of actions.values()) {
    if (!taken.has(id) && !disabled) offered.push({ action_id: id, label, hold: hold === true });
  }
  // Numbering waits until everything is collected, so there are no gaps: four picks and one button
  // give 1 to 5.
  const options = offered.map((option, index) => ({ n: index + 1, ...option }));
  const lines = [head, ...(card.summary ? [card.summary] : []), ...body, ...options.map(optionLine)];
  return { text: lines.join('\n'), options };
}

/**
 * The hint has to stay a reply that `REPLY` accepts.
 */
const optionLine = ({ n, label, hold }: ReplyOption) =>
  `${n}. ${label}${hold ? ` (reply "${n} yes" to confirm)` : ''}`;

/** One node alone. */
export function nodeText(node: CardNode): string {
  // Title, state and summary are all left empty, so the text is an empty first line followed by
  // the node's lines. `slice(1)` then removes just the line break, and a node without lines gives
  // ''. Anything printed ahead of the body would break this.
  const { text } = cardText({ schema: UI_SCHEMA, title: '', summary: '', done: true, body: [node] });
  return text.slice(1);
}

/** The text between two others, or nothing without one. */
const between = (before: string, text: unknown, after = '') =>
  text == null || text === '' ? '' : `${before}${textForm(text)}${after}`;

const STEP_MARKS: Record<StepStatus, string> = {
  pending: '○',
  running: '◐',
  done: '✓',
  failed: '✗',
  skipped: '–',
};

/**
 * Nodes that hold others pass on the same `offer`, so picks at any depth end up in one list. Kinds
 * without a case, such as buttons, give no lines; their actions reach the reader as options.
 */
function linesOf(node: CardNode, offer: Offer): string[] {
  const inside = (children: CardNode[]) => children.flatMap((child) => linesOf(child, offer));
  switch (node.type) {
    case 'section':
      return [...(node.title ? [`${node.title}:`] : []), ...inside(node.children)];
    case 'row':
      return [`- ${node.title}${between(': ', node.value)}${between(' (', node.detail, ')')}`];
    case 'text':
      return [node.md];
    case 'keyvalue':
      return node.items.map(({ k, v }) => `${k}: ${v}`);
    case 'list':
      return node.items.map((item, index) => `${node.ordered ? `${index + 1}.` : '-'} ${item}`);
    case 'table':
      // The header and at most ten rows. `join` writes a missing cell as nothing.
      return [node.columns, ...node.rows.slice(0, 10)].map((cells) => cells.join(' | '));
    case 'progress':
      return node.steps.map(({ status, label }) => `${STEP_MARKS[status]} ${label}`);
    case 'timeline':
      return node.items.map(({ time, title }) => `${time} ${title}`);
    case 'diff': {
      const count = node.hunks.length;
      const conflicts = `${count} ${count === 1 ? 'conflict' : 'conflicts'}`;
      return [`- ${node.file}: ${conflicts}${node.resolved ? ' (resolved)' : ''}`];
    }
    case 'image':
      return [`[${node.alt}]`];
    case 'form':
      // Only a missing or empty value is left out, so a toggle that is off still reads "- A:
      // false".
      return node.fields.map(({ label, value }) => `- ${label}${between(': ', value)}`);
    case 'stat':
      return node.items.map(({ label, value, delta }) => `${label}: ${value}${between(' (', delta, ')')}`);
    case 'meter':
      // An empty `display` counts as none, and without `max` a value of 30 reads "30/100".
      return [`${node.label}: ${node.display || `${node.value}/${node.max ?? 100}`}`];
    case 'price_breakdown':
      return [...node.items, { label: node.total.label || 'Total', amount: node.total.amount }].map(
        ({ label, amount }) => `${label}: ${amount}`,
      );
    case 'tabs':
      // Shows every tab one after the other, whichever is selected.
      return node.tabs.flatMap(({ label, children }) => [`${label}:`, ...inside(children)]);
    case 'accordion':
      return node.items.flatMap(({ title, children }) => [`${title}:`, ...inside(children)]);
    case 'columns':
      return node.columns.flatMap(({ children }) => inside(children));
    case 'grid':
      return node.items.map(({ title, value }) => `- ${title}${between(': ', value)}`);
    case 'callout':
      return [`${between('', node.title, ': ')}${node.md}`];
    case 'quote':
      return [`"${node.text}"${between(' (', node.by, ')')}`];
    case 'code':
      return [node.code];
    case 'link':
      return [`${node.title}: ${node.url}`];
    case 'gallery':
      return node.items.map(({ caption, alt }) => `[${caption || alt}]`);
    case 'media':
      return [`[${node.title || node.kind}]`];
    case 'avatar_list':
      return node.items.map(({ name, detail }) => `- ${name}${between(' (', detail, ')')}`);
    case 'steps_guide':
      return node.steps.map(
        ({ title, detail }, index) => `Step ${index + 1}: ${title}${between(' (', detail, ')')}`,
      );
    case 'checklist':
      return node.items.map(({ id, label }) => `[${node.value?.includes(id) ? 'x' : ' '}] ${label}`);
    case 'choice':
      offer(
        node,
        node.options.map(({ id, label }) => [id, label]),
      );
      // No lines here, because the options appear with their numbers below the body.
      return [];
    case 'compare':
      offer(
        node,
        node.options.map(({ id, title, price, recommended }) => [
          id,
          `${title}${between(' ', price)}${recommended ? ' (recommended)' : ''}`,
        ]),
      );
      return [];
    case 'calendar_slots': {
      const slots = node.slots.map(({ id, day, time }): [string, string] => [id, `${day} ${time}`]);
      // Slots that can't be picked are still worth reading, so they become plain lines. When they
      // are offered, they would otherwise appear twice.
      return offer(node, slots) ? [] : slots.map(([, label]) => `- ${label}`);
    }
    default:
      return [];
  }
}

/**
 * One or two digits, then perhaps a confirming word, with or without a space: "2 yes", "2y", "5.".
 * Any other word makes the whole reply fail to match.
 */
const REPLY = /^(\d{1,2})(?:\s*(yes|y|confirm))?\s*[.!]?$/i;

/** The option that somebody chose by its number; "confirm" when it still takes the confirming word. */
export function matchReply(reply: string, options: readonly ReplyOption[]): ReplyOption | 'confirm' | null {
  // Without a match `digits` is undefined, which becomes NaN and equals no option's number, so the
  // result is null.
  const [, digits, word] = REPLY.exec(reply.trim()) ?? [];
  const option = options.find(({ n }) => n === Number(digits));
  if (!option) return null;
  // A confirming word on an option that needs none is simply ignored.
  return option.hold && !word ? 'confirm' : option;
}
