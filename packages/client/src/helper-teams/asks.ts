// What helpers need permission for. News comes from the run's events, from the account's and from snapshots, and they race
// each other.

import { shapeApprovalRequest } from '@ruvo/protocol/approvals/approvals';
import {
  isPlainRecord,
  isText,
  type JsonRecord,
  listOf,
  printed,
  recordOf,
  textOf,
} from '@ruvo/protocol/values/json-record';
import { withMember, withRun } from './change';
import { isSwarmRunId } from './ids';
import { mergeMessages } from './messages';
import { num, str, swarmMs } from './read-values';
import type { AskStation, Swarm, SwarmAsk, SwarmResolution, SwarmRun } from './records';
import { LIVE_ASK_GRACE_MS, RESOLVED_KEEP } from './words';

/**
 * Matches only at the very start and only with curly quotes; the part with "on" is optional.
 * "Helper “Tidy up” on box: run tests" becomes "run tests".
 */
const HELPER_LABEL = /^Helper “[^”]*”(?: on [^:]+)?:\s*/;

/** What is asked, without the name of the helper in front. */
export const withoutHelperLabel = (description: string) => description.replace(HELPER_LABEL, '');

/** The approval that a helper asks for in a run's events; null when the chat itself asks. */
export function askFromRequest(payload: JsonRecord, now: number): SwarmAsk | null {
  const swarm = recordOf(payload.swarm);
  const run = str(swarm.run_id) ?? str(swarm.swarm_run_id);
  const [request, member] = [str(payload.request_id), str(swarm.member_id)];
  // Run, request and member are needed to file the ask and find it again. Other gaps are
  // tolerated.
  if (!run || !request || !member) return null;
  const { run_id, sensitive, hold, what, timer_ends_at, choices } = payload;
  const path = askPath(swarm.path);
  const depth = num(swarm.depth);
  // Several fields are left out when unsaid, so that merging cannot mistake them for news.
  // `timer_ends_at` goes by its key, since a null there takes the timer back. A `run_id` that is a
  // swarm's own id is not passed off as the chat's run.
  return withHold({
    request_id: request,
    command: textOf(payload.command),
    description: withoutHelperLabel(textOf(payload.description)),
    member_id: member,
    goal: textOf(swarm.goal),
    node: str(swarm.node),
    swarm_run_id: run,
    child_session_id: str(swarm.child_session_id),
    ...(path && { path }),
    ...(depth !== null && { depth }),
    ...('parent_id' in swarm && { parent_id: str(swarm.parent_id) }),
    chat_run_id: isSwarmRunId(run_id) ? null : str(run_id),
    generation: num(payload.execution_generation),
    ...(typeof sensitive === 'boolean' && { sensitive }),
    ...(typeof hold === 'boolean' && { hold }),
    ...((isPlainRecord(what) || isText(what)) && { what }),
    ...('timer_ends_at' in payload && { timer_ends_at }),
    ...(Array.isArray(choices) && { choices }),
    at: now,
    seenAt: now,
    live: true,
  });
}

/**
 * Stations without a member id are skipped and the order is kept, which matters: `applySwarmAsk`
 * reads the last station as the asker and the one before as its parent. An empty path becomes
 * undefined, so callers can leave the field out.
 */
export function askPath(value: unknown): AskStation[] | undefined {
  const path = listOf(value)
    .map(recordOf)
    .flatMap(({ member_id, goal, node }) =>
      isText(member_id) ? [{ member_id, goal: textOf(goal), node: str(node) }] : [],
    );
  return path.length > 0 ? path : undefined;
}

/** The ask, with the word on whether it must be held: its own, or else the one that the chat's card would go by. */
export function withHold(ask: SwarmAsk): SwarmAsk {
  // An explicit false counts as an answer too and is not worked out anew.
  if (typeof ask.hold === 'boolean') return ask;
  const node = ask.node ?? ask.path?.at(-1)?.node;
  // The `swarm` part exists just for this shaping and does not end up in the ask. Only a positive
  // finding is written down; otherwise `hold` stays unset and a later event can still supply it.
  const request = { ...ask, swarm: { node, raw_description: ask.description } };
  return shapeApprovalRequest(request).hold ? { ...ask, hold: true } : ask;
}

export function applyRequest(state: Swarm, payload: JsonRecord, now: number): Swarm {
  const ask = askFromRequest(payload, now);
  return ask?.swarm_run_id ? withRun(state, ask.swarm_run_id, (run) => upsertApproval(run, ask)) : state;
}

export function upsertApproval(before: SwarmRun, ask: SwarmAsk): SwarmRun {
  // Reopening has to come before the check of `resolved`, or an ask closed as `elsewhere` would be
  // turned away there. Asks with a known ending stay closed when their request arrives late.
  const run = reopen(before, [ask]);
  if (run.resolved.has(ask.request_id)) return run;
  const old = run.approvals.find(({ request_id }) => request_id === ask.request_id);
  if (!old) return { ...run, approvals: [...run.approvals, ask] };
  // An empty string does not overwrite here, because a request without a command or description
  // may carry one. `at` keeps its first value while `seenAt` moves on, which renews the grace
  // period used in `mergeApprovals`.
  const merged = overlay(old, ask, (value) => value === '');
  if (isSame(merged, old)) return run;
  return { ...run, approvals: run.approvals.map((one) => (one === old ? merged : one)) };
}

/** What nobody knew the end of, and asks again, is open. */
function reopen(run: SwarmRun, asks: readonly SwarmAsk[]): SwarmRun {
  const again = asks.filter(({ request_id }) => run.resolved.get(request_id)?.state === 'elsewhere');
  if (again.length === 0) return run;
  // Copied first, because the map still belongs to the earlier state.
  const resolved = new Map(run.resolved);
  for (const { request_id } of again) resolved.delete(request_id);
  return { ...run, resolved };
}

/** Newer values over older ones, unless they say nothing. Only a timer can be taken back. */
function overlay(old: SwarmAsk, ask: SwarmAsk, isEmpty: (value: unknown) => boolean): SwarmAsk {
  // Null and undefined are passed over, so older values survive them. `timer_ends_at` gets through
  // even as null, provided the key is present.
  const said = Object.entries(ask).filter(
    ([key, value]) => key === 'timer_ends_at' || (value != null && !isEmpty(value)),
  );
  return { ...old, ...Object.fromEntries(said), at: old.at ?? ask.at };
}

/**
 * The order of keys counts in this comparison. `overlay` spreads the old ask first, so known keys
 * keep their places and equal values compare as equal.
 */
const isSame = (a: unknown, b: unknown) => JSON.stringify(a) === JSON.stringify(b);

/**
 * Beyond the limit the endings with the latest `at` survive. An id that falls out is no longer
 * known as settled, so a request for it would open again.
 */
const keepResolved = (resolved: Map<string, SwarmResolution>): Map<string, SwarmResolution> =>
  resolved.size <= RESOLVED_KEEP
    ? resolved
    : new Map([...resolved].sort(([, a], [, b]) => a.at - b.at).slice(-RESOLVED_KEEP));

/**
 * Removing the ask and noting its ending happen in one change, so the run does not show it as both
 * open and settled.
 */
const settle = (run: SwarmRun, id: string, resolution: SwarmResolution): SwarmRun => ({
  ...run,
  approvals: run.approvals.filter(({ request_id }) => request_id !== id),
  resolved: keepResolved(new Map(run.resolved).set(id, resolution)),
});

/** `hint` names the run that the ask belonged to, when nobody has heard of it. */
export function resolveAsk(
  state: Swarm,
  id: string,
  resolution: SwarmResolution,
  hint?: string | null,
): Swarm {
  const holders = [...state.runs.values()].filter(({ approvals }) =>
    approvals.some(({ request_id }) => request_id === id),
  );
  const hinted = hint ? state.runs.get(hint) : undefined;
  // An ending can overtake its request. Noting it in the hinted run makes `upsertApproval` refuse
  // the request when it comes. If that run already knows an ending, the first one stays.
  if (holders.length === 0 && hinted && !hinted.resolved.has(id)) holders.push(hinted);
  // With no holder the loop does nothing and the same state object comes back, which
  // `applySwarmAskDone` relies on to try questions next.
  return holders.reduce(
    (swarm, { id: run }) => withRun(swarm, run, (held) => settle(held, id, resolution)),
    state,
  );
}

export function applyEnding(state: Swarm, type: string, payload: JsonRecord, now: number): Swarm {
  const id = str(payload.request_id);
  if (!id) return state;
  const swarm = recordOf(payload.swarm);
  // Used only when the event is not an expiry; there, every choice other than `deny` is recorded
  // as allowed.
  const answered = payload.choice === 'deny' ? 'denied' : 'allowed';
  const resolution: SwarmResolution = {
    state: type === 'approval.expired' ? 'expired' : answered,
    choice: str(payload.choice),
    via: str(payload.via),
    at: now,
  };
  return resolveAsk(state, id, resolution, str(swarm.swarm_run_id) ?? str(swarm.run_id));
}

/** Takes over the asks of a snapshot, which may be older than what came as news. */
export function mergeApprovals(before: SwarmRun, list: readonly unknown[], now = Date.now()): SwarmRun {
  const entries = list.filter(isAsk);
  // As in `upsertApproval`, this precedes the filter on `resolved`, so that a listed ask closed as
  // `elsewhere` returns to the list.
  const run = reopen(before, entries);
  const old = new Map(run.approvals.map((ask) => [ask.request_id, ask]));
  // An ask with a known ending is left out even if the snapshot still lists it, since the snapshot
  // may have been taken before the answer.
  const listed = entries
    .filter(({ request_id }) => !run.resolved.has(request_id))
    .map((entry) => {
      const known = old.get(entry.request_id);
      // For a known ask the snapshot's values win, empty strings included, but not null ones. A
      // new entry is not marked `live` here, so unless it carries that mark itself, it has no
      // grace when a later snapshot omits it.
      return withHold(
        known ? overlay({ at: now, ...known }, entry, () => false) : { ...entry, at: now, seenAt: now },
      );
    });
  const ids = new Set(listed.map(({ request_id }) => request_id));
  // A single stale entry makes the whole list weak evidence of absence, so no unlisted ask is
  // closed on its account.
  const isStale = entries.some(({ stale }) => stale === true);
  const unlisted = run.approvals.filter(({ request_id }) => !ids.has(request_id));
  // News can be ahead of the snapshot, so a live ask survives being unlisted for
  // `LIVE_ASK_GRACE_MS` after it was last seen. One without either time counts as seen at 0 and
  // thus as long past.
  const kept = unlisted.filter(
    ({ live, seenAt, at }) => isStale || (live && (seenAt ?? at ?? 0) > now - LIVE_ASK_GRACE_MS),
  );
  const gone = unlisted.filter((ask) => !kept.includes(ask));
  const approvals = [...listed, ...kept];
  // Order counts as well: listed asks come first in the snapshot's order, then the kept ones. When
  // nothing differs, the old array is reused.
  const isUnchanged = isSame(approvals, run.approvals);
  if (isUnchanged && gone.length === 0) return run;
  const resolved = new Map(run.resolved);
  // Closed somewhere, with the outcome unknown. This is the one state that `reopen` takes back.
  for (const { request_id } of gone) resolved.set(request_id, { state: 'elsewhere', at: now });
  return { ...run, approvals: isUnchanged ? run.approvals : approvals, resolved: keepResolved(resolved) };
}

const isAsk = (value: unknown): value is SwarmAsk => isPlainRecord(value) && isText(value.request_id);

/** An account event told of an ask in some chat. */
export function applySwarmAsk(state: Swarm, ask: JsonRecord, now = Date.now()): Swarm {
  const [runId, memberId, request] = [str(ask.swarm_run_id), str(ask.member_id), str(ask.request_id)];
  if (!runId || !memberId || !request) return state;
  const path = askPath(ask.path);
  const self = path?.at(-1);
  const goal = str(ask.goal) ?? self?.goal ?? '';
  const node = str(ask.node) ?? self?.node ?? null;
  // The path includes the asker, hence the minus one: three stations give depth 2, one gives 0.
  // Without a path it is 0 too.
  const depth = Math.max(0, (path?.length ?? 1) - 1);
  return withRun(state, runId, (before) => {
    // The ask may be the first word of this helper, so a waiting member is made for it. One that
    // is already known is not touched, as its own events tell more.
    const run = before.members.has(memberId)
      ? before
      : withMember(before, memberId, (member) => ({
          ...member,
          goal,
          node,
          status: 'waiting',
          parentId: path?.at(-2)?.member_id ?? null,
          depth,
        }));
    // Questions are kept as messages, not approvals. The branch comes after the member is in
    // place, so the sender is known in the run either way.
    if (ask.kind === 'question') return addQuestion(run, ask, memberId, now);
    const { sensitive, what, timer_ends_at, choices } = ask;
    const generation = num(ask.generation);
    const pattern = str(ask.pattern_key);
    // `at` is when the ask was made, if told, while `seenAt` is its arrival here. The grace period
    // runs from the arrival, so an ask that was long on its way is not dropped at once.
    return upsertApproval(
      run,
      withHold({
        request_id: request,
        command: printed(ask.command),
        description: printed(ask.description),
        member_id: memberId,
        goal,
        node,
        swarm_run_id: runId,
        ...(path && { path, depth }),
        chat_run_id: str(ask.chat_run_id),
        ...(typeof sensitive === 'boolean' && { sensitive }),
        ...(what != null && { what }),
        ...('timer_ends_at' in ask && { timer_ends_at }),
        ...(Array.isArray(choices) && { choices: choices.filter((choice) => typeof choice === 'string') }),
        ...(generation !== null && { generation }),
        ...(pattern && { pattern_key: pattern }),
        at: swarmMs(ask.at) ?? now,
        seenAt: now,
        live: true,
      }),
    );
  });
}

function addQuestion(run: SwarmRun, ask: JsonRecord, memberId: string, now: number): SwarmRun {
  const id = num(ask.message_id);
  // Without a message id the question could not be matched later, so none is added; a member just
  // made for it remains.
  if (id === null) return run;
  // Message times are in seconds, so `now` is divided: 5000 milliseconds become 5. The null
  // `read_at` marks the question as open until `applySwarmAskDone` fills it.
  const question = {
    id,
    run_id: run.id,
    from_id: memberId,
    to_id: 'user',
    kind: 'question' as const,
    body: printed(ask.description ?? ask.what),
    ref: null,
    created_at: ask.at ?? now / 1000,
    read_at: null,
    reply_to: null,
    ...(Array.isArray(ask.options) && { options: ask.options.filter(isText) }),
  };
  return mergeMessages(run, [question]);
}

const OUTCOMES = ['allowed', 'denied', 'answered', 'expired'] as const;

/** An account event told how such an ask ended. */
export function applySwarmAskDone(state: Swarm, done: JsonRecord, now = Date.now()): Swarm {
  const id = str(done.requestId);
  if (!id) return state;
  // An outcome outside the known words is filed as `elsewhere`, so the ask may open again if it is
  // heard of once more.
  const outcome = OUTCOMES.find((word) => word === done.outcome) ?? 'elsewhere';
  const ending: SwarmResolution = { state: outcome, choice: str(done.choice), via: str(done.via), at: now };
  // No hint is given, so a new state proves that some run held the approval. An unchanged one
  // means the id may belong to a question.
  const settled = resolveAsk(state, id, ending);
  if (settled !== state) return settled;
  // The id of a question ends in that of its message.
  const message = num(id.slice(id.lastIndexOf(':') + 1));
  // A question already read does not match, so a second ending changes nothing and the first
  // `read_at` stays.
  const holder = [...state.runs.values()].find(({ messages }) =>
    messages.some((one) => one.id === message && one.kind === 'question' && !one.read_at),
  );
  if (!holder) return state;
  return withRun(state, holder.id, (run) => ({
    ...run,
    messages: run.messages.map((one) => (one.id === message ? { ...one, read_at: now / 1000 } : one)),
  }));
}

/**
 * Looks through open approvals only; for settled ones there is `resolvedAsk`. If several runs hold
 * the id, the first in the map's order wins.
 */
export function findApproval(state: Swarm, id: string): { runId: string; approval: SwarmAsk } | null {
  for (const { id: runId, approvals } of state.runs.values()) {
    const approval = approvals.find(({ request_id }) => request_id === id);
    if (approval) return { runId, approval };
  }
  return null;
}

/**
 * Null means no run has an ending on record: the ask may be open, unheard of, or pushed out by
 * `keepResolved`.
 */
export const resolvedAsk = (state: Swarm, id: string): SwarmResolution | null =>
  [...state.runs.values()].map(({ resolved }) => resolved.get(id)).find(Boolean) ?? null;
