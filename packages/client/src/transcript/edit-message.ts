// Going back to a message that was sent, to write it anew: the server takes the chat back to before it.

export function messagesBefore<Item extends { id: string }>(list: Item[], id: string): Item[] {
  const at = list.findIndex((item) => item.id === id);
  return at === -1 ? list : list.slice(0, at);
}

interface ListedMessage {
  id: string;
  role: string;
  content: string;
}

/**
 * The server's id of a message that the user sent. A turn that was never reloaded doesn't know it: then it is the id
 * of the stored message at the same place, counted from the end, if that says the same.
 */
export function storedUserId(local: ListedMessage[], stored: ListedMessage[], turnId: string): number | null {
  if (/^\d+$/.test(turnId)) return Number(turnId);
  const isFromUser = ({ role }: ListedMessage) => role === 'user';
  const sent = local.filter(isFromUser);
  const at = sent.findIndex(({ id }) => id === turnId);
  if (at === -1) return null;
  const match = stored.filter(isFromUser).at(at - sent.length);
  return match && match.content === sent[at]?.content && /^\d+$/.test(match.id) ? Number(match.id) : null;
}

type EditRefusal = 'busy' | 'helpersBusy' | 'cantEdit';

const REFUSALS = new Map<string, EditRefusal>([
  ['run_active', 'busy'],
  ['helpers_running', 'helpersBusy'],
  ['not_rewindable', 'cantEdit'],
]);

/** Why the server refuses an edit, for those of its error codes that have a sentence of their own. */
export const editRefusal = (code: string): EditRefusal | undefined => REFUSALS.get(code);
