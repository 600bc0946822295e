// How the assistant knows to do things: what it came with, and what it learned with its user.

import type { SkillLeaf, SkillNode, SkillsOverview } from '@ruvo/protocol/memory/skill-records';
import { ownState } from '../own-state';
import { notFound, Refusal } from '../refusal';
import type { Account } from '../world';

/**
 * The given fields are spread last, so they win over the defaults. The name comes from the last
 * part of the path: 'travel/pack-a-bag' becomes 'pack a bag'.
 */
const leaf = (path: string, given: Partial<SkillLeaf>): SkillLeaf => ({
  kind: 'leaf',
  path,
  name: path.slice(path.lastIndexOf('/') + 1).replaceAll('-', ' '),
  body: '',
  ...given,
});

const SKILLS: SkillLeaf[] = [
  leaf('travel/find-flights', {
    description: 'Compares flights by price, time and changes.',
    tools: ['browser', 'calendar'],
    body: '# Find flights\n\n1. Ask for the dates, and whether they can move.\n2. Look at **three** sites.\n3. Never book without asking.',
    edited: true,
  }),
  leaf('travel/pack-a-bag', {
    description: 'Makes a list for the weather there.',
    body: 'Ask how many nights.',
  }),
  leaf('money/monthly-report', {
    learned: true,
    description: 'The spending report, the way Robin likes it.',
    tools: ['files', 'charts'],
    body: 'Sum up by **category**. Leave out the rent.\nSend it on the first Monday.',
    tool: {
      review: { verdict: 'approved', at: 1_790_000_000, reasons: ['Reads only the files that it is given.'] },
      version: 3,
      permissions: ['Files: the reports folder', 'Network: none'],
      code: 'export const total = (rows) => rows.reduce((sum, { amount }) => sum + amount, 0);\n',
    },
  }),
];

class Skills {
  /**
   * Works on a clone, since moves and reverts write into the leaves and SKILLS must stay intact
   * for revert and learn.
   */
  #leaves = structuredClone(SKILLS.filter(({ learned }) => !learned));
  #before: SkillLeaf[] | null = null;

  get overview(): SkillsOverview {
    return { tree: this.#under(''), learned: this.#leaves.filter(({ learned }) => learned).length };
  }

  /**
   * Groups the flat list into one level of the tree and calls itself for the branches. With base
   * '' the depth is 1 and both travel skills fall together into 'travel'; with base 'travel' it is
   * 2 and they come apart.
   */
  #under(base: string): SkillNode[] {
    const depth = base ? base.split('/').length + 1 : 1;
    // The slash keeps a base from catching a sibling that merely begins with the same letters.
    const inside = this.#leaves.filter(({ path }) => !base || path.startsWith(`${base}/`));
    const next = new Set(inside.map(({ path }) => path.split('/').slice(0, depth).join('/')));
    return [...next].map((path) => {
      const own = this.#leaves.find((known) => known.path === path);
      if (own) {
        // The tree leaves out the heavy fields; find gives the whole leaf.
        const { body: _body, tools: _tools, tool: _tool, ...node } = own;
        return node;
      }
      const name = path.slice(path.lastIndexOf('/') + 1);
      return { kind: 'branch', path, name, children: this.#under(path) };
    });
  }

  learn() {
    this.#leaves = structuredClone(SKILLS);
  }

  find(path: string): SkillLeaf {
    const found = this.#leaves.find((known) => known.path === path);
    if (!found) throw notFound('skill');
    return found;
  }

  learned(path: string): SkillLeaf {
    const found = this.find(path);
    if (!found.learned) throw new Refusal(403, 'read_only', 'Built-in skills are read-only.');
    return found;
  }

  /**
   * An unknown source is noticed only after the target, so a taken target answers 409 even then. A
   * skill's own present path counts as taken too.
   */
  move(path: string, to: string) {
    if (!to || this.#leaves.some((known) => known.path === to)) {
      throw new Refusal(409, 'taken', 'There is a skill in that place already.');
    }
    Object.assign(this.learned(path), { path: to });
  }

  /**
   * Writes into the same object. A path that SKILLS doesn't have, as after a move, only gets its
   * edited mark cleared.
   */
  revert(path: string) {
    const original = SKILLS.find((known) => known.path === path);
    return Object.assign(this.find(path), { ...structuredClone(original), edited: false });
  }

  forget(path: string) {
    // The check throws before the splice, so indexOf can't give -1 here and remove the last skill.
    this.#leaves.splice(this.#leaves.indexOf(this.learned(path)), 1);
  }

  reset() {
    this.#before = this.#leaves;
    // filter makes a new array, which leaves the one in #before whole for undoReset.
    this.#leaves = this.#leaves.filter(({ learned }) => !learned);
  }

  /**
   * Works once for each reset: after that #before is null and the current list stays.
   */
  undoReset() {
    this.#leaves = this.#before ?? this.#leaves;
    this.#before = null;
  }
}

export const skillsOf = ownState((_account: Account) => new Skills());
