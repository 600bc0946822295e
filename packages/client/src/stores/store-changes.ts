// How a store's history is told, and what putting something back would do.

import type { RestorePlan, ShopifyChange } from '@ruvo/protocol/stores/store-records';
import { fill } from '@ruvo/protocol/values/fill';
import { recordOf } from '@ruvo/protocol/values/json-record';
import { ago } from '../organization/ages';
import { clientName, msOf } from './store-approvals';
import type { StoreTone } from './store-views';

/**
 * Copied first, since `sort` works in place and the list belongs to the caller. The higher `seq`
 * leads; the time decides only between equal ones.
 */
export const sortChanges = (changes: readonly ShopifyChange[]) =>
  [...changes].sort((a, b) => b.seq - a.seq || msOf(b.createdAt) - msOf(a.createdAt));

/**
 * A `Map` has no inherited keys, so a status that isn't listed finds nothing and is told as
 * `UNCLEAR`.
 */
const STATUSES = new Map<string, { statusLabel: string; tone: StoreTone }>([
  ['completed', { statusLabel: 'Done', tone: 'ok' }],
  ['restored', { statusLabel: 'Restored', tone: 'accent' }],
  ['pending', { statusLabel: 'Running', tone: 'accent' }],
  ['rejected', { statusLabel: 'Rejected by Shopify', tone: 'bad' }],
  ['denied', { statusLabel: 'Denied', tone: 'dim' }],
]);
const UNCLEAR = { statusLabel: 'Unclear result', tone: 'warn' } as const;

interface ChangeView {
  statusLabel: string;
  tone: StoreTone;
  who: string;
  when: string;
  high: boolean;
  canRestore: boolean;
  /** Why a change that was made can't be put back. */
  whyNot: string | null;
  summary: string | null;
}

/**
 * Entries with the operation `other` don't count towards restoring. One restorable entry among the
 * rest is enough for `canRestore`, but only while the change is completed. A reason is given just
 * for completed changes: for a denied one, `whyNot` stays null and the status speaks.
 */
export function changeView(change: ShopifyChange, now = Date.now(), say = fill): ChangeView {
  const { status, entries, client, risk, createdAt } = change;
  const real = entries.filter(({ operation }) => operation !== 'other');
  const isDone = status === 'completed';
  const canRestore = isDone && real.some(({ restorable }) => restorable);
  return {
    ...(STATUSES.get(status) ?? UNCLEAR),
    who: clientName(client),
    when: ago(createdAt, now, say),
    high: risk === 'high',
    canRestore,
    whyNot: isDone && !canRestore ? whyNot(real, say) : null,
    summary: summaryOf(change, say),
  };
}

/**
 * The first entry answers for all of them. There is none when the list was empty or held only
 * `other` operations.
 */
const whyNot = ([first]: ShopifyChange['entries'], say: typeof fill) =>
  first
    ? first.note || say('Recorded, cannot be restored automatically.', {})
    : say('Recorded, but no before/after snapshot exists for this kind of change.', {});

/**
 * An error goes before the entries. Here `other` operations do count, unlike in `canRestore`; n
 * leaves out the first entry, so four entries read "and 3 more".
 */
function summaryOf({ userErrors, entries }: ShopifyChange, say: typeof fill): string | null {
  const [error] = userErrors;
  if (error) return error.message;
  const [first, ...others] = entries;
  if (!first) return null;
  const line = `${first.type}: ${first.label}`;
  return others.length > 0 ? say('{change} and {n} more', { change: line, n: others.length }) : line;
}

/**
 * Tells the two answers of `restoreChange` apart. Only exactly `true` counts, not something truthy
 * like 1.
 */
export const isRestorePlan = (answer: unknown): answer is RestorePlan => recordOf(answer).dryRun === true;

/**
 * Keyed by what the change did, while the text tells the opposite: undoing a create is a delete.
 * Other operations fall back to "Revert".
 */
const VERBS = new Map([
  ['create', 'Delete the created {label}'],
  ['update', 'Put back {label}'],
  ['delete', 'Recreate {label}'],
]);

/**
 * Joins the steps of all changes in their order. A plan without changes, or a change without
 * steps, adds nothing.
 */
const stepsOf = ({ changes = [] }: RestorePlan) => changes.flatMap(({ steps = [] }) => steps);

/** What would be put back, a line for each step. */
export const restoreSteps = (plan: RestorePlan, say = fill): string[] =>
  stepsOf(plan)
    .filter(({ action }) => action !== 'conflict')
    .map(({ operation, label, note }) => {
      // The note is appended after filling, so braces in it aren't taken for placeholders.
      const line = say(VERBS.get(operation) ?? 'Revert {label}', { label });
      return note ? `${line}. ${note}` : line;
    });

/** What has changed since. */
export const restoreConflicts = (plan: RestorePlan): string[] =>
  stepsOf(plan)
    .filter(({ action }) => action === 'conflict')
    .map(({ note, label }) => note || label)
    .filter(Boolean);
