// The workspaces, and what people do to them. Each change fails when nothing comes of it.

import type { Workspace, WorkspaceBrief } from '@ruvo/client/account/workspace-types';
import { applyWorkspaceDeleted } from '@ruvo/client/chats/session-activity';
import { cutText } from '@ruvo/protocol/values/cut-text';
import { recordOf } from '@ruvo/protocol/values/json-record';
import { tellFailure, tellLost } from '#/features/time/tell-failure';
import { accountSignal } from '#/state/account/account-signal';
import { setState } from '#/state/account/account-store';
import { ostrel } from '#/state/connection/ostrel';
import { refreshSessions } from '#/state/lifecycle/account-loads';
import { createRecords } from '#/state/records/create-records';
import { forgetWritten, noteSaved, writtenAt } from '#/state/records/useWritten';
import { isWhole, type KnownWorkspace, readWorkspace } from './read-workspace';
import { soon } from './soon';
import { sortWorkspaces } from './workspace-lists';
import { type BriefTexts, briefTexts } from './written-brief';

export const workspaces = createRecords<KnownWorkspace>({
  name: 'workspaces',
  parse: readWorkspace,
  merge: (workspace, { brief, briefVersion, todos, log }) => ({
    brief,
    briefVersion,
    todos,
    log,
    ...workspace,
  }),
  async load(run) {
    const asked = workspaces.moment();
    const listed = await ostrel.workspaces();
    if (run.aborted) return;
    workspaces.take(listed, asked, () => false);
    // The list leaves out what is archived, which may have happened elsewhere.
    const ids = new Set(listed.map((workspace) => recordOf(workspace).id));
    for (const { id, archived } of workspaces.get().rows.values()) {
      if (!archived && !ids.has(id)) workspaces.hearOf(id);
    }
  },
  loadOne: (id) => ostrel.workspace(id),
  onLost: tellLost,
});

const inOrder = ({ rows }: { rows: ReadonlyMap<string, Workspace> }) => sortWorkspaces([...rows.values()]);

/** As far as they are known, in their order. */
export const useWorkspaces = (): Workspace[] => workspaces.use(inOrder);

// The chats' labels follow their workspaces.
workspaces.subscribe(({ rows }, before) => {
  if (rows === before.rows || accountSignal().aborted) return;
  const gone = [...before.rows.keys()].filter((id) => !rows.has(id));
  setState(({ sessions }) => {
    const left = gone.reduce(applyWorkspaceDeleted, sessions);
    const labelled = left.map((row) => {
      const label = row.workspace;
      const { name, emoji, color } = rows.get(label?.id ?? '') ?? {};
      if (!label || !name || (label.name === name && label.emoji === emoji && label.color === color))
        return row;
      return { ...row, workspace: { ...label, name, emoji, color } };
    });
    return labelled.some((row, index) => row !== sessions[index]) ? { sessions: labelled } : {};
  });
});

type WorkspacePatch = Partial<
  Pick<Workspace, 'name' | 'emoji' | 'color' | 'status' | 'pinned' | 'archived' | 'goal'>
>;

/** Where somebody writes what a workspace is for. */
export const goalKey = (id: string) => `goal ${id}`;
/** Where they write its brief. */
export const briefKey = (id: string) => `brief ${id}`;

export const updateWorkspace = workspaces.change<WorkspacePatch>('update', {
  apply: (workspace, patch) => ({ ...workspace, ...patch }),
  send: (id, patch) => ostrel.updateWorkspace(id, patch),
  isWritten: ({ name }) => name !== undefined,
  outlives: true,
  onDone: ({ goal }, id) => goal !== undefined && noteSaved(goalKey(id), goal),
});

export const GOAL_MAX = 500;
export const goalOf = (written: string) => cutText(written.trim(), GOAL_MAX);

/** Who goes on without saving what they wrote means it all the same. */
export async function saveWrittenGoal(workspace: Workspace) {
  const goal = goalOf(writtenAt<string>(goalKey(workspace.id)) ?? '');
  if (goal && goal !== workspace.goal) await soon(updateWorkspace(workspace, { goal }), tellFailure);
}

/** Where somebody writes its next step. */
export const stepKey = (id: string) => `step ${id}`;

/** What somebody has written for a workspace and not saved. */
export function writtenFor(id: string): string {
  const brief = Object.values(writtenAt<BriefTexts>(briefKey(id)) ?? {});
  const [goal, step] = [goalKey(id), stepKey(id)].map((key) => writtenAt<string>(key));
  return [goal, ...brief, step].filter((text) => text?.trim()).join('\n\n');
}

export function forgetWrittenFor(id: string) {
  for (const key of [goalKey(id), briefKey(id), stepKey(id)]) forgetWritten(key);
}

interface WrittenBrief {
  brief: WorkspaceBrief;
  /** The one that its writer has seen. */
  version: number;
}

/** Fails with a conflict when there is a newer one. */
export const saveBrief = workspaces.change<WrittenBrief>('brief', {
  apply: (workspace, { brief, version }) =>
    isWhole(workspace) ? { ...workspace, brief, briefVersion: version + 1 } : workspace,
  about: ({ brief }) => brief,
  send: (id, { brief, version }) => ostrel.setWorkspaceBrief(id, brief, version),
  outlives: true,
  onDone: ({ brief }, id) => noteSaved(briefKey(id), briefTexts(brief)),
});

const remove = workspaces.change<object>('remove', {
  apply: () => null,
  /** Who deletes it has seen this of it. */
  about: ({ name, goal, brief }) => [name, goal, brief],
  send: (id) => ostrel.deleteWorkspace(id),
  outlives: true,
});

/** Whoever deletes one gives up what they were writing for it, too. */
const deletedHere = new Set<string>();
export const isDeletedHere = (id: string) => deletedHere.has(id);

export async function deleteWorkspace(workspace: Workspace) {
  const { id } = workspace;
  deletedHere.add(id);
  try {
    await remove(workspace, {});
    forgetWrittenFor(id);
  } catch (error) {
    deletedHere.delete(id);
    // Its chats have lost their labels.
    void refreshSessions();
    throw error;
  }
}
