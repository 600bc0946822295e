// The assistant's side of a run, which scenes call. Everything it does goes out as events to those who watch now, and
// is stored as messages for those who come later, so that both see the same conversation.

import { randomUUID } from 'node:crypto';
import { messagesToTurns } from '@ruvo/client/transcript/stored-turns';
import type { StoppedCall } from '@ruvo/client/transcript/turns';
import { readMessage } from '@ruvo/client/transcript/user-message';
import { foldCards } from '@ruvo/protocol/live-cards/fold-cards';
import { fromMinor } from '@ruvo/protocol/payments/money';
import { ProposePayment } from '@ruvo/protocol/payments/payment-proposal';
import type { AutomationInput } from '@ruvo/protocol/time/automation-bodies';
import { recordOf } from '@ruvo/protocol/values/json-record';
import type { z } from 'zod';
import { startCountdown, turnTimerOn } from './answer-timer';
import { Approval, type Ask, approvalsOf } from './approvals';
import { runInBackground } from './background';
import { approvalModeOf } from './chat-settings';
import { recordChange } from './file-changes';
import { linkFile } from './file-links';
import { memoryOf } from './memory/memory';
import { callPhone, type PhoneAnswer } from './phone-calls';
import { Purchase } from './purchase';
import type { Run } from './run';
import { type FileFacts, storeFile } from './stored-files';
import { TeamRun } from './team-run';
import { createAutomation, plan, whenOf } from './time/planning';
import { timeOf } from './time/time-records';

/** Nobody follows links to a server on a machine of its own, and the app shows no other than safe ones. */
const PUBLIC_ORIGIN = 'https://files.ruvo.example';

const PIECE_MS = 20;
const LETTER_MS = 4;
const TOOL_MS = 900;
const COMPACTION_MS = 2500;

/** The work of a tool call. It may report progress, and resolves to the result. */
type Work = (progress: (percent: number, message: string) => void, callId: string) => Promise<unknown>;

export class Reply {
  /** The message that the model is writing; it is stored once complete. */
  #draft = { content: '', reasoning: '' };
  /** What the model said last. */
  answer = '';
  readonly #calls = new Set<StoppedCall>();
  /** How many tool calls have begun. */
  #begun = 0;

  constructor(private readonly run: Run) {}

  /** What the user wrote. */
  get question() {
    return readMessage(this.run.message.content).text;
  }

  get account() {
    return this.run.chat.account;
  }

  /** Whether whatever asks for approval goes ahead by itself. */
  get isAuto() {
    return approvalModeOf(this.account, this.run.chat).effective === 'auto';
  }

  /** The live cards of the chat as they stand, by their ids. */
  get cards() {
    return foldCards(messagesToTurns(this.run.chat.messages).flatMap(({ steps }) => steps));
  }

  pause(ms: number) {
    return this.run.clock.pause(ms);
  }

  /** For waits that stay the same however fast the assistant is. */
  wait(ms: number) {
    return this.run.clock.wait(ms);
  }

  emit(type: string, fields: Record<string, unknown>) {
    this.run.emit(type, fields);
  }

  async think(text: string) {
    await this.#readSteering();
    for (const piece of piecesOf(text)) {
      await this.pause(PIECE_MS + piece.length * LETTER_MS);
      this.#draft.reasoning += piece;
      this.emit('reasoning.delta', { delta: piece });
    }
  }

  async say(text: string) {
    await this.#readSteering();
    const paragraph = this.#draft.content ? `\n\n${text}` : text;
    for (const piece of piecesOf(paragraph)) {
      await this.pause(PIECE_MS + piece.length * LETTER_MS);
      this.#draft.content += piece;
      this.emit('assistant.delta', { delta: piece });
    }
  }

  /** Calls a tool. `result` is its result, or the work that leads to one. A result with `ok: false` is a failure. */
  async use(tool_name: string, args: Record<string, unknown>, result: object | Work) {
    await this.#readSteering();
    const { clock, chat } = this.run;
    const tool_call_id = `call_${randomUUID()}`;
    const call = { callId: tool_call_id, name: tool_name, args, startedAt: clock.now() };
    const asked = { name: tool_name, arguments: JSON.stringify(args) };
    this.#calls.add(call);
    this.#begun++;
    this.#store('tool_calls', [{ id: tool_call_id, type: 'function', function: asked }]);
    this.emit('tool.started', { tool_call_id, tool_name, args });

    const progress = (percent: number, message: string) =>
      this.emit('tool.progress', { tool_call_id, tool_name, percent, message });
    const given = isWork(result)
      ? await result(progress, tool_call_id)
      : await this.pause(TOOL_MS).then(() => result);

    const content = JSON.stringify(given ?? null);
    chat.store({ role: 'tool', tool_call_id, content, timestamp: clock.now() / 1000 });
    this.#calls.delete(call);
    const failed = recordOf(given).ok === false;
    this.emit(failed ? 'tool.failed' : 'tool.completed', { tool_call_id, tool_name, result: content });
  }

  /** Starts a command that goes on for that long, whatever becomes of the run. */
  async leaveRunning(command: string, ms: number) {
    const { world, chat } = this.run;
    await this.use('terminal', { command, background: true }, { exit_code: null, stdout: 'Started.' });
    void runInBackground(world, chat, command, ms);
  }

  /** Leads a team of helpers. They may go on after the reply: the team ends when somebody says so. */
  delegate(title: string, tasks: string[], lead: (team: TeamRun) => Promise<unknown>) {
    return this.use('delegate_task', { run_title: title, tasks }, (_progress, call_id) =>
      lead(new TeamRun(this.run, { title, call_id })),
    );
  }

  /** Changes a file, given the unified diff of the change. */
  async edit(path: string, diff: string) {
    await this.use('patch', { path, diff }, { ok: true });
    recordChange(this.run, path, diff);
  }

  /** Keeps a fact where its user can look at it and correct it. */
  learn(path: string, text: string) {
    memoryOf(this.account).write(path, text, this.run.chat.id);
  }

  /** Learns something, and says so. */
  remember(path: string, text: string) {
    this.learn(path, text);
    return this.use('memory', { action: 'add', content: text }, { ok: true });
  }

  /** Sets up what it will do by itself. Its user finds it among the automations. */
  automate(input: AutomationInput) {
    return this.use('automation_create', { name: input.name }, async () => {
      await this.pause(TOOL_MS);
      const { account } = this;
      const made = plan(this.run.world, account, createAutomation(timeOf(account), input));
      return {
        card: { kind: 'automation', id: made.id },
        automation: { name: made.name, when: whenOf(made) },
      };
    });
  }

  /** Puts a file that the assistant made where its user can get it. */
  keep(bytes: Uint8Array<ArrayBuffer>, facts: FileFacts) {
    const { account, id: sessionId } = this.run.chat;
    return storeFile(account, bytes, {
      ...facts,
      direction: 'out',
      sessionId,
      path: `/home/ruvo/${sessionId}/${facts.name}`,
    });
  }

  /** A public link to such a file. */
  link(fileId: string) {
    return linkFile(this.run.chat.account, fileId, PUBLIC_ORIGIN);
  }

  /** Asks the user to pay for something. Their answer comes when it comes, and nobody waits for it. */
  async requestPayment(proposal: z.input<typeof ProposePayment>) {
    const { world, chat } = this.run;
    const { merchant, amountMinor, currency } = proposal;
    const args = { merchant: merchant.name, amount: fromMinor(amountMinor, currency), currency };
    await this.use('request_payment', args, async () => {
      await this.pause(TOOL_MS);
      const { record } = new Purchase(
        world,
        chat.account,
        ProposePayment.parse({ ...proposal, sessionId: chat.id }),
      );
      return { payment_id: record.id, status: record.status };
    });
  }

  /** Uses a tool of a phone that is connected. Its owner may have to agree first. */
  async usePhone(tool: string, args: Record<string, unknown>): Promise<PhoneAnswer> {
    let answer: PhoneAnswer = { ok: false };
    await this.use(tool, args, async () => {
      answer = await Promise.race([
        callPhone(this.run.chat.account, { tool, args }),
        cutBy(this.run.stopped),
      ]);
      return answer;
    });
    return answer;
  }

  /** Whatever is asked from now on is allowed by itself when nobody answers in time. */
  waitNoLonger() {
    turnTimerOn(this.run.chat);
  }

  /** Whether the user allows it. A chat whose approvals are on Auto allows it at once. */
  async ask(ask: Ask): Promise<boolean> {
    const { id: runId, chat, clock, stopped } = this.run;
    const approval = new Approval(runId, ask, clock.now(), this.#begun);
    approvalsOf(chat).push(approval);
    this.emit('approval.request', approval.request);
    if (this.isAuto) {
      approval.settle({ choice: 'once', via: 'auto' });
    } else {
      startCountdown(chat, approval);
      this.run.enter('waiting_for_approval');
    }
    const answer = await Promise.race([approval.answered, cutBy(stopped)]).finally(() => {
      approval.expired = !approval.answer;
    });
    this.emit('approval.responded', { request_id: approval.id, ...answer });
    if (chat.runState === 'waiting_for_approval') {
      clock.jumpToPresent();
      this.run.enter('running');
    }
    return answer.choice !== 'deny';
  }

  /** Replaces everything before the question with a summary. */
  async compact(summary: string) {
    const { chat, message } = this.run;
    this.emit('context.compacting', { phase: 'start' });
    await this.pause(COMPACTION_MS);
    for (const earlier of chat.messages.slice(0, chat.messages.indexOf(message))) {
      earlier.ruvo_compacted = true;
    }
    message.ruvo_summary = { text: summary, fallback: false };
    this.emit('context.compacted', {});
  }

  /** Stores what was written so far, and returns the tool calls that never finished. */
  close(complete: boolean): StoppedCall[] {
    this.#store(complete ? 'stop' : null);
    return [...this.#calls];
  }

  /** Between two steps the assistant reads what the user sent meanwhile. */
  async #readSteering() {
    const { chat, clock, steering } = this.run;
    const texts = steering.splice(0);
    if (texts.length === 0) return;
    this.#store('stop');
    for (const content of texts) {
      chat.store({ role: 'user', display_kind: 'steer', content, timestamp: clock.now() / 1000 });
    }
    await this.say(`Understood: ${texts.map((text) => `“${text}”`).join(' and ')}.`);
  }

  #store(finish_reason: string | null, tool_calls?: object[]) {
    const { content, reasoning } = this.#draft;
    if (!content && !reasoning && !tool_calls) return;
    this.#draft = { content: '', reasoning: '' };
    const { chat, clock } = this.run;
    const timestamp = clock.now() / 1000;
    chat.store({ role: 'assistant', content, reasoning, tool_calls, finish_reason, timestamp });
    if (!content) return;
    this.answer = content;
    this.emit('assistant.completed', { content });
  }
}

/** A few words at a time, as models stream them. */
const piecesOf = (text: string) => text.match(/\s*(?:\S+\s+){0,2}\S+|\s+/g) ?? [];

const isWork = (result: object | Work): result is Work => typeof result === 'function';

const cutBy = (signal: AbortSignal) =>
  new Promise<never>((_, reject) => {
    if (signal.aborted) reject(signal.reason);
    signal.addEventListener('abort', () => reject(signal.reason), { once: true });
  });
