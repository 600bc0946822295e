// What a company knows: spaces of documents, answers from them, and what is shared too widely.

import type { KnowledgeAnswer, KnowledgeHit, Space } from '@ruvo/protocol/organization/work-records';
import { isText, listOf, recordOf } from '@ruvo/protocol/values/json-record';
import { nonsense } from '../calls/errors';
import { query } from '../calls/query-string';
import { readRows } from '../calls/read-rows';
import { del, patch, path, post, put } from '../calls/request-options';
import { WAKING_LIMIT_MS } from '../calls/time-limit';
import type { OrgCalls } from './org-calls';
import { readSpace } from './read-rows';

/**
 * `search` and `answer` spread these members into the request body beside their own text, so the
 * names here are the names that get sent.
 */
interface Asked {
  /** All that the reader may open, when left out. */
  spaceIds?: string[];
  /**
   * Passed on as given, without a default or an upper bound.
   */
  limit?: number;
  channel?: string;
  audience?: string[];
}

/**
 * Two ways of reading run through this group. What uses `rows` gets the list under the given name
 * in the answer, and what uses `api` gets the answer as it came. No method uses `this`, so
 * `createWorkApi` can spread them into one object with the other groups. That object is flat: a
 * method name that a later group also has would be replaced without a warning.
 */
export const knowledgeApi = ({ api, rows }: OrgCalls) => ({
  spaces(): Promise<Space[]> {
    // Of the lists here that come by `rows`, this one alone has a reader of its own. The others
    // take the default, which merely casts each row.
    return rows('/v1/spaces', 'spaces', readSpace);
  },

  /** The spaces that a member may read. */
  spaceIdsFor(userId: string): Promise<string[]> {
    // The ids are text by declaration only: without a reader, `rows` doesn't check them.
    return rows(path`/v1/spaces?for=${userId}`, 'spaceIds');
  },

  space(id: string): Promise<unknown> {
    return api(path`/v1/spaces/${id}`);
  },

  createSpace(body: object): Promise<unknown> {
    return api('/v1/spaces', post(body));
  },

  updateSpace(id: string, body: object): Promise<unknown> {
    return api(path`/v1/spaces/${id}`, patch(body));
  },

  spaceMembers(id: string): Promise<unknown[]> {
    return rows(path`/v1/spaces/${id}/members`, 'members');
  },

  async setSpaceMembers(id: string, members: object[]): Promise<unknown> {
    // The list is unwrapped but not read as one, which is why the result stays `unknown`. An
    // answer without `members` gives undefined.
    const answer = await api<{ members: unknown }>(path`/v1/spaces/${id}/members`, put({ members }));
    return answer.members;
  },

  // Sources and documents

  sources(spaceId: string): Promise<unknown[]> {
    return rows(path`/v1/spaces/${spaceId}/sources`, 'sources');
  },

  addSource(spaceId: string, body: object): Promise<unknown> {
    // The empty `config` stands before the spread, so a caller's own replaces it whole and nothing
    // is merged.
    return api(path`/v1/spaces/${spaceId}/sources`, post({ config: {}, ...body }));
  },

  syncSource(id: string): Promise<unknown> {
    return api(path`/v1/sources/${id}/sync`, post());
  },

  removeSource(id: string): Promise<unknown> {
    return api(path`/v1/sources/${id}`, del());
  },

  notionWebhook(id: string): Promise<unknown> {
    // The same address as in `confirmNotionWebhook`: without options it reads, with `post` it
    // confirms.
    return api(path`/v1/sources/${id}/webhook/notion`);
  },

  confirmNotionWebhook(id: string, verificationToken: string): Promise<unknown> {
    return api(path`/v1/sources/${id}/webhook/notion`, post({ verificationToken }));
  },

  rejectNotionWebhook(id: string, verificationToken: string): Promise<unknown> {
    return api(path`/v1/sources/${id}/webhook/notion/reject`, post({ verificationToken }));
  },

  uploadFile(spaceId: string, body: object): Promise<unknown> {
    return api(path`/v1/spaces/${spaceId}/files`, post(body));
  },

  deleteDocument(id: string): Promise<unknown> {
    return api(path`/v1/knowledge/documents/${id}`, del());
  },

  // Questions

  async search(text: string, options: Asked = {}): Promise<KnowledgeHit[]> {
    // The time limit is added to what `post` returns and not to the object given to it, so it
    // steers the request and isn't a field of the question.
    const request = { ...post({ query: text, ...options }), limitMs: WAKING_LIMIT_MS };
    const { results } = recordOf(await api('/v1/knowledge/search', request));
    // `rows` can't serve here, since it calls `api` with a path alone and this search has to send
    // a body. The reader only casts: the fields of a hit aren't checked.
    return readRows(results, (hit) => hit as KnowledgeHit | null);
  },

  async answer(question: string, options: Asked = {}): Promise<KnowledgeAnswer> {
    const request = { ...post({ question, ...options }), limitMs: WAKING_LIMIT_MS };
    const answer = recordOf(await api('/v1/knowledge/answer', request));
    // The text is the one part that an answer can't do without, so its absence is an error. Absent
    // citations or hints are let through and become lists below.
    if (!isText(answer.answer_md)) throw nonsense();
    const { citations, restrictedHints } = answer;
    const lists = { citations: listOf(citations), restrictedHints: listOf(restrictedHints) };
    // `lists` comes last, so that the two read lists replace the raw members of the same name.
    // Whatever else the service sent is kept.
    return { ...answer, ...lists } as unknown as KnowledgeAnswer;
  },

  requestAccess(documentId: string, reason: string): Promise<unknown> {
    return api('/v1/knowledge/access-requests', post({ documentId, reason }));
  },

  accessRequests(): Promise<unknown> {
    return api('/v1/knowledge/access-requests');
  },

  decideAccess(id: string, approve: boolean): Promise<unknown> {
    // One address takes both outcomes: a refusal is sent as `approve: false`.
    return api(path`/v1/knowledge/access-requests/${id}/decide`, post({ approve }));
  },

  answers(status?: string): Promise<unknown[]> {
    return rows(`/v1/knowledge/answers${query({ status })}`, 'answers');
  },

  saveAnswer(body: object): Promise<unknown> {
    return api('/v1/knowledge/answers', post(body));
  },

  verifyAnswer(id: string, body: object = {}): Promise<unknown> {
    return api(path`/v1/knowledge/answers/${id}/verify`, post(body));
  },

  gaps(): Promise<unknown[]> {
    return rows('/v1/knowledge/gaps', 'gaps');
  },

  draftGap(id: string): Promise<unknown> {
    return api(path`/v1/knowledge/gaps/${id}/draft`, post());
  },

  conflicts(): Promise<unknown[]> {
    return rows('/v1/knowledge/conflicts', 'conflicts');
  },

  memories(scope?: string): Promise<unknown[]> {
    return rows(`/v1/knowledge/memories${query({ scope })}`, 'memories');
  },

  remember(body: object): Promise<unknown> {
    return api('/v1/knowledge/memories', post(body));
  },

  forget(id: string): Promise<unknown> {
    return api(path`/v1/knowledge/memories/${id}`, del());
  },

  // What is shared too widely

  scanExposure(sourceId: string): Promise<unknown> {
    // Shares its address with `scanExposureConnection`. Which of the two is meant shows only in
    // the name of the body's member.
    return api('/v1/exposure/scan', post({ sourceId }));
  },

  scanExposureConnection(connectionRef: string): Promise<unknown> {
    return api('/v1/exposure/scan', post({ connectionRef }));
  },

  exposureFindings(filter: object = {}): Promise<unknown[]> {
    return rows(`/v1/exposure/findings${query(filter)}`, 'findings');
  },

  exposureSummary(): Promise<unknown> {
    return api('/v1/exposure/summary');
  },

  fixExposure(id: string): Promise<unknown> {
    return api(path`/v1/exposure/findings/${id}/fix`, post());
  },

  ignoreExposure(id: string, reason?: string): Promise<unknown> {
    // An empty reason counts as none: `''` sends `{}`, just as leaving it out does.
    return api(path`/v1/exposure/findings/${id}/ignore`, post(reason ? { reason } : {}));
  },
});
