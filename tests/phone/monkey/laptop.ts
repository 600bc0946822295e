// The same account on another device, which sees what the service has.
import { SEEDED } from '@ruvo/local-service/seed';
import { parseUiAction } from '@ruvo/protocol/live-cards/ui-action';

export interface StoredChat {
  id: string;
  title: string | null;
  said: string[];
  answers: string[];
  /** The run that goes on in it. */
  run: string | null;
}

/** Something with a name, by the address at which it can be deleted. */
type Named = [path: string, name: string, repeats?: boolean];

const YEAR_MS = 365 * 24 * 60 * 60 * 1000;

export type Laptop = Awaited<ReturnType<typeof openLaptop>>;

export async function openLaptop(server: string) {
  let token = '';
  async function call(path: string, body?: object, method = body ? 'POST' : 'GET') {
    const response = await fetch(server + path, {
      method,
      headers: { authorization: `Bearer ${token}`, 'content-type': 'application/json' },
      body: body && JSON.stringify(body),
    });
    if (!response.ok) throw new Error(`${path}: ${await response.text()}`);
    return response.status === 204 ? undefined : response.json();
  }
  const device = { name: 'Laptop', platform: 'desktop', publicKey: 'L'.repeat(43) };
  token = (await call('/v1/auth/login', { ...SEEDED, device })).accessToken;

  async function chat(id: string): Promise<Omit<StoredChat, 'title'>> {
    const { data } = await call(`/u/api/sessions/${id}/messages`);
    const { activeRunId } = await call(`/u/ostrel-cloud/sessions/${id}/state`);
    const textsOf = (role: string): string[] =>
      data
        .filter((row: { role: string }) => row.role === role)
        .map((row: { content: string }) => row.content.trim());
    const said = textsOf('user')
      // What was pressed on a card shows as a few words of its own.
      .filter((text) => !parseUiAction(text))
      .map((text) => text.replace(/\s*<attachments>.*$/s, ''));
    return { id, said, answers: textsOf('assistant').filter(Boolean), run: activeRunId };
  }

  return {
    chat,
    /** Without those that people don't see. */
    async chats(): Promise<StoredChat[]> {
      const { sessions, background } = await call('/v1/sessions?limit=500');
      const rows: { id: string; title: string | null }[] = sessions;
      const seen = rows.filter(({ id }) => !background.includes(id));
      return Promise.all(seen.map(async ({ id, title }) => ({ title, ...(await chat(id)) })));
    },
    /** All todos, events, automations and workspaces. */
    async records(): Promise<Named[]> {
      const [from, to] = [-1, 1].map((way) => new Date(Date.now() + way * YEAR_MS).toISOString());
      const lists = [
        ['/v1/todos', '?view=all', 'todos'],
        ['/v1/todos', '?view=done', 'todos'],
        ['/v1/calendar/events', `?from=${from}&to=${to}`, 'events'],
        ['/v1/automations', '', 'automations'],
        ['/v1/workspaces', '?archived=1', 'workspaces'],
      ] as const;
      const found = new Map<string, Named>();
      for (const [path, query, list] of lists) {
        // An event that repeats is one, with all that its days are called, and so is a todo that both lists have.
        for (const { id, recurringEventId, title, name, action } of (await call(path + query))[list]) {
          // Lists also show what an automation does.
          const words = [title ?? name, action?.prompt].filter(Boolean).join(': ');
          const own = `${path}/${recurringEventId ?? id}`;
          const names = found.get(own)?.[1].split(' / ') ?? [];
          found.set(own, [own, [...new Set([...names, words])].join(' / '), !!recurringEventId]);
        }
      }
      return [...found.values()];
    },
    delete: (path: string): Promise<void> => call(path, undefined, 'DELETE'),
    moveTopic: (path: string, to: string): Promise<unknown> =>
      call('/u/ostrel-cloud/memory/move', { path, to_path: to }),
    /** Lets an event happen each week. */
    repeat: (path: string): Promise<unknown> => call(path, { recurrence: ['RRULE:FREQ=WEEKLY'] }, 'PATCH'),
    /** A run may have ended by itself meanwhile. */
    stop: (run: string): Promise<unknown> => call(`/u/v1/runs/${run}/stop`, {}).catch(() => {}),
  };
}
