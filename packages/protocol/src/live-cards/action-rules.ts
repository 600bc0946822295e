/*
 * Checks a list of actions and reports what is wrong through the place it is given. Every action
 * gets a place of its own, but all of them share the card's `CardCheck`. That is why action ids
 * have to be unique across the card and not just within one list, and why primary actions add up
 * over all lists.
 */
import { isPlainRecord, listOf } from '../values/json-record';
import { isId, Place } from './card-check';
import { applyRules, must, optionalWord, type Rule, text, when } from './member-rules';
import { UI_LIMITS } from './ui-limits';
import { ACTION_STYLES } from './ui-words';

/** Approvals have a card of their own, which asks by itself. */
const APPROVAL_LABEL = /^(?:always allow|don'?t allow|approve|deny|allow|reject|grant|permit)\b/i;

const ACTION_RULES: Rule[] = [
  defineAction,
  text('label', 40),
  optionalWord('style', ACTION_STYLES),
  ({ card, value: { style, disabled } }) => {
    // Only counts, since a single action can't tell how many primaries the card has. Disabled ones
    // don't count.
    if (style === 'primary' && !disabled) card.primaries++;
  },
  must(
    'hold',
    (hold, { style }) => style !== 'destructive' || hold === true,
    'a destructive action needs hold: true and a consent line',
    'destructive_needs_hold',
  ),
  when(({ hold }) => hold === true, text('consent', 160)),
  must(
    'label',
    (label) => typeof label !== 'string' || !APPROVAL_LABEL.test(label.trim()),
    'approvals and permissions use the built-in approval card; do not draw your own Approve/Deny. Just call the tool: the user is asked automatically.',
    'use_prebuilt',
  ),
];

/**
 * Only a well-formed, new id is remembered. Two actions without an id are therefore each reported
 * as "bad_value", never as duplicates.
 */
function defineAction(place: Place): void {
  const { id } = place.value;
  const { actionIds } = place.card;
  if (!isId(id)) {
    place.report('bad_value', 'id', 'action id is required (1-40 chars of letters, digits, _ . : -)');
  } else if (actionIds.has(id)) {
    place.report('duplicate_id', 'id', `action id "${id}" is used twice`);
  } else {
    actionIds.add(id);
  }
}

/** The buttons of the card itself or of one of its nodes. */
export function checkActions(place: Place): void {
  const { card, value } = place;
  const path = place.pathOf('actions');
  const actions = listOf(value.actions);
  const max = UI_LIMITS.actions;
  if (actions.length === 0) card.report('bad_schema', path, 'actions must be a non-empty array');
  if (actions.length > max) card.report('too_many', path, `at most ${max} actions`);
  // Actions beyond the limit are reported once as a whole and not examined, so their ids stay
  // unknown to `actionIds`.
  actions.slice(0, max).forEach((action, index) => {
    // For a node at "body[1]" the first action is "body[1].actions[0]"; for the card itself, whose
    // path is empty, it is "actions[0]".
    const at = `${path}[${index}]`;
    if (isPlainRecord(action)) applyRules(ACTION_RULES, new Place(card, action, at));
    else card.report('bad_schema', at, 'action must be an object');
  });
}
