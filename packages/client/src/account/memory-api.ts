// What the assistant remembers about the user, and the skills that it has learned.

import type { ExportFormat, FactMeta, ImportResult, ResetScope } from '@ruvo/protocol/memory/memory-records';
import { qs } from '../calls/query-string';
import { del, patch, post } from '../calls/request-options';
import type { ApiRequest, RequestOptions } from '../client-options';
import { KNOW } from '../constants';
import {
  readArchive,
  readHits,
  readLeaf,
  readOverview,
  readReview,
  readSkills,
  readTopic,
} from './read-memory';

/**
 * `MemoryDomain` builds the same two prefixes and sends the same requests, so a changed route or
 * body field concerns both places.
 */
const MEMORY = `${KNOW}/memory`;
const SKILLS = `${KNOW}/skills`;

/**
 * Most methods wait for the answer and pass it through a reader from `read-memory`, which is why
 * they are `async` and declare no return type: it follows from the reader. Those typed
 * `Promise<unknown>` hand the answer on as it came. `download` is separate from `edge` because an
 * export has to reach the caller as a whole `Response`.
 */
export const memoryApi = (edge: ApiRequest, download: (path: string) => Promise<Response>) => ({
  async memory() {
    return readOverview(await edge(MEMORY));
  },

  async memoryNode(path: string) {
    return readTopic(await edge(`${MEMORY}/node${qs({ path })}`));
  },

  async memorySearch(query: string) {
    return readHits(await edge(`${MEMORY}/search${qs({ q: query })}`));
  },

  // The answer is read as a topic, as with the other fact edits, so the caller can show the result
  // without asking for the node again.
  async addMemoryFact(path: string, text: string) {
    return readTopic(await edge(`${MEMORY}/fact`, post({ path, text })));
  },

  // A live fact is found by its topic's path and its wording, not by an id, so `text` must be the
  // present wording. Changing "Likes tea" to "Likes coffee" sends the first as `text` and the
  // second as `new_text`.
  async editMemoryFact(path: string, text: string, newText: string) {
    return readTopic(await edge(`${MEMORY}/fact`, patch({ path, text, new_text: newText })));
  },

  async deleteMemoryFact(path: string, text: string, options: RequestOptions = {}) {
    // The caller's options come last and win over those of `del`. That suits an abort signal, but
    // a `body` among them would replace the path and text that name the fact.
    return readTopic(await edge(`${MEMORY}/fact`, { ...del({ path, text }), ...options }));
  },

  async setMemoryFactMeta(path: string, text: string, meta: FactMeta) {
    // The meta fields lie flat beside `path` and `text`, not in an object of their own.
    return readTopic(await edge(`${MEMORY}/fact/meta`, patch({ path, text, ...meta })));
  },

  // Gives back no topic, unlike the edits above: a caller that shows the old or the new topic has
  // to read it again with `memoryNode`.
  moveMemoryFact(path: string, text: string, toPath: string): Promise<unknown> {
    return edge(`${MEMORY}/fact/move`, post({ path, text, to_path: toPath }));
  },

  async memoryArchive() {
    return readArchive(await edge(`${MEMORY}/archive`));
  },

  // An archived fact is named by its id, unlike a live one. The answer is read as the archive, so
  // the topic that holds the fact has to be fetched separately.
  async restoreArchivedFact(id: string) {
    return readArchive(await edge(`${MEMORY}/archive/restore`, post({ id })));
  },

  async deleteArchivedFact(id: string) {
    return readArchive(await edge(`${MEMORY}/archive`, del({ id })));
  },

  async setMemorySummary(path: string, summary: string) {
    return readTopic(await edge(`${MEMORY}/node`, patch({ path, summary })));
  },

  // The path goes in the query here, whereas `deleteMemoryFact` names its target in the body.
  deleteMemoryNode(path: string): Promise<unknown> {
    return edge(`${MEMORY}/node${qs({ path })}`, del());
  },

  moveMemoryNode(path: string, toPath: string): Promise<unknown> {
    return edge(`${MEMORY}/move`, post({ path, to_path: toPath }));
  },

  mergeMemoryNode(path: string, into: string): Promise<unknown> {
    return edge(`${MEMORY}/merge`, post({ path, into }));
  },

  /** The answer itself: the caller saves its body. */
  exportMemory(format: ExportFormat): Promise<Response> {
    return download(`${MEMORY}/export${qs({ format })}`);
  },

  importMemory(document: object): Promise<ImportResult> {
    return edge(`${MEMORY}/import`, post(document));
  },

  async memoryReview() {
    return readReview(await edge(`${MEMORY}/review`));
  },

  async startMemoryReview() {
    return readReview(await edge(`${MEMORY}/review`, post()));
  },

  // Both lists are sent every time; without a second argument `dismiss` goes out as an empty list.
  async applyMemoryReview(approve: string[], dismiss: string[] = []) {
    return readReview(await edge(`${MEMORY}/review/apply`, post({ approve, dismiss })));
  },

  async snoozeMemoryReview(days = 30) {
    return readReview(await edge(`${MEMORY}/review/snooze`, post({ days })));
  },

  async swapMemoryReview(id: string) {
    return readReview(await edge(`${MEMORY}/review/swap`, post({ id })));
  },

  resetMemory(scope: ResetScope): Promise<unknown> {
    // The confirming word is fixed here and goes with every call, so it proves nothing about the
    // user's consent. Whoever calls this has to ask first.
    return edge(`${MEMORY}/reset`, post({ scope, confirm: 'RESET' }));
  },

  undoMemoryReset(id: string): Promise<unknown> {
    return edge(`${MEMORY}/reset/undo`, post({ id }));
  },

  async skillsTree() {
    return readSkills(await edge(`${SKILLS}/tree`));
  },

  async skillLeaf(path: string) {
    return readLeaf(await edge(`${SKILLS}/leaf${qs({ path })}`));
  },

  // Only the body can be changed here; another path takes `moveSkillLeaf`, and the lock has its
  // own call.
  async updateSkillLeaf(path: string, fields: { body: string }) {
    return readLeaf(await edge(`${SKILLS}/leaf`, patch({ path, ...fields })));
  },

  moveSkillLeaf(path: string, toPath: string): Promise<unknown> {
    return edge(`${SKILLS}/move`, post({ path, to_path: toPath }));
  },

  deleteSkillLeaf(path: string): Promise<unknown> {
    return edge(`${SKILLS}/leaf${qs({ path })}`, del());
  },

  async revertSkillLeaf(path: string) {
    return readLeaf(await edge(`${SKILLS}/revert`, post({ path })));
  },

  // Sends the state that is wanted instead of flipping the present one, so the same call locks and
  // unlocks, and repeating it asks for the same result.
  async lockSkillLeaf(path: string, locked: boolean) {
    return readLeaf(await edge(`${SKILLS}/lock`, post({ path, locked })));
  },
});
