/*
 * Turns operations on workspaces, their briefs and the suggestions for them into requests through
 * the api function it is given. Most methods unwrap the answer, so that callers get the workspace
 * or the list itself. Nothing is kept between calls: whoever saves a brief has to pass the version
 * on from the workspace read before.
 */
import { del, listIn, patch, path, post, put } from '../calls/request-options';
import type { SessionWorkspace } from '../chats/session-rows';
import type { ApiRequest } from '../client-options';
import type { Workspace, WorkspaceBrief, WorkspaceDetail, WorkspaceSuggestion } from './workspace-types';

/**
 * The envelope around a single workspace, shared by the calls that read, create or change one.
 */
interface WorkspaceAnswer {
  workspace: WorkspaceDetail;
}

export const workspacesApi = (api: ApiRequest) => ({
  async workspaces({ archived }: { archived?: boolean } = {}): Promise<Workspace[]> {
    // False and undefined send the same request, without the parameter.
    const query = archived ? '?archived=1' : '';
    return (await api<{ workspaces: Workspace[] }>(`/v1/workspaces${query}`)).workspaces;
  },

  async workspace(id: string): Promise<WorkspaceDetail> {
    return (await api<WorkspaceAnswer>(path`/v1/workspaces/${id}`)).workspace;
  },

  async createWorkspace(fields: object): Promise<WorkspaceDetail> {
    return (await api<WorkspaceAnswer>('/v1/workspaces', post(fields))).workspace;
  },

  async updateWorkspace(id: string, fields: object): Promise<WorkspaceDetail> {
    return (await api<WorkspaceAnswer>(path`/v1/workspaces/${id}`, patch(fields))).workspace;
  },

  deleteWorkspace(id: string): Promise<unknown> {
    return api(path`/v1/workspaces/${id}`, del());
  },

  /** Fails with "version_conflict" when the brief has changed since that version. */
  async setWorkspaceBrief(
    id: string,
    brief: WorkspaceBrief,
    expectedVersion?: number,
  ): Promise<WorkspaceDetail> {
    // The expected version is the briefVersion of the WorkspaceDetail that the edit started from.
    // The answer carries the next one, so a second save should use the returned workspace, not the
    // old one.
    const request = put({ brief, expectedVersion });
    return (await api<WorkspaceAnswer>(path`/v1/workspaces/${id}/brief`, request)).workspace;
  },

  // Takes the number of the version to go back to, not the current one, and makes no check for
  // changes in between.
  async revertWorkspaceBrief(id: string, version: number): Promise<WorkspaceDetail> {
    const request = post({ version });
    return (await api<WorkspaceAnswer>(path`/v1/workspaces/${id}/brief/revert`, request)).workspace;
  },

  // The entries are passed on as unknown; just the list is taken out of the answer.
  async workspaceBriefVersions(id: string): Promise<unknown[]> {
    return listIn(await api(path`/v1/workspaces/${id}/brief/versions`), 'versions');
  },

  /** Null takes the chat out of its workspace. */
  setSessionWorkspace(
    sessionId: string,
    workspaceId: string | null,
  ): Promise<{ workspace: SessionWorkspace | null }> {
    return api(path`/v1/sessions/${sessionId}/workspace`, put({ workspaceId }));
  },

  async workspaceSuggestions(sessionId?: string): Promise<WorkspaceSuggestion[]> {
    // Without a chat, or with an empty id, the request names no session.
    const query = sessionId ? path`?session=${sessionId}` : '';
    return listIn(await api(`/v1/workspace-suggestions${query}`), 'suggestions');
  },

  async acceptWorkspaceSuggestion(id: string, fields: object = {}): Promise<WorkspaceDetail> {
    // The suggestion's own id goes into the path, and the fields are sent as the body, an empty
    // object by default.
    const answer = await api<WorkspaceAnswer>(path`/v1/workspace-suggestions/${id}/accept`, post(fields));
    return answer.workspace;
  },

  dismissWorkspaceSuggestion(id: string): Promise<unknown> {
    return api(path`/v1/workspace-suggestions/${id}/dismiss`, post());
  },
});
