// One run of a team of helpers. What they do goes out with the events of the chat's run while that lasts, and stands here
// for whoever asks.

import { randomBytes } from 'node:crypto';
import type { SwarmAsk, SwarmMessage } from '@ruvo/client/helper-teams/records';
import type { MemberStatus, RunStatus } from '@ruvo/client/helper-teams/words';
import type { JsonRecord } from '@ruvo/protocol/values/json-record';
import { Approval, approvalsOf } from './approvals';
import { type Chat, chatsOf } from './chat';
import { ownState } from './own-state';
import type { Run } from './run';
import type { Account } from './world';

export const teamsOf = ownState((_chat: Chat) => new Map<string, TeamRun>());

export const allTeams = (account: Account): TeamRun[] =>
  [...chatsOf(account).values()].flatMap((chat) => [...teamsOf(chat).values()]);

interface Facts {
  title: string;
  call_id: string;
  budget_usd?: number;
}

interface Task {
  goal: string;
  /** The computer on which it is done. */
  node?: string;
  tier?: 'smart' | 'fast';
  /** The helper that wants it done. */
  parent?: Helper;
}

/** What a helper needs to know, or may do only with its user's consent. */
type Answer = string;

const seconds = () => Date.now() / 1000;

/**
 * Shared by all teams in the process, so a message id isn't used twice, even across runs.
 */
let lastMessageId = 0;

/**
 * Keeps the full state of a team and sends each step as an event. The state changes whether or not
 * the events still have somewhere to go, so `snapshot` stays complete after the chat has moved on.
 * Questions and approvals both wait in `#wait`, and `reply` or `answerRequest` lets them go on.
 */
export class TeamRun {
  readonly id = `run_${randomBytes(6).toString('hex')}`;
  readonly helpers = new Map<string, Helper>();
  readonly messages: SwarmMessage[] = [];
  readonly notices: JsonRecord[] = [];
  readonly approvals = new Map<string, SwarmAsk>();
  readonly #record: JsonRecord & { status: RunStatus };
  /** What the user is asked, and who waits for the answer. */
  readonly #open = new Map<string, { ask: JsonRecord; settle: (answer: Answer) => void }>();
  readonly #stop = new AbortController();

  constructor(
    readonly run: Run,
    facts: Facts,
  ) {
    this.#record = {
      ...facts,
      id: this.id,
      status: 'running',
      root_session_id: run.chat.id,
      created_at: seconds(),
    };
    // Registered before the first event goes out, so whoever reacts to that event finds the team.
    teamsOf(run.chat).set(this.id, this);
    // The team ends with the chat's run or with the world, whichever stops first.
    for (const cut of [run.stopped, run.world.ended]) cut.addEventListener('abort', () => this.stop());
    // Without news this just sends the starting state.
    this.change({});
  }

  get stopped() {
    return this.#stop.signal;
  }

  /**
   * Put together on each read: the cost is the sum over the helpers, so it can't drift from
   * theirs. Two helpers with three and two finished tools give 0.12 + 0.08 = 0.20.
   */
  get record() {
    const spent = [...this.helpers.values()].reduce((sum, { facts }) => sum + facts.cost_usd, 0);
    return { ...this.#record, updated_at: seconds(), spent_usd: spent, members_count: this.helpers.size };
  }

  get asks(): JsonRecord[] {
    return Array.from(this.#open.values(), ({ ask }) => ask);
  }

  get snapshot() {
    return {
      run: this.record,
      members: Array.from(this.helpers.values(), ({ facts }) => facts),
      board: [],
      messages: this.messages,
      notices: this.notices,
      approvals: [...this.approvals.values()],
      screens: {},
    };
  }

  change(news: JsonRecord & { status?: RunStatus }) {
    Object.assign(this.#record, news);
    this.emit('swarm.run', this.record);
  }

  /** Ends the run with all who still work for it. */
  stop() {
    // A team that has finished isn't aborted afterwards, and a second call does nothing.
    if (this.stopped.aborted || this.#record.status !== 'running') return;
    this.#stop.abort();
    this.finish('stopped');
  }

  finish(status: RunStatus) {
    // The first outcome stands. Code that calls this after a stop changes nothing, so "stopped"
    // isn't overwritten.
    if (this.#record.status === 'running') this.change({ status, finished_at: seconds() });
  }

  emit(type: string, fields: JsonRecord) {
    // Once the chat has another run, or none, events of this one are dropped; they would otherwise
    // show up in the wrong run.
    if (this.run.chat.run === this.run) this.run.emit(type, { ...fields, swarm_run_id: this.id });
  }

  warn(text: string) {
    const notice = { level: 'warn', text, at: seconds() };
    this.notices.push(notice);
    this.emit('swarm.notice', notice);
  }

  post(message: Pick<SwarmMessage, 'from_id' | 'to_id' | 'kind' | 'body'> & Partial<SwarmMessage>) {
    // The defaults come before `message` and the id after it, so a caller can fill in any field
    // but the id.
    const whole: SwarmMessage = {
      ref: null,
      created_at: seconds(),
      read_at: null,
      reply_to: null,
      ...message,
      id: ++lastMessageId,
    };
    this.messages.push(whole);
    this.emit('swarm.message', { message: whole });
    return whole;
  }

  /** Asks the user. Without an answer within `limitMs` it is `standard`. */
  async ask(
    from_id: string,
    body: string,
    more: Pick<SwarmMessage, 'options' | 'meta'> & { limitMs?: number; standard?: string } = {},
  ): Promise<Answer> {
    // What is left in `fields` goes into the message; the limit and the standard answer stay here.
    const { limitMs, standard = '', ...fields } = more;
    const question = this.post({ from_id, to_id: 'user', kind: 'question', body, ...fields });
    // Built from the message id, so `reply` can find the waiting entry with that number alone:
    // message 7 waits under the team's id followed by ":7".
    const id = `${this.id}:${question.id}`;
    const ask = { kind: 'question' as const, message_id: question.id, description: body };
    // Time running out takes the same path as a person's answer: it posts a message, marked
    // "timer", and settles the wait. Without a limit, or with 0, there is no timer.
    const timer = limitMs && setTimeout(() => this.reply(question.id, standard, 'timer'), limitMs);
    return this.#wait(id, from_id, ask).finally(() => clearTimeout(timer || undefined));
  }

  /** False when nobody waits for it any more. */
  reply(questionId: number, text: string, via?: string): boolean {
    const question = this.messages.find(({ id }) => id === questionId);
    const open = this.#open.get(`${this.id}:${questionId}`);
    // The entry goes away once the wait is over, so a late or second reply ends here and posts
    // nothing.
    if (!question || !open) return false;
    question.read_at = seconds();
    const { from_id } = question;
    const meta = via ? { meta: { via } } : {};
    // Posted before the wait is settled, so the answer is among the messages by the time the
    // helper goes on.
    this.post({ from_id: 'user', to_id: from_id, kind: 'answer', body: text, reply_to: questionId, ...meta });
    open.settle(text);
    return true;
  }

  /** Whether the user allows it. While the chat's run goes on, it asks, too. */
  async request(helper: Helper, command: string, description: string): Promise<boolean> {
    const { run } = this;
    const { id: member_id, goal, node } = helper.facts;
    const swarm = { run_id: this.id, member_id, goal, node };
    const approval = new Approval(run.id, { command, description, swarm }, Date.now());
    const { id: request_id } = approval;
    this.approvals.set(request_id, { ...swarm, request_id, command, description });
    // The chat shows the approval just while this run is its current one. Otherwise it can still
    // be answered through `answerRequest`.
    if (run.chat.run === run) {
      approvalsOf(run.chat).push(approval);
      run.emit('approval.request', approval.request);
      // An answer given in the chat is led to the same place as one given to the team, so
      // whichever comes first counts.
      void approval.answered.then(({ choice }) => this.answerRequest(request_id, choice));
    }
    const choice = await this.#wait(request_id, member_id, {
      kind: 'approval',
      command,
      description,
    }).finally(() => {
      // Reached when the request was answered elsewhere or the helper was stopped: the chat's
      // approval has no answer then and must not stay open.
      approval.expired = !approval.answer;
    });
    // Checked again, because the chat may have gone on to another run during the wait.
    if (run.chat.run === run) run.emit('approval.responded', { request_id, choice });
    // Any choice other than "deny" counts as consent.
    return choice !== 'deny';
  }

  answerRequest(requestId: string, choice: string): boolean {
    // Deleting doubles as the test whether it is still open, so a second answer returns false and
    // settles nothing.
    if (!this.approvals.delete(requestId)) return false;
    this.#open.get(requestId)?.settle(choice);
    return true;
  }

  /** The account's other devices hear of it, too. */
  #wait(request_id: string, member_id: string, what: JsonRecord & { kind: 'question' | 'approval' }) {
    const { account, id: sessionId } = this.run.chat;
    const ask = { ...what, request_id, member_id, swarm_run_id: this.id, session_id: sessionId };
    account.announce('swarm.ask', { sessionId, ask });
    // Stays "expired" when the wait ends by a stop, as `settle` isn't called then.
    let outcome: 'answered' | 'allowed' | 'denied' | 'expired' = 'expired';
    return new Promise<Answer>((resolve, reject) => {
      // A helper's signal also covers the stop of its team. An asker that isn't among the helpers
      // waits on the team's signal alone.
      const stopped = this.helpers.get(member_id)?.stopped ?? this.stopped;
      stopped.addEventListener('abort', () => reject(stopped.reason));
      const settle = (answer: Answer) => {
        // Matters for approvals only: a question answered with the word "deny" still counts as
        // answered.
        const verdict = answer === 'deny' ? 'denied' : 'allowed';
        outcome = what.kind === 'question' ? 'answered' : verdict;
        resolve(answer);
      };
      // A promise runs this function at once, so the entry is in place before `#wait` returns and
      // an immediate answer finds it.
      this.#open.set(request_id, { ask, settle });
    }).finally(() => {
      // Runs after an answer and after a stop alike, so no entry outlives its wait and the other
      // devices can take the question away.
      this.#open.delete(request_id);
      this.approvals.delete(request_id);
      account.announce('swarm.ask.done', { sessionId, requestId: request_id, outcome });
    });
  }

  /** Sends out a helper. Resolves to what it brings back, or null when it was stopped. */
  async help(task: Task, work: (helper: Helper) => Promise<string>): Promise<string | null> {
    const helper = new Helper(this, task);
    // Must follow the constructor directly: the next helper takes its number from the size of this
    // map.
    this.helpers.set(helper.id, helper);
    this.emit('subagent.start', helper.event);
    helper.change({ status: 'running', started_at: seconds() });
    // An error after a stop is the expected way out and becomes null. Any other is passed on, and
    // `end` isn't called for that helper.
    const summary = await work(helper).catch((error: unknown) => {
      if (helper.stopped.aborted) return null;
      throw error;
    });
    helper.end(summary);
    return summary;
  }
}

/**
 * One member of a team. `facts` is the single record of it, changed in place and sent with its
 * events. Stopping it makes its pauses and waits reject, which ends the work that `help` is
 * awaiting.
 */
export class Helper {
  readonly id: string;
  readonly #stop = new AbortController();
  readonly facts;

  constructor(
    readonly team: TeamRun,
    { goal, node, tier, parent }: Task,
  ) {
    // Counts the helpers before this one: the first gets the id "helper_1" and the `task_index` 0.
    // Helpers aren't removed from the map, so numbers don't repeat.
    const order = team.helpers.size;
    this.id = `helper_${order + 1}`;
    this.facts = {
      id: this.id,
      kind: 'child',
      parent_id: parent?.id ?? 'root',
      goal,
      node,
      tier,
      status: 'queued' as MemberStatus,
      depth: parent ? 2 : 1,
      task_index: order,
      started_at: 0,
      cost_usd: 0,
      tool_count: 0,
      summary: null as string | null,
    };
  }

  /** Aborts when it is to stop, alone or with the whole team. */
  get stopped() {
    // Made anew on each read; if either signal has already aborted, the new one is aborted from
    // the start.
    return AbortSignal.any([this.#stop.signal, this.team.stopped]);
  }

  stop() {
    // Sets no status itself: "stopped" is written by `end`, once the work has given up.
    this.#stop.abort();
  }

  /** What all its events say of it. */
  get event(): JsonRecord {
    // The id goes out as `member_id`; the other facts keep their names.
    const { id, ...facts } = this.facts;
    return { member_id: id, ...facts };
  }

  change(news: Partial<typeof this.facts>) {
    Object.assign(this.facts, news);
    this.team.emit('swarm.run', { ...this.team.record, member: this.facts });
  }

  end(summary: string | null) {
    // Only null means stopped; an empty summary still counts as done.
    const status = summary === null ? 'stopped' : 'done';
    Object.assign(this.facts, { status, summary, finished_at: seconds() });
    this.team.emit('subagent.complete', this.event);
  }

  pause(ms: number) {
    return this.team.run.world.pause(ms, this.stopped);
  }

  async use(tool_name: string, args: JsonRecord, preview: string) {
    // Raised first, because the call's id contains it: the first tool of helper_1 ends in
    // "_helper_1_1".
    this.facts.tool_count += 1;
    const tool_call_id = `${this.team.id}_${this.id}_${this.facts.tool_count}`;
    this.team.emit('subagent.tool', { ...this.event, tool_name, tool_call_id, args, preview });
    // A stop during this pause rejects, so the cost isn't added and no `subagent.tool_done`
    // follows.
    await this.pause(2000);
    this.facts.cost_usd += 0.04;
    this.team.emit('subagent.tool_done', { ...this.event, tool_name, tool_call_id, preview: 'Found' });
  }

  async ask(question: string, options?: string[]) {
    this.change({ status: 'waiting' });
    // When the helper is stopped while it waits, this throws and the status isn't set back to
    // "running"; `end` replaces "waiting" later.
    const answer = await this.team.ask(this.id, question, { options });
    this.change({ status: 'running' });
    return answer;
  }

  async request(command: string, description: string) {
    this.change({ status: 'waiting' });
    const isAllowed = await this.team.request(this, command, description);
    this.change({ status: 'running' });
    return isAllowed;
  }
}
