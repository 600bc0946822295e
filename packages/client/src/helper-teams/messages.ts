import { isText, printed, recordOf } from '@ruvo/protocol/values/json-record';
import { num, str } from './read-values';
import type { SwarmMessage, SwarmRun } from './records';
import { SWARM_MESSAGE_KINDS, wordIn } from './words';

/** Null without an id. */
export function normalizeMessage(raw: unknown): SwarmMessage | null {
  const message = recordOf(raw);
  const id = num(message.id);
  if (id === null) return null;
  const runId = str(message.run_id) ?? str(message.swarm_run_id);
  const meta = recordOf(message.meta);
  const options = [message.options, meta.options].find(Array.isArray);
  return {
    id,
    ...(runId && { run_id: runId }),
    from_id: str(message.from_id) ?? str(message.from) ?? '',
    to_id: str(message.to_id) ?? str(message.to) ?? '',
    kind: wordIn(SWARM_MESSAGE_KINDS, message.kind) ?? 'text',
    body: printed(message.body),
    ref: str(message.ref),
    created_at: message.created_at ?? 0,
    read_at: message.read_at ?? null,
    reply_to: num(message.reply_to),
    ...(options && { options: options.filter(isText) }),
    ...(Object.keys(meta).length > 0 && { meta }),
  };
}

/** A message is set once, and changes only by being read. */
export function mergeMessages(run: SwarmRun, messages: readonly SwarmMessage[]): SwarmRun {
  const byId = new Map(run.messages.map((message) => [message.id, message]));
  let isChanged = false;
  for (const message of messages) {
    const before = byId.get(message.id);
    if (before && (before.read_at || !message.read_at)) continue;
    byId.set(message.id, { ...before, ...message });
    isChanged = true;
  }
  if (!isChanged) return run;
  settleQuestions(byId);
  const all = [...byId.values()];
  const confirmed = new Set(all.filter(({ id }) => id > 0).map(contentOf));
  const kept = all.filter((message) => message.id > 0 || !confirmed.has(contentOf(message)));
  return { ...run, messages: kept.sort((a, b) => place(a) - place(b)) };
}

export const endsQuestion = ({ kind, meta }: SwarmMessage) =>
  kind === 'answer' || (kind === 'system' && !!meta?.expired);

/** What was answered, or ran out, counts as read. */
function settleQuestions(byId: Map<number, SwarmMessage>) {
  for (const reply of byId.values()) {
    const question = reply.reply_to === null ? undefined : byId.get(reply.reply_to);
    if (question?.kind !== 'question' || question.read_at || !endsQuestion(reply)) continue;
    byId.set(question.id, { ...question, read_at: reply.created_at || Date.now() / 1000 });
  }
}

/** What a message without an id from the server has in common with its copy there. */
const contentOf = ({ from_id, to_id, kind, body }: SwarmMessage) =>
  JSON.stringify([from_id, to_id, kind, body]);

/** Those without an id from the server come last, in the order in which they were written. */
const place = ({ id }: SwarmMessage) => (id < 0 ? 10_000_000_000_000 - id : id);
