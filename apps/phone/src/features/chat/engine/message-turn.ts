import { fileKindOf } from '@ruvo/client/files/file-kinds';
import { userTurn } from '@ruvo/client/transcript/new-turns';
import type { SteerItem } from '@ruvo/client/transcript/steering';
import type { Turn } from '@ruvo/client/transcript/turns';
import { readMessage } from '@ruvo/client/transcript/user-message';
import type { OutboxEntry, StoredFile } from '#/state/outbox/outbox-rules';
import { steerOf } from '#/state/outbox/outbox-steers';

/** A message of this phone as a turn. One that continues another chat hides the summary that it carries. */
export function messageTurn({ id, text, files, createdAt }: OutboxEntry, fromDevice?: string | null): Turn {
  const { text: said, contextBefore } = readMessage(text);
  return {
    ...userTurn(
      said,
      files?.map(({ kind, ...file }) => file),
    ),
    id,
    sentAt: createdAt,
    ...(contextBefore && { contextBefore }),
    ...(fromDevice && { fromDevice }),
  };
}

/** The files that went with a message, to go with another one. */
export const filesOf = ({ attachments = [] }: Turn): StoredFile[] =>
  attachments.map(({ id, name, mime = '', size = 0, local }) => ({
    id,
    name,
    mime,
    size,
    kind: fileKindOf(name, mime),
    ...(local && { local }),
  }));

/**
 * Whether the message is shown beside the run that it was written for, and not in the conversation. `answers`: the
 * message that the run on screen answers.
 */
export const waitsForRun = ({ id, state, steer }: OutboxEntry, isLive: boolean, answers?: string): boolean =>
  steer !== undefined &&
  state === 'queued' &&
  id !== answers &&
  (isLive || steer.state !== 'queued' || steer.edit !== undefined);

/** Such a message as people see it there. Ruvo may have it, told to a run or as one that it answers. */
export const besideRun = (message: OutboxEntry): SteerItem[] =>
  steerOf(message).map((steer) => (message.unsure ? { ...steer, unsure: true } : steer));

/** The conversation with what waits in the outbox below it. A message that is being sent has its turn already. */
export function withWaiting(turns: Turn[], waiting: OutboxEntry[], fromDevice?: string | null): Turn[] {
  const failed = waiting.findIndex(({ state }) => state === 'failed');
  const more = waiting.flatMap((entry, index): Turn[] => {
    if (turns.some(({ id }) => id === entry.id)) return [];
    const delivery = entry.state === 'queued' && failed !== -1 && failed < index ? 'blocked' : entry.state;
    const error = delivery === 'failed' || delivery === 'queued' ? entry.lastError : undefined;
    const offered = delivery === 'failed' && entry.offeredMode && { offeredMode: entry.offeredMode };
    return [{ ...messageTurn(entry, fromDevice), delivery, ...(error && { error }), ...offered }];
  });
  return more.length > 0 ? [...turns, ...more] : turns;
}
