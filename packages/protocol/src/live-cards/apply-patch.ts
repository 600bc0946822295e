import { isPlainRecord, type JsonRecord, listOf, recordOf } from '../values/json-record';
import type { CardError } from './card-check';
import type { CardNode, CardSpec } from './card-spec';
import { uiChildren, walkNodes } from './walk-nodes';

/** Changes what goes by this id: a node, an action, an entry of a node, or "$card" for the card itself. */
interface PatchOp {
  id: string;
  /** The members that change. */
  set?: unknown;
  remove?: unknown;
}

const isOp = (op: unknown): op is PatchOp => isPlainRecord(op) && typeof op.id === 'string';

/** Returns a changed copy of the card. What can't be done is reported, and the rest is done all the same. */
export function applyPatch(card: CardSpec, patch: unknown[]): { spec: CardSpec; errors: CardError[] } {
  let spec: CardSpec;
  try {
    spec = JSON.parse(JSON.stringify(card));
  } catch {
    return { spec: card, errors: [{ code: 'bad_schema', path: '', message: 'spec must be plain JSON' }] };
  }
  const errors: CardError[] = [];
  patch.forEach((op, index) => {
    const path = `patch[${index}]`;
    if (!isOp(op)) {
      errors.push({ code: 'bad_schema', path, message: 'each op is {id, set} or {id, remove: true}' });
    } else if (op.id !== '$card') {
      if (changePart(spec, op)) return;
      const message = `no node, field, step, hunk or action with id "${op.id}"`;
      errors.push({ code: 'bad_ref', path: `${path}.id`, message });
    } else if (op.remove) {
      errors.push({ code: 'bad_value', path, message: 'the card itself cannot be removed' });
    } else {
      spec = { ...spec, ...recordOf(op.set), schema: spec.schema, body: spec.body };
    }
  });
  return { spec, errors };
}

/** False when nothing goes by that id. */
function changePart(spec: CardSpec, { id, set, remove }: PatchOp): boolean {
  const isIt = (part: unknown): part is JsonRecord => isPlainRecord(part) && part.id === id;
  const list = listWith(spec, isIt);
  const part = list?.find(isIt);
  if (!list || !part) return false;
  const index = list.indexOf(part);
  if (remove) list.splice(index, 1);
  else list[index] = { ...part, ...recordOf(set), type: part.type, id };
  return true;
}

/** Where the entries of nodes stand. */
const ENTRIES = ['steps', 'fields', 'hunks', 'actions', 'items', 'tabs', 'slots'];

/** The list that holds it: as a node, else as an action of the card, else as an entry of a node. */
function listWith({ body, actions }: CardSpec, isIt: (part: unknown) => boolean): unknown[] | undefined {
  const nodes: CardNode[] = [];
  const lists: unknown[][] = [body];
  walkNodes(body, (node) => {
    nodes.push(node);
    for (const children of uiChildren(node)) lists.push(children);
  });
  const node = nodes.find(isIt);
  if (node) return lists.find((list) => list.includes(node));
  const entries = nodes.flatMap((node) => ENTRIES.map((member) => recordOf(node)[member]));
  return [actions, ...entries].map(listOf).find((list) => list.some(isIt));
}
