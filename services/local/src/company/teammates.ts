// The company's AI teammates, and what they work on.

import { randomUUID } from 'node:crypto';
import type { AgentStage } from '@ruvo/protocol/organization/teammates';
import type { AgentDelegation, AgentTask, WorkAgent } from '@ruvo/protocol/organization/work-records';
import { notFound, Refusal } from '../refusal';
import type { Company } from './company';

const HOUR_MS = 3_600_000;

/**
 * An ISO timestamp that many hours ago: at 12:00 UTC, before(2) gives 10:00 UTC of the same day.
 */
const before = (hours: number) => new Date(Date.now() - hours * HOUR_MS).toISOString();

/**
 * Keeps the teammates in a list and their tasks in a map by teammate id, all in memory. The find
 * and tasksOf methods return the stored objects and arrays, not copies; the other methods rely on
 * that to change state in place, and callers who change a result change the state too.
 */
export class Teammates {
  readonly all: WorkAgent[];
  readonly #tasks = new Map<string, AgentTask[]>();
  readonly delegations: AgentDelegation[] = [];

  /**
   * Reads the colleague and the knowledge at once, so the company must have set both before it
   * creates this.
   */
  constructor(private readonly company: Company) {
    const { id: ownerId, name: ownerName } = company.colleague;
    const { house, desk } = company.knowledge;
    // Spread first in each entry, so that an entry can override it: Scribe keeps the 0 spent, the
    // other two replace it.
    const own = { ownerId, ownerName, spentCentsMonth: 0 };
    // Made up front because the list and the task map both need the same ids.
    const [ledger, relay, scribe] = [randomUUID(), randomUUID(), randomUUID()];
    this.all = [
      {
        ...own,
        id: ledger,
        name: 'Ledger',
        stage: 'supervised',
        summary: 'Turns invoices into draft bills and asks before anything is paid.',
        spaceIds: [house.id],
        budgetCentsMonth: 8000,
        spentCentsMonth: 2350,
      },
      {
        ...own,
        id: relay,
        name: 'Relay',
        stage: 'shadow',
        job: 'You draft replies to guests. Never promise a room that is not free.',
        spaceIds: [house.id, desk.id],
        budgetCentsMonth: 10_000,
        spentCentsMonth: 4120,
      },
      {
        ...own,
        id: scribe,
        name: 'Scribe',
        stage: 'paused',
        summary: 'Writes the weekly status.',
        spaceIds: [],
        spacesNone: true,
      },
    ];
    this.#tasks.set(ledger, [
      this.#task('Bill of Costa Paper Supplies', { status: 'waiting_approval', createdAt: before(2) }),
      this.#task('Bill of the laundry', { status: 'done', finishedAt: before(1), costCents: 12 }),
    ]);
    this.#tasks.set(relay, [
      this.#task('Marta asks for a balcony', {
        status: 'queued',
        proposal: {
          summary: 'Offer room 12 from 4 to 9 May',
          tool: 'gmail.reply',
          args: { to: 'marta@example.com' },
        },
      }),
    ]);
    // Needed even without tasks: otherwise tasksOf would return a fresh array, and a task that
    // give puts there would be lost.
    this.#tasks.set(scribe, []);
  }

  /**
   * The given fields come last and win over the defaults. A null in `accepted` means undecided,
   * which judge and acceptRate depend on.
   */
  #task(title: string, given: Partial<AgentTask> = {}): AgentTask {
    const createdAt = new Date().toISOString();
    return { id: randomUUID(), title, status: 'queued', accepted: null, createdAt, ...given };
  }

  /**
   * Throws instead of returning undefined, so the other methods also use it as their check that
   * the id exists.
   */
  find(id: string): WorkAgent {
    const found = this.all.find((one) => one.id === id);
    if (!found) throw notFound('teammate');
    return found;
  }

  tasksOf(id: string): AgentTask[] {
    this.find(id);
    return this.#tasks.get(id) ?? [];
  }

  give(id: string, title: string): AgentTask {
    const { stage, name } = this.find(id);
    if (stage === 'paused' || stage === 'retired') {
      throw new Refusal(409, 'not_working', `${name} doesn't take tasks at the moment.`);
    }
    // Only a teammate in the shadow stage proposes first. Tasks given in other stages have no
    // proposal, so judge answers them with not found.
    const proposal = stage === 'shadow' ? { summary: `Look into “${title}” first` } : undefined;
    const task = this.#task(title, { proposal });
    // Newest first.
    this.tasksOf(id).unshift(task);
    return task;
  }

  judge(id: string, taskId: string, accepted: boolean): AgentTask {
    const task = this.tasksOf(id).find((one) => one.id === taskId);
    if (!task?.proposal) throw notFound('proposal');
    // Compared with null because false is a decision as well: a rejected task can't be accepted
    // later.
    if (task.accepted !== null) throw new Refusal(409, 'already_decided', 'This was decided already.');
    return Object.assign(task, { accepted, status: accepted ? 'running' : 'cancelled' });
  }

  /**
   * Undecided tasks don't count: two accepted, one rejected and one open give 2/3. Null means
   * nothing was judged yet, as opposed to 0, where everything judged was rejected.
   */
  acceptRate(id: string): number | null {
    const judged = this.tasksOf(id).filter(({ accepted }) => typeof accepted === 'boolean');
    if (judged.length === 0) return null;
    return judged.filter(({ accepted }) => accepted).length / judged.length;
  }

  setStage(id: string, stage: AgentStage): WorkAgent {
    return Object.assign(this.find(id), { stage });
  }

  /** Whoever gives it spaces must be able to read them. */
  setSpaces(id: string, spaceIds: string[], userId: string): WorkAgent {
    const teammate = this.find(id);
    const mayRead = this.company.knowledge.idsFor(userId);
    // Spaces that the teammate already has may stay even if this user can't read them. If the user
    // reads a, the teammate has b and the request is a, b and c, only c is refused.
    const refused = spaceIds.filter(
      (space) => !mayRead.includes(space) && !teammate.spaceIds.includes(space),
    );
    if (refused.length > 0) {
      throw new Refusal(403, 'forbidden', "You can't share spaces that you can't open.", {
        details: { spaceIds: refused },
      });
    }
    // The new list replaces the old one, and spacesNone is set along with it so that the two
    // agree.
    return Object.assign(teammate, { spaceIds, spacesNone: spaceIds.length === 0 });
  }
}
