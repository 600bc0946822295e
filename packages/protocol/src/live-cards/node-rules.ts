// What each kind of node must hold, in the order in which the assistant is told.

import { looksLikeChart } from '../charts/chart-data';
import { isPlainRecord, type JsonRecord, recordOf } from '../values/json-record';
import { checkActions } from './action-rules';
import { type CardCheck, Place } from './card-check';
import { FIELD_RULES } from './field-rules';
import {
  applyRules,
  cardId,
  checkEntries,
  checkText,
  entriesIn,
  glyph,
  isAboveZero,
  isNumber,
  list,
  listWithIds,
  must,
  mustIfThere,
  optional,
  optionalText,
  optionalUrl,
  optionalWord,
  type Rule,
  type Size,
  text,
  texts,
  uniqueId,
  url,
  when,
  word,
} from './member-rules';
import { checkCommits, HUNK_RULES } from './merge-rules';
import { safeUiUrl } from './safe-ui-url';
import { textForm } from './text-form';
import { UI_LIMITS } from './ui-limits';
import {
  CALLOUT_TONES,
  GALLERY_LAYOUTS,
  MEDIA_KINDS,
  METER_SHAPES,
  NODE_KINDS,
  type NodeKind,
  PRESENCES,
  STEP_STATUSES,
  VALUE_TONES,
} from './ui-words';

const { short, title } = UI_LIMITS;

/**
 * One rule serves many lists because it keeps no ids itself. They go into the siblings set of the
 * place, which is new for each list, so two tabs nodes may both have an entry "a".
 */
const itemId = uniqueId('ids must be unique (1-40 chars)');
const optionId = uniqueId('option ids must be unique (1-40 chars)');

/** Names an action, which may be defined further on. */
const action = optional('action', (place) => {
  // Nothing is looked up at this point; the reference is only noted with its path, to be compared
  // once the actions are known. The value may be of any type, so its text form is kept.
  place.card.actionRefs.push({ id: textForm(place.value.action), path: place.pathOf('action') });
});

/** Applies the rules where a container may stand. */
const container =
  (...rules: Rule[]): Rule =>
  (place) => {
    // A container at the limit gets one error at its own path and none of its rules run. Its
    // children are then never visited, which also ends the recursion for a card nested hundreds
    // deep.
    if (place.depth < UI_LIMITS.depth) applyRules(rules, place);
    else place.card.report('too_deep', place.path, `sections nest at most ${UI_LIMITS.depth} deep`);
  };

/**
 * Together with checkNode this forms the recursion through the card. The entries of tabs,
 * accordion and columns keep the depth of their node, so only the step into children adds one. A
 * missing or empty list is an error, since a plain number as size means at least one entry.
 */
const children: Rule = (place) => {
  const path = place.pathOf('children');
  checkEntries(place, 'children', UI_LIMITS.nodes).forEach((node, index) => {
    checkNode(place.card, node, `${path}[${index}]`, place.depth + 1);
  });
};

const cells: Rule = (place) => {
  // The columns were checked by the rule before this one, so they are only counted here, without a
  // second report. If they are missing the count is 0 and each row that has cells is told as
  // wrong.
  const count = entriesIn(place.value, 'columns', UI_LIMITS.tableColumns).length;
  const path = place.pathOf('rows');
  checkEntries(place, 'rows', UI_LIMITS.tableRows).forEach((row, index) => {
    const at = `${path}[${index}]`;
    // With three columns a row of two cells gives a single error at the row, such as rows[4], and
    // its cells are not looked at. In a row that fits, a cell may be null or empty but not a
    // number.
    if (Array.isArray(row) && row.length === count) {
      row.forEach((cell, column) => {
        checkText(place.card, `${at}[${column}]`, cell, 200, false);
      });
    } else {
      place.card.report('bad_schema', at, `each row needs exactly ${count} cells`);
    }
  });
};

const total: Rule = (place) => {
  if (isPlainRecord(place.value.total)) {
    const rules = [optionalText('label', 40), text('amount', 24)];
    // The total gets a place of its own so that its errors carry paths that end in total.label and
    // total.amount.
    applyRules(rules, new Place(place.card, place.value.total, place.pathOf('total')));
  } else {
    place.report('bad_schema', 'total', 'total is {label?, amount}');
  }
};

/** Whether an id names one of the entries that are checked. */
const isIdIn = (member: string, size: Size) => (id: unknown, node: JsonRecord) =>
  entriesIn(node, member, size).some((entry) => recordOf(entry).id === id);

/**
 * The list and the rule for value must use the same size, so that value can only name a tab that
 * was itself checked. With a single tab entriesIn gives nothing, and a value that names it is told
 * as a bad_ref too.
 */
const TABS = [2, UI_LIMITS.tabs] as const;
/**
 * Shared by the list of options and the count of recommended ones, so both look at the same
 * entries.
 */
const COMPARED = [2, UI_LIMITS.compare] as const;

/**
 * The rules of a kind run from left to right, and that is the order in which errors are told, so
 * moving a rule changes what comes first. The Record type makes the compiler ask for an entry for
 * each kind, even one without members such as divider. Rules that look at two members take the
 * whole node: a meter with max 50 refuses 51, and one without a usable max is measured against
 * 100. In compare the action is demanded first and noted only if it is a string, so a missing one
 * is told once.
 */
const NODE_RULES: Record<NodeKind, Rule[]> = {
  section: [optionalText('title', short), container(children)],
  row: [text('title', short), optionalText('detail', 400), optionalText('value', 40), glyph('icon'), action],
  divider: [],
  text: [text('md', UI_LIMITS.text)],
  keyvalue: [list('items', UI_LIMITS.listItems, text('k', short), text('v', 400))],
  list: [texts('items', UI_LIMITS.listItems, 400)],
  table: [texts('columns', UI_LIMITS.tableColumns, short), cells],
  image: [url('src'), text('alt', 2 * short)],
  graph: [
    must(
      'graph',
      (graph) => isPlainRecord(graph) && (Array.isArray(graph.items) || looksLikeChart(graph)),
      'graph is a ```graph spec ({items:[...]}) or a ```chart spec ({type, labels, series})',
      'bad_schema',
    ),
  ],
  progress: [
    list(
      'steps',
      UI_LIMITS.steps,
      text('label', title),
      optionalText('detail', 200),
      word('status', STEP_STATUSES),
    ),
  ],
  timeline: [
    list('items', UI_LIMITS.listItems, text('time', 40), text('title', short), optionalText('detail', 200)),
  ],
  choice: [
    optionalText('label', short),
    list('options', [2, UI_LIMITS.options], text('label', short), optionalText('detail', 200), optionId),
    action,
  ],
  compare: [
    list(
      'options',
      COMPARED,
      optionId,
      text('title', short),
      optionalText('subtitle', short),
      optionalText('price', 24),
      optional('points', texts('points', 6, 120)),
      optionalUrl('image'),
      mustIfThere('url', safeUiUrl, 'url must be an https: URL', 'bad_url'),
    ),
    must(
      'options',
      (_, node) =>
        entriesIn(node, 'options', COMPARED).filter((option) => recordOf(option).recommended).length < 2,
      'at most one option is recommended',
    ),
    must(
      'action',
      (id) => typeof id === 'string',
      'compare needs action: the action id sent when an option is picked',
      'bad_ref',
    ),
    when((node) => typeof node.action === 'string', action),
  ],
  form: [list('fields', UI_LIMITS.fields, ...FIELD_RULES)],
  buttons: [checkActions],
  diff: [
    text('file', 200),
    optionalText('language', 24),
    optionalText('ours_label', 40),
    optionalText('theirs_label', 40),
    list('hunks', UI_LIMITS.hunks, ...HUNK_RULES),
  ],
  commit_graph: [list('branches', UI_LIMITS.branches, text('name', short)), checkCommits],
  stat: [
    listWithIds(
      optional('id', itemId),
      'items',
      UI_LIMITS.stats,
      text('label', 40),
      text('value', 24),
      optionalText('delta', 24),
      optionalText('detail', short),
      optionalWord('tone', VALUE_TONES),
    ),
  ],
  meter: [
    text('label', short),
    optionalText('display', 40),
    mustIfThere('max', isAboveZero, 'max must be a number above 0 (100 by default)'),
    must(
      'value',
      (value, { max }) => isNumber(value) && value >= 0 && value <= (isAboveZero(max) ? max : 100),
      'value must be a number from 0 to max',
    ),
    optionalWord('tone', VALUE_TONES),
    optionalWord('shape', METER_SHAPES),
  ],
  price_breakdown: [
    list(
      'items',
      UI_LIMITS.priceItems,
      text('label', short),
      text('amount', 24),
      optionalText('detail', 120),
    ),
    total,
    optionalText('note', 200),
  ],
  tabs: [
    container(
      listWithIds(itemId, 'tabs', TABS, text('label', 24), children),
      mustIfThere('value', isIdIn('tabs', TABS), 'value must be the id of one of the tabs', 'bad_ref'),
    ),
  ],
  accordion: [
    container(
      listWithIds(
        optional('id', itemId),
        'items',
        UI_LIMITS.accordion,
        text('title', short),
        optionalText('detail', short),
        children,
      ),
    ),
  ],
  columns: [container(list('columns', [2, UI_LIMITS.columns], children))],
  grid: [
    listWithIds(
      optional('id', itemId),
      'items',
      UI_LIMITS.gridItems,
      text('title', 40),
      optionalText('value', 24),
      optionalText('detail', short),
      glyph('icon'),
    ),
  ],
  callout: [word('tone', CALLOUT_TONES), optionalText('title', short), text('md', 600)],
  quote: [text('text', 600), optionalText('by', short), optionalText('source', short)],
  code: [text('code', UI_LIMITS.code), optionalText('language', 24), optionalText('title', short)],
  link: [
    must(
      'url',
      (address) => safeUiUrl(address) && address.startsWith('https:'),
      'url must be an https: URL',
      'bad_url',
    ),
    text('title', title),
    optionalText('description', 200),
    optionalUrl('image'),
  ],
  gallery: [
    optionalWord('layout', GALLERY_LAYOUTS),
    list('items', UI_LIMITS.gallery, url('src'), text('alt', 2 * short), optionalText('caption', short)),
  ],
  media: [word('kind', MEDIA_KINDS), url('src'), optionalUrl('poster'), optionalText('title', short)],
  avatar_list: [
    list(
      'items',
      UI_LIMITS.people,
      text('name', short),
      optionalText('detail', 120),
      optionalWord('status', PRESENCES),
      optionalUrl('image'),
    ),
  ],
  steps_guide: [
    list(
      'steps',
      UI_LIMITS.guideSteps,
      text('title', title),
      optionalText('detail', 400),
      optionalUrl('image'),
    ),
  ],
  checklist: [
    optionalText('label', short),
    listWithIds(itemId, 'items', UI_LIMITS.checkItems, text('label', 120), optionalText('detail', 200)),
    mustIfThere(
      'value',
      (value, node) =>
        Array.isArray(value) && value.every((id) => isIdIn('items', UI_LIMITS.checkItems)(id, node)),
      'value is the list of checked item ids',
      'bad_ref',
    ),
  ],
  calendar_slots: [
    optionalText('label', short),
    listWithIds(
      itemId,
      'slots',
      UI_LIMITS.slots,
      text('day', 40),
      text('time', 24),
      optionalText('detail', short),
    ),
    mustIfThere(
      'value',
      isIdIn('slots', UI_LIMITS.slots),
      'value must be the id of one of the slots',
      'bad_ref',
    ),
    action,
  ],
};

/** Their values are sent back under their ids. */
const SENT_KINDS = ['choice', 'compare', 'form', 'diff', 'checklist', 'calendar_slots'];

/**
 * This also guards the lookup in NODE_RULES: a type such as "toString" is no kind, so it never
 * reaches a member that every object inherits.
 */
const isKind = (type: unknown): type is NodeKind => NODE_KINDS.includes(type as NodeKind);

/**
 * Goes from the coarse to the fine: count, shape, type, id, then the rules of the kind. The first
 * three return on failure because nothing after them could be judged; a bad id does not, so the
 * rest of the node is still told.
 */
export function checkNode(card: CardCheck, value: unknown, path: string, depth: number): void {
  // The counter belongs to the card, not to a list, so nested nodes and malformed ones count as
  // well.
  card.nodes++;
  if (card.nodes > UI_LIMITS.nodes) {
    // Only the first node over the limit is reported. Later ones return silently, or they would
    // fill the list of errors with the same message.
    const isFirst = card.nodes === UI_LIMITS.nodes + 1;
    if (isFirst) card.report('too_many_nodes', path, `at most ${UI_LIMITS.nodes} nodes`);
    return;
  }
  if (!isPlainRecord(value)) {
    card.report('bad_schema', path, 'node must be an object');
    return;
  }
  const place = new Place(card, value, path, depth);
  const { type } = value;
  if (!isKind(type)) {
    const message = `unknown node type "${textForm(type)}"; use one of ${NODE_KINDS.join(', ')}`;
    place.report('unknown_type', 'type', message);
    return;
  }
  // Only a missing id is told here. An id of null or of the wrong form is left to cardId, which in
  // turn skips a missing one, so neither case is told twice.
  if (value.id === undefined && SENT_KINDS.includes(type)) {
    place.report('bad_value', 'id', `a ${type} node needs an id (its value is sent back under it)`);
  }
  // This runs before the rules so that a container's id is taken before its children are visited.
  // If a section and a node inside it share an id, the inner one is told as the duplicate.
  cardId(place);
  applyRules(NODE_RULES[type], place);
}
