/*
 * Builds the list of rules that a form's field has to meet. The shared rules come first; then one
 * entry looks up the field's kind in a map and applies what it finds to the same place. A kind
 * without an entry there adds no rules, so whether the kind itself is known is left to oneOf.
 */
import { isId } from './card-check';
import {
  applyRules,
  cardId,
  isAboveZero,
  isNumber,
  list,
  must,
  mustIfThere,
  oneOf,
  optionalText,
  type Rule,
  text,
  when,
} from './member-rules';
import { UI_LIMITS } from './ui-limits';
import { FIELD_KINDS } from './ui-words';

const { short, options, text: longest } = UI_LIMITS;

const OPTION_RULES = [text('label', short), must('id', isId, 'option ids are 1-40 chars')];

/**
 * Number.isInteger converts nothing, so the text "5" fails here, as do 4.5 and 11.
 */
const isStarCount = (max: unknown) => Number.isInteger(max) && Number(max) >= 3 && Number(max) <= 10;

const optionalNumber = (kind: string) => mustIfThere('value', isNumber, `a ${kind} value is a number`);
const optionalStep = mustIfThere('step', isAboveZero, 'step must be a number above 0');

/** What each kind of field asks for beyond what all have. */
const KIND_RULES = new Map<unknown, Rule[]>([
  ['select', [list('options', options, ...OPTION_RULES)]],
  ['segmented', [list('options', [2, 4], ...OPTION_RULES)]],
  [
    'multiselect',
    [
      list('options', options, ...OPTION_RULES),
      mustIfThere(
        'value',
        (value) => Array.isArray(value) && value.every((id) => typeof id === 'string'),
        'a multiselect value is a list of option ids',
      ),
    ],
  ],
  [
    'slider',
    [
      must(
        'min',
        (min, { max }) => isNumber(min) && isNumber(max) && min < max,
        'a slider needs numeric min and max (min < max)',
      ),
      optionalStep,
      optionalNumber('slider'),
    ],
  ],
  ['stepper', [optionalStep, optionalNumber('stepper')]],
  [
    'rating',
    [
      mustIfThere('max', isStarCount, 'a rating has 3 to 10 stars (max; 5 by default)'),
      optionalNumber('rating'),
    ],
  ],
]);

/**
 * The length limit on a value is for texts alone; numbers, lists and booleans are left to the
 * rules of their kind.
 */
export const FIELD_RULES: Rule[] = [
  must('id', (id) => id !== undefined, 'every field needs an id'),
  cardId,
  text('label', short),
  optionalText('placeholder', short),
  optionalText('help', 200),
  oneOf('kind', FIELD_KINDS),
  (place) => applyRules(KIND_RULES.get(place.value.kind) ?? [], place),
  when(({ value }) => typeof value === 'string', optionalText('value', longest)),
];
