// Moves a chat between workspaces, and says how that went.

import { toast } from '#/design/overlays/toast';
import { verbatim } from '#/design/text/verbatim';
import { doOrTell } from '#/features/shared/do-or-tell';
import { trf } from '#/i18n/lookup';
import { setSessionWorkspace } from './state/chat-moves';

/** Into the workspace of that id, or out of any. */
export const placeChat = (sessionId: string, workspaceId: string | null) =>
  doOrTell("Couldn't move this chat", () => setSessionWorkspace(sessionId, workspaceId));

export async function moveChat(sessionId: string, { id, name }: { id: string; name: string }) {
  if (await placeChat(sessionId, id)) toast(verbatim(trf('Moved to {name}', { name })));
}

export async function takeOut(sessionId: string, name: string) {
  if (await placeChat(sessionId, null)) toast(verbatim(trf('Removed from {name}', { name })));
}
