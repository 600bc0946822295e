// The outside services that the assistant may use for the account.

import { chooseCodingEngine } from '@ruvo/protocol/computers/coding-engine';
import type { ConnectorRequest } from '@ruvo/protocol/connections/connect-replies';
import { z } from 'zod';
import type { App } from '../app';
import { ownState } from '../own-state';
import { readBody } from '../read-body';
import { Refusal } from '../refusal';
import { settingsOf } from '../settings';
import type { Account, World } from '../world';
import { connected, ended, flowNamed } from './flows';
import { connectionsOf, cutLink, isLinked } from './links';
import { outsidePage } from './outside-pages';
import { botOf, startConnecting, TOKENS } from './starts';

const wishesOf = ownState((_account: Account): ConnectorRequest[] => []);

const InFlow = z.object({ flowId: z.string() });
const WithToken = InFlow.extend({ token: z.string().min(1) });

export function connections(app: App, world: World) {
  app.get('/v1/connections', (c) => c.json(connectionsOf(c.var.account)));

  app.post('/v1/connections/telegram/token', async (c) => {
    const { flowId, token } = await readBody(c, WithToken);
    if (token !== TOKENS.bot) throw new Refusal(400, 'refused', 'Telegram doesn’t know this token.');
    const flow = flowNamed(world, flowId);
    flow.page = {
      says: 'Telegram: this is your bot.',
      choices: { Start: () => connected(flow, botOf(flow.account, 'own')) },
    };
    return c.json({ startLink: outsidePage(c, flow) });
  });

  app.post('/v1/connections/:id/start', async (c) => {
    const { access } = await readBody(c, z.object({ access: z.string().optional() }));
    return c.json(startConnecting(c, world, c.req.param('id'), access));
  });

  app.post('/v1/connections/:id/poll', async (c) =>
    c.json(flowNamed(world, (await readBody(c, InFlow)).flowId).outcome),
  );

  app.post('/v1/connections/:id/cancel', async (c) => {
    ended(flowNamed(world, (await readBody(c, InFlow)).flowId), 'cancelled');
    return c.body(null, 204);
  });

  app.post('/v1/connections/:id/complete', async (c) => {
    const { flowId, token } = await readBody(c, WithToken);
    if (token !== TOKENS.coding) throw new Refusal(400, 'refused', 'This token doesn’t work. Copy it again.');
    connected(flowNamed(world, flowId), null);
    return c.body(null, 204);
  });

  app.delete('/v1/connections/:id', (c) => {
    cutLink(c.var.account, c.req.param('id'));
    return c.body(null, 204);
  });

  app.get('/v1/connector-requests', (c) => c.json(wishesOf(c.var.account)));

  app.post('/v1/connector-requests', async (c) => {
    const { service } = await readBody(c, z.object({ service: z.string().min(1), reason: z.string() }));
    wishesOf(c.var.account).push({ service });
    return c.body(null, 204);
  });

  app.get('/v1/coding/engine', (c) => {
    const { account } = c.var;
    const [claudeCode, codex] = [isLinked(account, 'claude_code'), isLinked(account, 'codex')];
    const saved = settingsOf(account).codingDefaultEngine;
    return c.json({
      ...chooseCodingEngine({ claudeCode, codex, saved }),
      connected: { claude_code: claudeCode, codex },
    });
  });
}
