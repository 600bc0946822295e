// What the assistant remembers about the user, and the skills that it has learned.

import type {
  ArchivedFact,
  ExportFormat,
  FactMeta,
  ImportResult,
  MemoryHit,
  MemoryNode,
  MemoryOverview,
  MemoryReviewStatus,
  ResetScope,
} from '@ruvo/protocol/memory/memory-records';
import type { SkillLeaf, SkillsOverview } from '@ruvo/protocol/memory/skill-records';
import { qs } from '../calls/query-string';
import { del, patch, post } from '../calls/request-options';
import { ChatRuns } from '../chats/chat-runs';
import type { RequestOptions } from '../client-options';
import { KNOW } from '../constants';

const MEMORY = `${KNOW}/memory`;
const SKILLS = `${KNOW}/skills`;

/**
 * These aliases include the `Promise`, so a method can return the request directly without being
 * `async`. They only state the expected shape; nothing here checks it at run time.
 */
type Topic = Promise<{ node: MemoryNode }>;
/**
 * The list may be absent, so callers have to allow for `undefined` as well as an empty array.
 */
type Archive = Promise<{ archived?: ArchivedFact[] }>;
type Leaf = Promise<{ leaf: SkillLeaf }>;

/**
 * Adds the memory and skill calls to what `ChatRuns` provides, using the inherited `edge` and
 * `raw` and keeping no state of its own. Answers are handed on exactly as `edge` gives them,
 * whereas `memoryApi` makes the same requests and passes most answers through readers. Code that
 * moves from one to the other may therefore see different results for an incomplete answer.
 */
export class MemoryDomain extends ChatRuns {
  memory(): Promise<MemoryOverview> {
    return this.edge(MEMORY);
  }

  memoryNode(path: string): Topic {
    return this.edge(`${MEMORY}/node${qs({ path })}`);
  }

  /**
   * The search text is sent as `q`, and the hits come wrapped in `results`, not as a bare array.
   */
  memorySearch(query: string): Promise<{ results: MemoryHit[] }> {
    return this.edge(`${MEMORY}/search${qs({ q: query })}`);
  }

  addMemoryFact(path: string, text: string): Topic {
    return this.edge(`${MEMORY}/fact`, post({ path, text }));
  }

  /**
   * The old wording picks the fact within its topic, so a caller that holds an outdated copy
   * should read the node first. Note the change of name on the wire from `newText` to `new_text`.
   */
  editMemoryFact(path: string, text: string, newText: string): Topic {
    return this.edge(`${MEMORY}/fact`, patch({ path, text, new_text: newText }));
  }

  deleteMemoryFact(path: string, text: string, options: RequestOptions = {}): Topic {
    // Spreading `options` second lets a caller add a signal or a time limit, but also lets it
    // override the method or body set by `del`.
    return this.edge(`${MEMORY}/fact`, { ...del({ path, text }), ...options });
  }

  setMemoryFactMeta(path: string, text: string, meta: FactMeta): Topic {
    return this.edge(`${MEMORY}/fact/meta`, patch({ path, text, ...meta }));
  }

  moveMemoryFact(path: string, text: string, toPath: string): Promise<unknown> {
    return this.edge(`${MEMORY}/fact/move`, post({ path, text, to_path: toPath }));
  }

  memoryArchive(): Archive {
    return this.edge(`${MEMORY}/archive`);
  }

  /**
   * Each of the three archive calls resolves to the same shape, so a caller can replace its list
   * with whichever answer came last.
   */
  restoreArchivedFact(id: string): Archive {
    return this.edge(`${MEMORY}/archive/restore`, post({ id }));
  }

  deleteArchivedFact(id: string): Archive {
    return this.edge(`${MEMORY}/archive`, del({ id }));
  }

  setMemorySummary(path: string, summary: string): Topic {
    return this.edge(`${MEMORY}/node`, patch({ path, summary }));
  }

  deleteMemoryNode(path: string): Promise<unknown> {
    return this.edge(`${MEMORY}/node${qs({ path })}`, del());
  }

  /**
   * The answer is untyped and holds no promised node, so anything kept under the old path must be
   * read again under `toPath`.
   */
  moveMemoryNode(path: string, toPath: string): Promise<unknown> {
    return this.edge(`${MEMORY}/move`, post({ path, to_path: toPath }));
  }

  mergeMemoryNode(path: string, into: string): Promise<unknown> {
    return this.edge(`${MEMORY}/merge`, post({ path, into }));
  }

  /** The answer itself: the caller saves its body. */
  exportMemory(format: ExportFormat): Promise<Response> {
    // `raw` takes the name of the service as its first argument, here `edge`; the account's own
    // export download uses `api` in the same way.
    return this.raw('edge', `${MEMORY}/export${qs({ format })}`);
  }

  /**
   * The document is the request body itself, with no wrapper, so its top-level keys are what the
   * server receives.
   */
  importMemory(document: object): Promise<ImportResult> {
    return this.edge(`${MEMORY}/import`, post(document));
  }

  memoryReview(): Promise<MemoryReviewStatus> {
    return this.edge(`${MEMORY}/review`);
  }

  /**
   * Shares its address with `memoryReview`; the posted request is what starts a review instead of
   * reading its state. All five review calls resolve to a `MemoryReviewStatus`, so one place in
   * the caller can take any of their answers.
   */
  startMemoryReview(): Promise<MemoryReviewStatus> {
    return this.edge(`${MEMORY}/review`, post());
  }

  applyMemoryReview(approve: string[], dismiss: string[] = []): Promise<MemoryReviewStatus> {
    return this.edge(`${MEMORY}/review/apply`, post({ approve, dismiss }));
  }

  /**
   * Without an argument it sends `{ days: 30 }`.
   */
  snoozeMemoryReview(days = 30): Promise<MemoryReviewStatus> {
    return this.edge(`${MEMORY}/review/snooze`, post({ days }));
  }

  swapMemoryReview(id: string): Promise<MemoryReviewStatus> {
    return this.edge(`${MEMORY}/review/swap`, post({ id }));
  }

  /**
   * Sends the confirmation by itself, so the call takes effect without a further question; the
   * caller must have the user's agreement beforehand. `undoMemoryReset` takes the id of what is to
   * be undone.
   */
  resetMemory(scope: ResetScope): Promise<unknown> {
    return this.edge(`${MEMORY}/reset`, post({ scope, confirm: 'RESET' }));
  }

  undoMemoryReset(id: string): Promise<unknown> {
    return this.edge(`${MEMORY}/reset/undo`, post({ id }));
  }

  skillsTree(): Promise<SkillsOverview> {
    return this.edge(`${SKILLS}/tree`);
  }

  skillLeaf(path: string): Leaf {
    return this.edge(`${SKILLS}/leaf${qs({ path })}`);
  }

  updateSkillLeaf(path: string, fields: { body: string }): Leaf {
    return this.edge(`${SKILLS}/leaf`, patch({ path, ...fields }));
  }

  /**
   * Moving and deleting promise no leaf in return, unlike updating, reverting and locking, so a
   * shown tree has to be refreshed with `skillsTree`.
   */
  moveSkillLeaf(path: string, toPath: string): Promise<unknown> {
    return this.edge(`${SKILLS}/move`, post({ path, to_path: toPath }));
  }

  deleteSkillLeaf(path: string): Promise<unknown> {
    return this.edge(`${SKILLS}/leaf${qs({ path })}`, del());
  }

  revertSkillLeaf(path: string): Leaf {
    return this.edge(`${SKILLS}/revert`, post({ path }));
  }

  /**
   * `locked` is the wanted state, not a toggle: `false` unlocks, and the leaf in the answer shows
   * what holds afterwards.
   */
  lockSkillLeaf(path: string, locked: boolean): Leaf {
    return this.edge(`${SKILLS}/lock`, post({ path, locked }));
  }
}
