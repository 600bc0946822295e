// Named groups of chats around one task, each with a brief, next steps and a log.

import { z } from 'zod';
import type { App, Call } from '../app';
import { chatsOf } from '../chat';
import { chatIn } from '../chat-in';
import { readBody } from '../read-body';
import { notFound, Refusal } from '../refusal';
import { labelOf, place, Workspace, workspacesOf } from './workspace';

const Emoji = z.string().max(16).nullable();
/**
 * Trims before it measures, so a name of blanks is refused and the limit of 80 applies to what
 * remains.
 */
const Name = z.string().trim().min(1).max(80);

const Created = z.object({ name: Name, emoji: Emoji.optional(), sessionIds: z.array(z.string()).optional() });

const Changes = z
  .object({
    name: Name,
    emoji: Emoji,
    color: z.string().nullable(),
    status: z.enum(['active', 'paused', 'done']),
    pinned: z.boolean(),
    archived: z.boolean(),
    goal: z.string().max(500),
  })
  .partial();

const Line = z.string().min(1).max(200);
const Brief = z.object({
  summary: z.string().max(800),
  done: z.array(Line).max(30),
  facts: z.array(Line).max(20),
});

export function workspaces(app: App) {
  // Stands around those who keep the todos.
  app.use('/v1/todos/*', async (c, next) => {
    const all = [...workspacesOf(c.var.account).values()];
    const before = all.map(({ todos }) => JSON.stringify(todos));
    await next();
    for (const [index, workspace] of all.entries()) {
      if (JSON.stringify(workspace.todos) !== before[index]) workspace.announce();
    }
  });

  app.get('/v1/workspaces', (c) => {
    const all = [...workspacesOf(c.var.account).values()].map(({ summary }) => summary);
    // Any non-empty value adds the archived ones to the rest; it doesn't select them alone.
    const listed = c.req.query('archived') ? all : all.filter(({ archived }) => !archived);
    return c.json({ workspaces: listed.sort((a, b) => b.lastActiveAt - a.lastActiveAt) });
  });

  app.post('/v1/workspaces', async (c) => {
    const { account } = c.var;
    const { name, emoji, sessionIds = [] } = await readBody(c, Created);
    const workspace = new Workspace(account, { name, emoji: emoji ?? undefined });
    for (const id of sessionIds) {
      const chat = chatsOf(account).get(id);
      // Unknown ids are skipped.
      if (chat) place(chat, workspace);
    }
    // Needed for a workspace without chats, since place announces only when there is a chat to put
    // in.
    workspace.announce();
    return c.json({ workspace: workspace.detail });
  });

  app.get('/v1/workspaces/:id', (c) => c.json({ workspace: workspaceIn(c).detail }));

  app.patch('/v1/workspaces/:id', async (c) => {
    const workspace = workspaceIn(c);
    const changes = Object.entries(await readBody(c, Changes)).map(([key, value]) => [
      key,
      value ?? undefined,
    ]);
    // Keys that weren't sent are absent and stay as they are. A null has become undefined, so it
    // clears the field: emoji null removes the emoji and leaves the color.
    Object.assign(workspace.fields, Object.fromEntries(changes));
    return changed(c, workspace);
  });

  app.delete('/v1/workspaces/:id', (c) => {
    const { id, account } = workspaceIn(c);
    // Only takes it out of the account's map; its chats remain, and labelOf gives them null from
    // now on.
    workspacesOf(account).delete(id);
    account.announce('workspace.deleted', { workspaceId: id });
    return c.body(null, 204);
  });

  app.put('/v1/workspaces/:id/brief', async (c) => {
    const workspace = workspaceIn(c);
    const record = z.object({ brief: Brief, expectedVersion: z.int().optional() });
    // Whoever sends no version overwrites whatever is there. Otherwise, of two who both read
    // version 3, the first raises it to 4 and the second is refused.
    const { brief, expectedVersion = workspace.briefVersion } = await readBody(c, record);
    if (expectedVersion !== workspace.briefVersion) {
      throw new Refusal(409, 'version_conflict', 'The brief has changed since then.');
    }
    rewriteBrief(workspace, brief);
    return c.json({ workspace: workspace.detail });
  });

  app.put('/v1/sessions/:id/workspace', async (c) => {
    const chat = chatIn(c);
    const { workspaceId } = await readBody(c, z.object({ workspaceId: z.string().nullable() }));
    // Null takes the chat out of its workspace, whereas undefined means that the id is unknown.
    const workspace = workspaceId === null ? null : workspacesOf(chat.account).get(workspaceId);
    if (workspace === undefined) throw notFound('workspace');
    place(chat, workspace);
    return c.json({ workspace: labelOf(chat) });
  });
}

/** As its owner does it, or the assistant. */
export function rewriteBrief(workspace: Workspace, brief: Workspace['brief']) {
  workspace.brief = brief;
  // Raised before the announcement and the answer, so that the detail returned carries the version
  // to expect next time.
  workspace.briefVersion += 1;
  workspace.announce();
}

function workspaceIn(c: Call): Workspace {
  const workspace = workspacesOf(c.var.account).get(c.req.param('id') ?? '');
  if (!workspace) throw notFound('workspace');
  return workspace;
}

function changed(c: Call, workspace: Workspace) {
  // Has to precede the announcement, whose summary derives lastActiveAt from it.
  workspace.changedAt = Date.now();
  workspace.announce();
  return c.json({ workspace: workspace.detail });
}
