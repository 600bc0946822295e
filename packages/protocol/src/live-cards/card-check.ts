import { type JsonRecord, recordOf } from '../values/json-record';

type Code =
  | 'bad_schema'
  | 'too_big'
  | 'missing_summary'
  | 'bad_value'
  | 'unknown_type'
  | 'duplicate_id'
  | 'too_many_nodes'
  | 'too_deep'
  | 'text_too_long'
  | 'too_many'
  | 'bad_url'
  | 'bad_ref'
  | 'multiple_primary'
  | 'destructive_needs_hold'
  | 'use_prebuilt';

/** What is wrong with a card. It is written for the assistant, which can mend it. */
export interface CardError {
  code: Code;
  /** Such as "body[2].items[3].label"; empty for the whole card. */
  path: string;
  message: string;
}

const MAX_ERRORS = 20;

/** One check of one card. */
export class CardCheck {
  readonly errors: CardError[] = [];
  nodes = 0;
  /** Of nodes and fields. Patches call the card itself "$card". */
  readonly ids = new Set<unknown>(['$card']);
  readonly actionIds = new Set<unknown>();
  readonly actionRefs: { id: string; path: string }[] = [];
  /** The primary actions that can be pressed. */
  primaries = 0;

  report(code: Code, path: string, message: string): void {
    if (this.errors.length < MAX_ERRORS) this.errors.push({ code, path, message });
  }
}

/** An object of the card. What should be one and is none has no members. */
export class Place {
  readonly value: JsonRecord;

  constructor(
    readonly card: CardCheck,
    value: unknown,
    readonly path: string,
    /** How many containers it stands in. */
    readonly depth = 0,
    /** The ids seen so far in the list that it belongs to. */
    readonly siblings = new Set<unknown>(),
  ) {
    this.value = recordOf(value);
  }

  pathOf(member: string): string {
    return this.path ? `${this.path}.${member}` : member;
  }

  report(code: Code, member: string, message: string): void {
    this.card.report(code, this.pathOf(member), message);
  }
}

const ID = /^[\w.:-]{1,40}$/;
export const isId = (value: unknown): value is string => typeof value === 'string' && ID.test(value);
