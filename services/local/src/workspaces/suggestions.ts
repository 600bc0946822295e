// The service's proposals to put a chat into a workspace. Here a test decides what is proposed.

import type { WorkspaceSuggestion } from '@ruvo/client/account/workspace-types';
import { z } from 'zod';
import type { App } from '../app';
import { type Chat, chatsOf } from '../chat';
import { chatIn } from '../chat-in';
import { ownState } from '../own-state';
import { notFound } from '../refusal';
import type { Account } from '../world';
import { place, Workspace, workspacesOf } from './workspace';

/**
 * Keeps at most one proposal per chat, under its session id, and works out what it means only when
 * it is announced, listed or accepted. A proposal carries just a name, so a workspace that has
 * come to bear that name meanwhile is used instead of a new one. Accepting places the chats and
 * drops the proposal, while dismissing only drops it.
 */
export const Proposal = z.object({
  sessionId: z.string(),
  /** Of an existing workspace, or else of a new one. */
  name: z.string(),
  emoji: z.string().optional(),
  relatedSessionIds: z.array(z.string()).optional(),
});

const proposalsOf = ownState((_account: Account) => new Map<string, z.infer<typeof Proposal>>());

/**
 * Compares names exactly, including case. If several workspaces share the name, the one registered
 * first wins.
 */
const named = (account: Account, name: string) =>
  [...workspacesOf(account).values()].find(({ fields }) => fields.name === name);

function suggestionFor(account: Account, { name, emoji, ...rest }: z.infer<typeof Proposal>) {
  const known = named(account, name);
  const workspace = known ? { workspace: known.summary } : { newName: name, newEmoji: emoji };
  return { ...rest, ...workspace } satisfies WorkspaceSuggestion;
}

export function propose(account: Account, proposal: z.infer<typeof Proposal>) {
  // A later proposal for the same chat replaces the earlier one.
  proposalsOf(account).set(proposal.sessionId, proposal);
  account.announce('workspace.suggestion', { suggestion: suggestionFor(account, proposal) });
}

/** The service puts the chat there without asking. */
export function fileChat(chat: Chat, name: string) {
  // The last argument marks who placed the chat, where an accepted proposal keeps the default
  // 'user'.
  place(chat, named(chat.account, name) ?? new Workspace(chat.account, { name }), 'ruvo');
}

export function suggestions(app: App) {
  app.get('/v1/workspace-suggestions', (c) => {
    const { account } = c.var;
    const session = c.req.query('session');
    const proposals = [...proposalsOf(account).values()];
    // Without a session, or with an empty one, all proposals are listed.
    const asked = session ? proposals.filter(({ sessionId }) => sessionId === session) : proposals;
    return c.json({ suggestions: asked.map((proposal) => suggestionFor(account, proposal)) });
  });

  app.post('/v1/workspace-suggestions/:id/accept', (c) => {
    const chat = chatIn(c);
    const { account } = chat;
    const proposal = proposalsOf(account).get(chat.id);
    if (!proposal) throw notFound('suggestion');
    const { name, emoji, relatedSessionIds = [] } = proposal;
    const workspace = named(account, name) ?? new Workspace(account, { name, emoji });
    for (const id of [chat.id, ...relatedSessionIds]) {
      const other = chatsOf(account).get(id);
      // Related ids that match no chat of the account are skipped, so the others still get their
      // place.
      if (other) place(other, workspace);
    }
    proposalsOf(account).delete(chat.id);
    return c.json({ workspace: workspace.detail });
  });

  app.post('/v1/workspace-suggestions/:id/dismiss', (c) => {
    // Deleting an unknown id does nothing, so dismissing twice answers 204 both times, whereas
    // accepting twice ends in notFound.
    proposalsOf(c.var.account).delete(c.req.param('id'));
    return c.body(null, 204);
  });
}
