import { del, patch, path, post, put } from '../calls/request-options';
import type { ApiRequest } from '../client-options';

/** Coding projects, with their repositories, memory, approvals and chats. Records pass through as the server has them. */
export const projectsApi = (api: ApiRequest) => ({
  list: (archived = false) => api(`/v1/projects${archived ? '?archived=1' : ''}`),
  create: (body: object) => api('/v1/projects', post(body)),
  get: (id: string) => api(path`/v1/projects/${id}`),
  patch: (id: string, body: object) => api(path`/v1/projects/${id}`, patch(body)),
  remove: (id: string) => api(path`/v1/projects/${id}`, del()),
  addRepo: (id: string, body: object) => api(path`/v1/projects/${id}/repos`, post(body)),
  removeRepo: (id: string, repo: string) => api(path`/v1/projects/${id}/repos/${repo}`, del()),
  memory: (id: string) => api(path`/v1/projects/${id}/memory`),
  putMemory: (id: string, text: string, expectedVersion: number) =>
    api(path`/v1/projects/${id}/memory`, put({ text, expectedVersion })),
  detectMemory: (id: string, text: string) => api(path`/v1/projects/${id}/memory/detect`, post({ text })),
  approvals: (id: string) => api(path`/v1/projects/${id}/approvals`),
  addApproval: (id: string, body: object) => api(path`/v1/projects/${id}/approvals`, post(body)),
  removeApproval: (id: string, approval: string) =>
    api(path`/v1/projects/${id}/approvals/${approval}`, del()),
  chats: (id: string) => api(path`/v1/projects/${id}/chats`),
  setSessionProject: (chat: string, body: object) => api(path`/v1/sessions/${chat}/project`, put(body)),
  recordWorktree: (id: string, chat: string, body: object) =>
    api(path`/v1/projects/${id}/chats/${chat}/worktree`, put(body)),
  importGithub: (body: object) => api('/v1/projects/import-github', post(body)),
  cloneResult: (id: string, body: object) => api(path`/v1/projects/${id}/clone-result`, post(body)),
});
