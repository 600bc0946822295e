// Counts down while an approval waits for an answer, and then allows it once. The countdown pauses while somebody
// looks at the approval.

import { z } from 'zod';
import type { App } from './app';
import { type Approval, approvalsOf } from './approvals';
import type { Chat } from './chat';
import { chatIn } from './chat-in';
import { ownState } from './own-state';
import { readBody } from './read-body';
import type { Account } from './world';

const Switch = z.object({ enabled: z.boolean() });

const SECONDS = 20;
const HOLD_MS = 10_000;

interface Countdown {
  remainingMs: number;
  /** When this countdown starts to run. That is in the future while it is paused. */
  from: number;
  timer: NodeJS.Timeout;
}

/** Whether new chats count down. */
const standardOf = ownState((_account: Account) => ({ enabled: false }));
const timerOf = ownState((chat: Chat) => ({
  enabled: standardOf(chat.account).enabled,
  running: new Map<Approval, Countdown>(),
}));

/** For chats whose questions are to count down from now on. */
export function turnTimerOn(chat: Chat) {
  timerOf(chat).enabled = true;
}

/** For an approval that has just been asked. */
export function startCountdown(chat: Chat, approval: Approval) {
  if (timerOf(chat).enabled) countDown(chat, approval, SECONDS * 1000);
}

export function answerTimer(app: App) {
  const path = '/u/ostrel-cloud/sessions/:id/answer-timer';

  app.get(path, (c) => c.json(stateOf(chatIn(c))));

  app.post(path, async (c) => {
    const chat = chatIn(c);
    const record = z.object({
      hold: z.literal(true),
      ids: z.array(z.string()).optional(),
      mode: z.string().optional(),
    });
    const { ids } = await readBody(c, record);
    for (const [approval, countdown] of timerOf(chat).running) {
      if (!ids || ids.includes(approval.id)) countDown(chat, approval, leftOf(countdown), HOLD_MS);
    }
    return c.json(stateOf(chat));
  });

  app.put(path, async (c) => {
    const chat = chatIn(c);
    const timer = timerOf(chat);
    timer.enabled = (await readBody(c, Switch)).enabled;
    for (const { timer: timeout } of timer.running.values()) clearTimeout(timeout);
    timer.running.clear();
    for (const approval of approvalsOf(chat)) if (approval.open) startCountdown(chat, approval);
    return c.json(stateOf(chat));
  });

  app.put('/u/ostrel-cloud/answer-timer', async (c) => {
    const standard = Object.assign(standardOf(c.var.account), await readBody(c, Switch));
    return c.json({ ...standard, holdMs: HOLD_MS, cards: [] });
  });
}

/** Starts or restarts a countdown, after a pause if `heldMs` is given. */
function countDown(chat: Chat, approval: Approval, remainingMs: number, heldMs = 0) {
  const { running } = timerOf(chat);
  clearTimeout(running.get(approval)?.timer);
  const allow = () => approval.settle({ choice: 'once', via: 'timer', after_s: SECONDS });
  const timer = setTimeout(allow, heldMs + remainingMs).unref();
  running.set(approval, { remainingMs, from: Date.now() + heldMs, timer });
}

const leftOf = ({ remainingMs, from }: Countdown) =>
  Math.max(0, remainingMs - Math.max(0, Date.now() - from));

function stateOf(chat: Chat) {
  const { enabled, running } = timerOf(chat);
  const open = [...running].filter(([approval]) => approval.open);
  const cards = open.map(([{ id }, countdown]) => ({
    id,
    seconds: SECONDS,
    paused: countdown.from > Date.now(),
    remainingMs: leftOf(countdown),
  }));
  return { enabled, holdMs: HOLD_MS, cards };
}
