// What the assistant remembers about the user, and the skills that it has learned. Answers are the server's own.

import { qs } from '../calls/query-string';
import { del, patch, post } from '../calls/request-options';
import { ChatRuns } from '../chats/chat-runs';
import type { RequestOptions } from '../client-options';
import { KNOW } from '../constants';

const MEMORY = `${KNOW}/memory`;
const SKILLS = `${KNOW}/skills`;

export class MemoryDomain extends ChatRuns {
  memory(): Promise<unknown> {
    return this.edge(MEMORY);
  }

  memoryNode(path: string): Promise<unknown> {
    return this.edge(`${MEMORY}/node${qs({ path })}`);
  }

  memorySearch(query: string): Promise<unknown> {
    return this.edge(`${MEMORY}/search${qs({ q: query })}`);
  }

  addMemoryFact(path: string, text: string): Promise<unknown> {
    return this.edge(`${MEMORY}/fact`, post({ path, text }));
  }

  editMemoryFact(path: string, text: string, newText: string): Promise<unknown> {
    return this.edge(`${MEMORY}/fact`, patch({ path, text, new_text: newText }));
  }

  deleteMemoryFact(path: string, text: string, options: RequestOptions = {}): Promise<unknown> {
    return this.edge(`${MEMORY}/fact`, { ...del({ path, text }), ...options });
  }

  setMemoryFactMeta(path: string, text: string, meta: object): Promise<unknown> {
    return this.edge(`${MEMORY}/fact/meta`, patch({ path, text, ...meta }));
  }

  moveMemoryFact(path: string, text: string, toPath: string): Promise<unknown> {
    return this.edge(`${MEMORY}/fact/move`, post({ path, text, to_path: toPath }));
  }

  memoryArchive(): Promise<unknown> {
    return this.edge(`${MEMORY}/archive`);
  }

  restoreArchivedFact(id: string): Promise<unknown> {
    return this.edge(`${MEMORY}/archive/restore`, post({ id }));
  }

  deleteArchivedFact(id: string): Promise<unknown> {
    return this.edge(`${MEMORY}/archive`, del({ id }));
  }

  setMemorySummary(path: string, summary: string): Promise<unknown> {
    return this.edge(`${MEMORY}/node`, patch({ path, summary }));
  }

  deleteMemoryNode(path: string): Promise<unknown> {
    return this.edge(`${MEMORY}/node${qs({ path })}`, del());
  }

  moveMemoryNode(path: string, toPath: string): Promise<unknown> {
    return this.edge(`${MEMORY}/move`, post({ path, to_path: toPath }));
  }

  mergeMemoryNode(path: string, into: string): Promise<unknown> {
    return this.edge(`${MEMORY}/merge`, post({ path, into }));
  }

  /** The answer itself: the caller saves its body. */
  exportMemory(format: string): Promise<Response> {
    return this.raw('edge', `${MEMORY}/export${qs({ format })}`);
  }

  importMemory(document: object): Promise<unknown> {
    return this.edge(`${MEMORY}/import`, post(document));
  }

  memoryReview(): Promise<unknown> {
    return this.edge(`${MEMORY}/review`);
  }

  startMemoryReview(): Promise<unknown> {
    return this.edge(`${MEMORY}/review`, post());
  }

  applyMemoryReview(approve: string[], dismiss: string[] = []): Promise<unknown> {
    return this.edge(`${MEMORY}/review/apply`, post({ approve, dismiss }));
  }

  snoozeMemoryReview(days = 30): Promise<unknown> {
    return this.edge(`${MEMORY}/review/snooze`, post({ days }));
  }

  swapMemoryReview(id: string): Promise<unknown> {
    return this.edge(`${MEMORY}/review/swap`, post({ id }));
  }

  resetMemory(scope: string): Promise<unknown> {
    return this.edge(`${MEMORY}/reset`, post({ scope, confirm: 'RESET' }));
  }

  undoMemoryReset(id: string): Promise<unknown> {
    return this.edge(`${MEMORY}/reset/undo`, post({ id }));
  }

  skillsTree(): Promise<unknown> {
    return this.edge(`${SKILLS}/tree`);
  }

  skillLeaf(path: string): Promise<unknown> {
    return this.edge(`${SKILLS}/leaf${qs({ path })}`);
  }

  updateSkillLeaf(path: string, fields: object): Promise<unknown> {
    return this.edge(`${SKILLS}/leaf`, patch({ path, ...fields }));
  }

  moveSkillLeaf(path: string, toPath: string): Promise<unknown> {
    return this.edge(`${SKILLS}/move`, post({ path, to_path: toPath }));
  }

  deleteSkillLeaf(path: string): Promise<unknown> {
    return this.edge(`${SKILLS}/leaf${qs({ path })}`, del());
  }

  revertSkillLeaf(path: string): Promise<unknown> {
    return this.edge(`${SKILLS}/revert`, post({ path }));
  }

  lockSkillLeaf(path: string, locked: boolean): Promise<unknown> {
    return this.edge(`${SKILLS}/lock`, post({ path, locked }));
  }
}
