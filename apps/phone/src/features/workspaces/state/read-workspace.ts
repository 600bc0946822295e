/*
 * Turns an untyped value into a workspace, or into null when its id or name isn't text. Whether a
 * brief is there tells a whole workspace from a mere summary, and the type guard here relies on
 * that.
 */
import type {
  Workspace,
  WorkspaceDetail,
  WorkspaceLogEntry,
  WorkspaceTodo,
} from '@ruvo/client/account/workspace-types';
import { isPlainRecord, isText, listOf, recordOf, textOf } from '@ruvo/protocol/values/json-record';

/** A workspace as far as it is known: lists and events tell no more than its summary. */
export type KnownWorkspace = Workspace & Partial<WorkspaceDetail>;

export const isWhole = (workspace: KnownWorkspace): workspace is WorkspaceDetail =>
  workspace.brief !== undefined;

const PLAIN = {
  kind: 'general',
  status: 'active',
  pinned: false,
  archived: false,
  goal: '',
  lastActiveAt: 0,
  sessionCount: 0,
  openTodos: 0,
};

export function readWorkspace(value: unknown): KnownWorkspace | null {
  const { brief, briefVersion, todos, log, ...summary } = recordOf(value);
  if (!isText(summary.id) || !isText(summary.name)) return null;
  const detail = isPlainRecord(brief) && {
    brief: {
      summary: textOf(brief.summary),
      done: listOf(brief.done).filter(isText),
      facts: listOf(brief.facts).filter(isText),
    },
    briefVersion,
    todos: listOf(todos).filter((todo) => isText(recordOf(todo).id)) as WorkspaceTodo[],
    log: listOf(log).flatMap((entry): WorkspaceLogEntry[] => {
      const { sessionId, next } = recordOf(entry);
      return isText(sessionId)
        ? [{ ...(entry as WorkspaceLogEntry), next: listOf(next).filter(isText) }]
        : [];
    }),
  };
  // Later spreads win: a field sent as null still replaces its default.
  return { ...PLAIN, ...summary, ...detail } as KnownWorkspace;
}
