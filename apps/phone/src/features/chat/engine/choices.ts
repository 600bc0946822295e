// What is chosen for a chat, its approval mode and model tier, holds for every message that is written after that, even
// when the chat doesn't exist yet or the server can't be reached: the messages carry it until the server knows.

import { transient } from '#/state/outbox-delivery';
import type { Opening } from '#/state/outbox-rules';
import type { ChatCore } from './chat-core';

export type Choice = Pick<Opening, 'approvalMode' | 'modelTier'>;

/** False when the server refuses, and everything stays as it was. */
export async function choose(core: ChatCore, choice: Choice): Promise<boolean> {
  const { opening: before, sessionId } = core.state;
  const opening: Opening = { id: core.names[0] ?? '', ...before, ...choice };
  remember(core, opening);
  if (!sessionId) return true;
  try {
    await tellChoice(core, sessionId, opening);
    return true;
  } catch (error) {
    if (transient(error)) return true;
    if (core.state.opening === opening) remember(core, before);
    return false;
  }
}

function remember(core: ChatCore, opening: Opening | null) {
  core.change((state) => ({ ...state, opening }));
  for (const name of core.names) void core.host.outbox.choose(name, opening);
}

export async function tellChoice(core: ChatCore, sessionId: string, opening: Opening) {
  const { delivery } = core.host;
  await delivery.openSession(sessionId, opening);
  void delivery.outbox.markOpened(sessionId, opening);
  const { approvalMode, modelTier } = core.state.opening ?? {};
  if (approvalMode !== opening.approvalMode || modelTier !== opening.modelTier) return;
  core.change((state) => ({ ...state, opening: null }));
}
