/*
 * Answers the HTTP requests about an account's shops. The handlers keep no state: they read and
 * check the input, then call the account's `shopsOf` object, which holds the lists, announces
 * changes and throws the refusals for unknown ids. Connecting by OAuth takes two steps, a flow
 * whose page offers choices and the choice itself, which adds the store; connecting by token does
 * it in one request. Lists are filtered here, and changes are also paged here.
 */
import { agentCommands } from '@ruvo/protocol/stores/coding-agents';
import { SHOPIFY_SCOPES } from '@ruvo/protocol/stores/scopes';
import { looksLikeAdminToken, normalizeShopDomain } from '@ruvo/protocol/stores/shop-address';
import { AgentCreate, ShopifyStorePatch } from '@ruvo/protocol/stores/store-records';
import { z } from 'zod';
import type { App, Call } from '../app';
import { beginFlow, connected, ended } from '../connections/flows';
import { outsidePage, returnUrlTo } from '../connections/outside-pages';
import { readBody } from '../read-body';
import { Refusal } from '../refusal';
import type { World } from '../world';
import { shopsOf } from './shops';

const BASE = '/v1/shopify';
const Shop = z.object({ shop: z.string() });

export function stores(app: App, world: World) {
  const shops = (c: Call) => shopsOf(c.var.account);
  const idIn = (c: Call) => c.req.param('id') ?? '';

  app.get(`${BASE}/config`, (c) => c.json({ oauthConfigured: true }));
  app.get(`${BASE}/stores`, (c) => c.json(shops(c).all));
  app.patch(`${BASE}/stores/:id`, async (c) =>
    c.json(shops(c).change(idIn(c), await readBody(c, ShopifyStorePatch))),
  );
  app.delete(`${BASE}/stores/:id`, (c) => {
    shops(c).disconnect(idIn(c));
    return c.json({});
  });
  // No shop is contacted: the check succeeds at once, and going through `change` also announces it
  // to the account.
  app.post(`${BASE}/stores/:id/check`, (c) =>
    c.json(shops(c).change(idIn(c), { lastCheckAt: new Date().toISOString(), lastCheckOk: true })),
  );

  app.post(`${BASE}/connect/start`, async (c) => {
    // The domain is checked before the flow begins, so a bad address leaves no flow behind.
    const shop = domainIn((await readBody(c, Shop)).shop);
    const flow = beginFlow(world, c.var.account, 'shopify', returnUrlTo(c, 'shopify'));
    // Runs when a choice is made on the page, after this request has been answered. Until then the
    // account has no new store.
    const install = (scopes: string[]) => {
      connected(flow, shop);
      shops(c).connect(shop, 'oauth', scopes);
    };
    // The second choice drops the scopes with "orders" in their name, which gives a store that was
    // granted less than the core list. Cancelling ends the flow and adds nothing.
    flow.page = {
      says: `${shop}: Ruvo AI would like to manage this store.`,
      choices: {
        Install: () => install(SHOPIFY_SCOPES.core),
        'Install with less': () => install(SHOPIFY_SCOPES.core.filter((scope) => !scope.includes('orders'))),
        Cancel: () => ended(flow, 'cancelled'),
      },
    };
    return c.json({ url: outsidePage(c, flow) });
  });
  app.post(`${BASE}/connect/token`, async (c) => {
    const { shop, token } = await readBody(c, Shop.extend({ token: z.string() }));
    // Checked before the domain, so a bad token together with a bad address gives 401, not 400.
    // The token itself isn't passed on to `connect`.
    if (!looksLikeAdminToken(token)) throw new Refusal(401, 'invalid_token', 'Shopify doesn’t know it.');
    return c.json(shops(c).connect(domainIn(shop), 'token', SHOPIFY_SCOPES.core));
  });

  app.get(`${BASE}/approvals`, (c) => {
    // Without a status the pending ones are listed. The comparison is exact, so an unknown status
    // gives an empty list.
    const { status = 'pending' } = c.req.query();
    return c.json(shops(c).approvals.filter((approval) => approval.status === status));
  });
  app.post(`${BASE}/approvals/:id/decide`, async (c) => {
    const { approve } = await readBody(c, z.object({ approve: z.boolean() }));
    return c.json(shops(c).decide(idIn(c), approve));
  });

  app.get(`${BASE}/changes`, (c) => {
    // `before` is the `seq` at which the previous page ended. Number('Infinity') is Infinity, so
    // the first page leaves nothing out.
    const { storeId, limit = '30', before = 'Infinity' } = c.req.query();
    const all = shops(c).changes.filter(
      (change) => (!storeId || change.storeId === storeId) && change.seq < Number(before),
    );
    const changes = all.slice(0, Number(limit));
    // Relies on `changes` being newest first. With 45 changes and a limit of 30, the first page
    // holds 45 to 16 and `next` is "16"; the second holds 15 to 1, nothing is left over, and
    // `next` is null.
    return c.json({ changes, next: all.length > changes.length ? String(changes.at(-1)?.seq) : null });
  });
  app.post(`${BASE}/changes/:id/restore`, async (c) => {
    const how = z.object({ dryRun: z.boolean().optional(), force: z.boolean().optional() });
    return c.json(shops(c).restore(idIn(c), await readBody(c, how)));
  });

  app.get(`${BASE}/stores/:id/agents`, (c) =>
    c.json(shops(c).agents.filter(({ storeId }) => storeId === idIn(c))),
  );
  app.post(`${BASE}/stores/:id/agents`, async (c) => {
    // This response is where the full token is handed out: the stored agent keeps just its prefix.
    // The commands carry the origin that the caller used.
    const { agent, token } = shops(c).connectAgent(idIn(c), await readBody(c, AgentCreate));
    return c.json({ agent, token, commands: agentCommands(new URL(c.req.url).origin, token) });
  });
  app.delete(`${BASE}/agents/:id`, (c) => {
    shops(c).revoke(idIn(c));
    return c.json({});
  });
  app.get(`${BASE}/coding-tasks`, (c) => {
    const { storeId } = c.req.query();
    return c.json(shops(c).tasks.filter((task) => !storeId || task.storeId === storeId));
  });
  app.post(`${BASE}/coding-tasks/:id/cancel`, (c) => c.json(shops(c).cancel(idIn(c))));
}

/**
 * Throws before the callers store anything, so the shops are kept under their normalized domain.
 */
function domainIn(shop: string): string {
  const domain = normalizeShopDomain(shop);
  if (!domain) throw new Refusal(400, 'bad_shop', 'This is no address of a store.');
  return domain;
}
