/*
 * Ties the chat to the life of the app: it starts settling the drafts, then registers what has to
 * happen when a run is done, on the first load, when a draft moves and on sign-out.
 */
import { setFirstMessage } from '#/state/chats/first-message';
import { flushNow } from '#/state/lifecycle/outbox-flusher';
import { onDraftMove, settleDrafts } from '#/state/outbox/drafts';
import { outbox } from '#/state/outbox/outbox';
import { onAccountEvent, onFirstLoad, onSignOut } from '#/state/registries';
import { takeScanDraft } from '#/state/scan-draft';
import { moveCutOff, resumeUploads } from './attachments/cut-off-uploads';
import { endUploads } from './attachments/uploads';
import { closeChats } from './engine/open-chats';

export function enrolChat() {
  // Not awaited, so the handlers below are registered without waiting for it.
  void settleDrafts();
  // What was written for the run, in a chat that nobody looks at any more, waits no longer.
  onAccountEvent('run_done', () => outbox.all().length > 0 && outbox.wake().then(flushNow));
  onFirstLoad(() => resumeUploads());
  onDraftMove((move) => moveCutOff(move));
  onSignOut(closeChats);
  onSignOut(() => setFirstMessage(null));
  onSignOut(() => endUploads());
  onSignOut(() => takeScanDraft());
}
