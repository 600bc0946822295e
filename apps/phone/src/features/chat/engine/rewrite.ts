// What the user does to a conversation that is there already: has its run continued, goes back to a message and writes
// it anew, or takes it into another chat.

import { isRefused, isWaking, OstrelApiError } from '@ruvo/client/calls/errors';
import { runActiveId } from '@ruvo/client/chats/run-active';
import type { SessionRow } from '@ruvo/client/chats/session-rows';
import { editRefusal, storedUserId } from '@ruvo/client/transcript/edit-message';
import { newId } from '@ruvo/client/transcript/new-id';
import { messagesToTurns } from '@ruvo/client/transcript/stored-turns';
import type { Turn } from '@ruvo/client/transcript/turns';
import { isElsewhere } from '@ruvo/client/transcript/user-message';
import type { FirstMessage } from '#/state/chats/first-message';
import { friendly } from '#/state/connection/friendly';
import type { OutboxEntry, StoredFile } from '#/state/outbox/outbox-rules';
import { givenBeside } from '#/state/outbox/outbox-steers';
import { catchUp } from './catch-up';
import type { ChatCore } from './chat-core';
import {
  type ChatState,
  changedTurn,
  changing,
  hindered,
  idle,
  isFree,
  notCutOff,
  outdated,
  resumed,
  rewound,
} from './chat-state';
import { newMessage, ownChoice, tellChoice, untold } from './choices';
import { keepTurns } from './kept-turns';
import { filesOf } from './message-turn';

const SENTENCES = {
  busy: 'Ruvo is still working in this chat. Stop it first, or wait until it’s done.',
  helpersBusy: 'Ruvo’s helpers are still working in this chat. Stop them first.',
  cantEdit: 'This message can’t be changed anymore.',
};
const BRANCH_UNSURE = 'No answer yet. Look in your chats before you try again: the new one may be there.';

/** Says why. */
export function refused(state: ChatState, error: unknown): ChatState {
  const key = error instanceof OstrelApiError ? editRefusal(error.code) : undefined;
  if (key === 'busy') return hindered(state, SENTENCES.busy);
  return { ...state, error: key ? SENTENCES[key] : friendly(error) };
}

/** Continues a run that was cut off. */
export async function resume(core: ChatCore) {
  const { sessionId } = core.state;
  if (!sessionId || !isFree(core.state)) return;
  const choice = untold(core.state);
  const job = core.begin((state) => changing(resumed(state, true)));
  let runId: string | null | undefined;
  try {
    if (choice) await tellChoice(core, sessionId, choice);
    runId = (await core.inTime(() => core.host.client.resumeSession(sessionId))).runId;
  } catch (error) {
    // One that goes on already is followed all the same.
    runId = runActiveId(error);
    if (runId === undefined) return core.finish(job, (state) => notResumed(state, error));
  }
  if (!job.aborted) await catchUp(core, runId ?? undefined);
}

function notResumed(state: ChatState, error: unknown): ChatState {
  const before = idle(resumed(state, false));
  if (!(error instanceof OstrelApiError)) return { ...before, error: 'Something went wrong.' };
  if (error.code === 'nothing_to_resume') return outdated(notCutOff(before));
  return { ...before, error: isWaking(error) ? friendly(error) : 'Something went wrong.' };
}

/** Takes the chat back to the message, then sends the new text, which waits for that in the outbox. */
export async function editMessage(core: ChatCore, turnId: string, text: string, files: StoredFile[] = []) {
  const { client, delivery, outbox } = core.host;
  const { sessionId, turns } = core.state;
  if ((text.trim() === '' && files.length === 0) || !delivery.signedIn()) return;
  const place = turns.findIndex(({ id }) => id === turnId);
  const later = turns.slice(place + 1);
  const behind = later.filter(({ role, steered }) => role === 'user' && !steered).length;
  const message = newMessage(core, { id: newId('m'), text: text.trim(), files, replaces: { behind } });
  const giveBack = (reason?: unknown) =>
    delivery.giveBack({ ...message, replaces: { id: turns[place]?.storedId ?? turnId, behind } }, reason);
  if (!sessionId || !isFree(core.state)) {
    giveBack();
    return core.change((state) => hindered(state, SENTENCES.busy));
  }
  const job = core.begin(changing);
  void outbox.reserve(message);
  let isSent = false;
  try {
    const storedId = await core.inTime(async (limit) => {
      await settleGiven(core, sessionId);
      const id = await storedIdOf(core, sessionId, turnId);
      // Whoever finishes it finds the message by its name, also after a restart.
      core.change((state) => changedTurn(state, turnId, (turn) => ({ ...turn, storedId: id })));
      keepTurns(core);
      // Stored before the server can hear of it: an app that ends now must finish it later.
      await outbox.replace(message.id, { id, behind });
      if (limit.aborted) return id;
      isSent = delivery.online();
      await client.rewindSession(sessionId, id);
      return id;
    });
    core.finish(job, (state) => idle(rewound(state, turnId, storedId)));
    keepTurns(core);
    void outbox.replace(message.id);
    void outbox.free(message.id);
  } catch (error) {
    if (job.aborted) return;
    if (isSent && !isRefused(error)) {
      // The server may have done it, and only its answer got lost: whoever sends the message finds out first.
      void outbox.free(message.id);
      return core.finish(job, (state) => outdated(idle(state)));
    }
    giveBack(error);
    core.finish(job, (state) => refused(outdated(idle(state)), error));
  }
}

/** What runs have read of the messages that they were given can't be told any more once the chat has gone back. */
async function settleGiven({ host, state }: ChatCore, sessionId: string) {
  // Each beside those that are settled after it: a longer one may hold its words.
  const given = state.waiting
    .filter(({ steer }) => steer?.unsure)
    .sort((a, b) => a.text.length - b.text.length);
  const ask = (steer: OutboxEntry, place: number) =>
    host.delivery.wasRead(sessionId, steer, givenBeside(given.slice(place), steer));
  const read = await Promise.all(given.map(ask));
  for (const [place, { id }] of given.entries()) if (read[place]) void host.outbox.complete(id, true);
}

/** Makes a new chat of everything before the message, which waits there to be sent. Null when that fails. */
export async function branchFrom(core: ChatCore, turnId: string): Promise<SessionRow | null> {
  const { client, clock, delivery, setPrefill, upsertSession } = core.host;
  const { sessionId, turns } = core.state;
  if (!sessionId) return null;
  core.change((state) => ({ ...state, error: null }));
  let isSent = false;
  try {
    const storedId = await storedIdOf(core, sessionId, turnId);
    const choice = await ownChoice(core, sessionId);
    isSent = delivery.online();
    const answer = await client.branchSession(sessionId, storedId);
    if (!delivery.signedIn()) return null;
    // What can't be told now goes out with the branch's next message.
    void delivery.openSession(answer.session.id, { id: answer.session.id, ...choice }).catch(() => {});
    const turn = turns.find(({ id }) => id === turnId);
    upsertSession({ ...answer.session, last_active: clock.now() / 1000 });
    setPrefill(answer.session.id, {
      text: answer.text || turn?.text || '',
      files: turn ? filesOf(turn) : [],
    });
    delivery.onSent();
    return answer.session;
  } catch (error) {
    const isUnsure = isSent && !isRefused(error);
    if (isUnsure) delivery.onSent();
    core.change((state) => (isUnsure ? { ...state, error: BRANCH_UNSURE } : refused(state, error)));
    return null;
  }
}

/** What a new chat begins with that goes on from here. Null when nobody can tell what was chosen for this one. */
export async function continueWith(core: ChatCore, first: FirstMessage): Promise<FirstMessage | null> {
  const { sessionId } = core.state;
  core.change((state) => ({ ...state, error: null }));
  try {
    return { ...first, ...(sessionId && (await ownChoice(core, sessionId))) };
  } catch (error) {
    core.change((state) => refused(state, error));
    return null;
  }
}

/** The server's id of a message, which its turn learns only from the history. */
async function storedIdOf({ host, state }: ChatCore, sessionId: string, turnId: string): Promise<string> {
  const turn = state.turns.find(({ id }) => id === turnId);
  if (turn?.storedId) return turn.storedId;
  const listed = (turns: Turn[]) => turns.map(({ id, role, text }) => ({ id, role, content: text }));
  const stored = messagesToTurns(await host.client.messages(sessionId));
  const id = storedUserId(listed(state.turns), listed(stored), turnId);
  const found = stored.find(({ storedId }) => storedId === String(id));
  // As the server would say. Somebody may have written the same words since.
  if (id === null || isElsewhere(turn?.fromDevice, found?.fromDevice))
    throw new OstrelApiError(409, 'not_rewindable', SENTENCES.cantEdit);
  return String(id);
}
