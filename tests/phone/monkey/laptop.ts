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

export type Laptop = Awaited<ReturnType<typeof openLaptop>>;

export async function openLaptop(server: string) {
  let token = '';
  async function call(path: string, body?: object) {
    const response = await fetch(server + path, {
      method: body ? 'POST' : 'GET',
      headers: { authorization: `Bearer ${token}`, 'content-type': 'application/json' },
      body: body && JSON.stringify(body),
    });
    if (!response.ok) throw new Error(`${path}: ${await response.text()}`);
    return response.json();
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
    // What was pressed on a card shows as a few words of its own.
    const said = textsOf('user').filter((text) => !parseUiAction(text));
    return { id, said, answers: textsOf('assistant').filter(Boolean), run: activeRunId };
  }

  return {
    chat,
    async chats(): Promise<StoredChat[]> {
      const rows: { id: string; title: string | null }[] = await call('/u/api/sessions?limit=500');
      return Promise.all(rows.map(async ({ id, title }) => ({ title, ...(await chat(id)) })));
    },
    /** A run may have ended by itself meanwhile. */
    stop: (run: string): Promise<unknown> => call(`/u/v1/runs/${run}/stop`, {}).catch(() => {}),
  };
}
