// What is chosen for a chat, its approval mode and model tier, holds for every message that is written after that, even
// when the chat doesn't exist yet or the server can't be reached: the messages carry it until the server knows.

import { transient } from '@ruvo/client/calls/errors';
import { abortableSleep } from '@ruvo/client/streams/abortable-sleep';
import type { Taken } from '#/state/outbox/outbox-delivery';
import { newEntry, type Opening, type OutboxEntry, sameChoice } from '#/state/outbox/outbox-rules';
import type { ChatCore } from './chat-core';
import { type ChatState, RETRY_MS, unsentIn } from './chat-state';

export type Choice = Omit<Opening, 'id'>;

const NO_TIER = 'The model you chose isn’t available right now, so Ruvo answers without it.';

/** What was chosen, here or before the app was closed, while the server may not know it. */
export const untold = ({ opening, waiting }: ChatState): Opening | undefined =>
  opening ?? waiting.findLast((message) => message.opening)?.opening;

/** How the chat is set apart from others, for one that goes on from here. */
export async function ownChoice(core: ChatCore, sessionId: string): Promise<Choice> {
  const { client } = core.host;
  const chosen = untold(core.state);
  const [{ sessionMode }, { choice }] = await core.inTime(async () => {
    // It may not count any more.
    if (chosen) await tellChoice(core, sessionId, chosen);
    return Promise.all([client.approvalState(sessionId), client.sessionModel(sessionId)]);
  });
  return { ...(sessionMode && { approvalMode: sessionMode }), ...(choice && { modelTier: choice }) };
}

/** What a message that is written now carries. A chat that doesn't exist yet is known by it. */
const openingOf = ({ names, state }: ChatCore): Opening | undefined =>
  untold(state) ?? (state.sessionId ? undefined : { id: names[0] ?? '', draft: unsentIn(state) });

/** A message of the chat as the outbox keeps it. */
export const newMessage = (
  core: ChatCore,
  message: Pick<OutboxEntry, 'id' | 'text' | 'files' | 'metadata' | 'steer' | 'replaces'>,
) =>
  newEntry({
    ...message,
    sessionId: core.state.sessionId,
    opening: openingOf(core),
    now: core.host.clock.now(),
  });

/**
 * Settles when the server knows the choice, which a run that goes on follows as well. False when it refuses, or the chat has
 * been set to ask more since, and everything stays as it was.
 */
export async function choose(core: ChatCore, choice: Choice): Promise<boolean> {
  const { clock, delivery } = core.host;
  const { sessionId } = core.state;
  const before = openingOf(core);
  // What was chosen before, and the server doesn't know yet, was made from the mode that the chat has there.
  const { seenMode } = before?.approvalMode === undefined ? choice : before;
  const opening: Opening = { id: core.names[0] ?? '', ...before, ...choice, seenMode };
  remember(core, opening);
  if (!sessionId) return true;
  for (;;) {
    try {
      const taken = await tellChoice(core, sessionId, opening);
      return taken.mode && taken.tier;
    } catch (error) {
      if (!transient(error)) {
        if (core.state.opening === opening) remember(core, before ?? null);
        return false;
      }
    }
    await abortableSleep(RETRY_MS, undefined, clock);
    // Chosen anew since, or told along with a message. A later choice that was refused has brought it back.
    const isBack = !core.closed && core.state.opening === opening;
    if (!isBack && !sameChoice(delivery.untoldChoice(sessionId), opening)) return true;
  }
}

function remember(core: ChatCore, opening: Opening | null) {
  core.change((state) => ({ ...state, opening }));
  for (const name of core.names) void core.host.outbox.choose(name, opening);
}

export async function tellChoice(core: ChatCore, sessionId: string, opening: Opening): Promise<Taken> {
  const { delivery, outbox } = core.host;
  const taken = await delivery.openSession(sessionId, opening);
  void outbox.markOpened(sessionId, opening);
  core.change((state) => ({
    ...state,
    opening: sameChoice(state.opening, opening) ? null : state.opening,
    error: taken.tier ? state.error : NO_TIER,
  }));
  return taken;
}
