// What an empty chat suggests. The assistant thinks of something of its own once somebody asks.

import { parseModelStarters } from '@ruvo/protocol/starters/model-starters';
import { pickStarters } from '@ruvo/protocol/starters/pick-starters';
import type { App } from './app';
import { chatsOf } from './chat';
import { connectionsOf } from './connections/links';
import { ownState } from './own-state';
import { settingsOf } from './settings';
import type { Account, World } from './world';

const DAY_MS = 24 * 60 * 60 * 1000;
/**
 * How long `refreshing` stays true after an account's first request.
 */
const THINKS_MS = 3000;

/**
 * `begun` keeps later requests from starting a second round; `reply` is null until the thinking is
 * over.
 */
const thoughtsOf = ownState((_account: Account) => ({ begun: false, reply: null as string | null }));

export function starters(app: App, world: World) {
  app.get('/v1/starters', (c) => {
    const { account } = c.var;
    const thoughts = thoughtsOf(account);
    // Not awaited, so the first answer goes out at once with `refreshing: true`. The function sets
    // `begun` before its first await, so a request that comes right after can't start it again.
    if (!thoughts.begun) void think(world, thoughts);
    const recent = [...chatsOf(account).values()].flatMap(({ messages }) =>
      messages.filter(({ role }) => role === 'user').map(({ content }) => content),
    );
    const { interests } = settingsOf(account).onboarding;
    // The number of whole days since 1970 in UTC, so the seed stays the same until midnight UTC.
    const seed = Math.floor(Date.now() / DAY_MS);
    return c.json({
      starters: pickStarters(
        { connections: connectionsOf(account), interests, role: null, recent, seed },
        parseModelStarters(thoughts.reply ?? '', [], recent),
      ),
      refreshing: thoughts.reply === null,
    });
  });
}

async function think(world: World, thoughts: ReturnType<typeof thoughtsOf>) {
  thoughts.begun = true;
  // Nobody awaits this function, so a rejected pause would surface as an unhandled rejection. It
  // is swallowed, and the reply is set all the same.
  await world.pause(THINKS_MS).catch(() => {});
  // Prose around a fenced JSON block: the ideas pass through `parseModelStarters` as text, not as
  // ready objects.
  thoughts.reply = `Here are two ideas:\n\`\`\`json\n${JSON.stringify(IDEAS)}\n\`\`\``;
}

const IDEAS = [
  {
    title: 'A rainy Sunday',
    prompt: 'Suggest three things to do with friends on a rainy Sunday',
    icon: 'home',
  },
  {
    title: 'Words for a café',
    prompt: 'Teach me ten Portuguese words that I will need in a café',
    icon: 'brain',
  },
];
