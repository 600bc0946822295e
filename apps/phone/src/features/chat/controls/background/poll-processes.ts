import type { BackgroundProcess } from '@ruvo/client/chats/sessions-domain';
import { clock } from '#/platform/clock';
import { inForeground, onForegroundChange } from '#/platform/foreground';
import { getState, subscribe } from '#/state/account/account-store';
import { findSession } from '#/state/chats/chat-list';
import { ostrel } from '#/state/connection/ostrel';

const BUSY_MS = 20_000;
const QUIET_MS = 120_000;

/**
 * Tells again and again what runs in the background for the chat: more often while something does, at once when one of its
 * runs begins or ends, and never while the app is out of sight. Returns what ends it.
 */
export function pollProcesses(sessionId: string, tell: (processes: BackgroundProcess[]) => void): () => void {
  let period = QUIET_MS;
  let latest = 0;
  let cancel = () => {};
  const schedule = () => {
    cancel();
    cancel = clock.after(period, ask);
  };
  const ask = async () => {
    const request = ++latest;
    schedule();
    const all = await ostrel.backgroundProcesses().catch(() => null);
    if (!all || request !== latest) return;
    const processes = all.filter((process) => process.sessionId === sessionId);
    tell(processes);
    const next = processes.length > 0 ? BUSY_MS : QUIET_MS;
    if (next === period) return;
    period = next;
    schedule();
  };
  const stop = () => {
    latest += 1;
    cancel();
  };

  let runState = findSession(getState().sessions, sessionId)?.run_state;
  const ends = [
    onForegroundChange((foreground) => (foreground ? void ask() : stop())),
    subscribe(({ sessions }, before) => {
      if (sessions === before.sessions) return;
      const next = findSession(sessions, sessionId)?.run_state;
      if (next !== runState && inForeground()) void ask();
      runState = next;
    }),
    stop,
  ];
  if (inForeground()) void ask();
  return () => {
    for (const end of ends) end();
  };
}
