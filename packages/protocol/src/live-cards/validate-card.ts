/*
 * Judges a whole live card and returns its errors as a list. Size and shape come first, and a
 * failure there ends the check; after that one CardCheck travels through the head rules, the nodes
 * and the card's actions, gathering errors, action ids and references to actions. What depends on
 * the whole card, such as unknown references and the number of primary actions, is settled last.
 */
import { isPlainRecord } from '../values/json-record';
import { checkActions } from './action-rules';
import { CardCheck, type CardError, Place } from './card-check';
import { applyRules, glyph, must, mustIfThere, optionalText, optionalWord, text, when } from './member-rules';
import { checkNode } from './node-rules';
import { UI_LIMITS, UI_SCHEMA } from './ui-limits';
import { CARD_TONES } from './ui-words';

const isFilled = (value: unknown) => typeof value === 'string' && value.trim() !== '';

/**
 * Errors come out in this order. A summary of blanks gives missing_summary alone, because the
 * length rule runs only on a filled one.
 */
const HEAD_RULES = [
  must('schema', (schema) => schema === UI_SCHEMA, `schema must be "${UI_SCHEMA}"`, 'bad_schema'),
  text('title', UI_LIMITS.title),
  optionalText('subtitle', UI_LIMITS.title),
  glyph('glyph'),
  optionalText('state', 24),
  optionalWord('tone', CARD_TONES),
  must(
    'summary',
    isFilled,
    'summary (one plain line that stands in for the card) is required',
    'missing_summary',
  ),
  when(({ summary }) => isFilled(summary), text('summary', UI_LIMITS.summary)),
  mustIfThere('done', (done) => typeof done === 'boolean', 'done must be a boolean'),
];

/** Such cards exist: the assistant gets them by asking for what they do. */
const PREBUILT_TITLE =
  /\b(?:(?:approval|permission) (?:needed|required|request)|allow (?:ruvo|access)|quiz|flash ?cards?|practice test)\b/i;

/** What is wrong with a card, in the order in which it was found. Only a card without errors may be drawn. */
export function validateCard(spec: unknown): CardError[] {
  const card = new CardCheck();
  const size = jsonBytes(spec);
  if (size === null) {
    card.report('bad_schema', '', 'spec must be plain JSON');
  } else if (size > UI_LIMITS.specBytes) {
    const limit = `the limit is ${UI_LIMITS.specBytes}`;
    card.report('too_big', '', `spec is ${size} bytes; ${limit}. Put long content in a file and link it.`);
  } else if (!isPlainRecord(spec)) {
    card.report('bad_schema', '', 'spec must be an object');
  } else {
    checkCard(new Place(card, spec, ''));
  }
  return card.errors;
}

function jsonBytes(value: unknown): number | null {
  try {
    // A cycle or a bigint makes JSON.stringify throw, hence null. For undefined it returns
    // undefined, which encodes to 0 bytes, so that spec gets past the size check and fails as no
    // object.
    return new TextEncoder().encode(JSON.stringify(value)).length;
  } catch {
    return null;
  }
}

function checkCard(place: Place): void {
  const { card, value } = place;
  applyRules(HEAD_RULES, place);
  const { body, actions, title } = value;
  if (!Array.isArray(body) || body.length === 0) {
    place.report('bad_schema', 'body', 'body must be a non-empty array of nodes');
    return;
  }
  body.forEach((node, index) => {
    checkNode(card, node, `body[${index}]`, 0);
  });
  if (actions !== undefined) checkActions(place);
  // Must follow both the nodes and the actions: a row may name an action that the card defines
  // only later, and a buttons node defines ids too.
  for (const { id, path } of card.actionRefs.filter(({ id }) => !card.actionIds.has(id))) {
    const remedy = 'add it to actions (card or a buttons node)';
    card.report('bad_ref', path, `action "${id}" is not defined; ${remedy}`);
  }
  if (card.primaries > 1) {
    place.report('multiple_primary', 'actions', 'one primary action at a time; make the others secondary');
  }
  if (typeof title === 'string' && PREBUILT_TITLE.test(title)) {
    place.report(
      'use_prebuilt',
      'title',
      'approvals, permissions, quizzes and flashcards have built-in cards: call their tool (make_quiz, make_flashcards) or just run the action and let the approval card ask',
    );
  }
}
