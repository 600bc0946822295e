// What people type into the app's forms for secrets. The vault takes it in, and no answer ever gives it out again.

import { randomUUID } from 'node:crypto';
import type { CatalogEntry } from '@ruvo/protocol/connections/catalog-entry';
import type { ConnectStart } from '@ruvo/protocol/connections/connect-replies';
import { SOCIAL_PROVIDERS } from '@ruvo/protocol/connections/social-sign-in';
import { z } from 'zod';
import type { App, Call } from '../app';
import { ownState } from '../own-state';
import { readBody } from '../read-body';
import { notFound, Refusal } from '../refusal';
import type { Account } from '../world';
import { changeLink, cutLink } from './links';

interface Request {
  id: string;
  status: 'pending' | 'fulfilled' | 'declined' | 'social';
  /** The service by its name, or the site. */
  service: string;
  kind: 'connection' | 'site_login';
  /** What it is for: a service, as "connection:trello". */
  scope: string;
  reason: string;
  fields: { name: string; label: string; secret: boolean }[];
  createdAt: string;
}

const requestsOf = ownState((_account: Account) => new Map<string, Request>());
interface Kept {
  id: string;
  createdAt: string;
  values: Record<string, string>;
}

/** By what each is for. */
const vaultOf = ownState((_account: Account) => new Map<string, Kept>());

const keep = (account: Account, scope: string, values: Kept['values']) =>
  vaultOf(account).set(scope, { id: randomUUID(), createdAt: new Date().toISOString(), values });

export const seedVault = (account: Account) =>
  keep(account, 'site:library.example.com', { username: 'robin', password: 'made up' });

const LOGIN = [
  { name: 'username', label: 'Username or email', secret: false },
  { name: 'password', label: 'Password', secret: true },
];

export function askForSecret(account: Account, entry: CatalogEntry): ConnectStart {
  const fields = [...(entry.fields ?? LOGIN)];
  const requestId = ask(account, {
    service: entry.name,
    kind: 'connection',
    scope: `connection:${entry.id}`,
    reason: entry.unlocks.join(', '),
    fields,
  });
  return { kind: 'secret', requestId, fields };
}

/** The assistant needs to get into a web site. */
export const askForLogin = (account: Account, site: string, reason: string) =>
  ask(account, { service: site, kind: 'site_login', scope: `site:${site}`, reason, fields: LOGIN });

function ask(account: Account, wish: Omit<Request, 'id' | 'status' | 'createdAt'>): string {
  const id = randomUUID();
  requestsOf(account).set(id, { ...wish, id, status: 'pending', createdAt: new Date().toISOString() });
  account.announce('credential_request', { id });
  return id;
}

export function vault(app: App) {
  app.get('/v1/vault', (c) =>
    c.json(
      [...vaultOf(c.var.account)].map(([scope, { id, createdAt }]) => ({ id, createdAt, ...placeOf(scope) })),
    ),
  );
  app.delete('/v1/vault/:id', (c) => {
    const { account } = c.var;
    const [scope] = [...vaultOf(account)].find(([, { id }]) => id === c.req.param('id')) ?? [];
    if (!scope) throw notFound('entry');
    vaultOf(account).delete(scope);
    if (scope.startsWith('connection:')) cutLink(account, scope.replace('connection:', ''));
    return c.body(null, 204);
  });

  app.get('/v1/credential-requests', (c) => {
    const wanted = c.req.query('status');
    const requests = [...requestsOf(c.var.account).values()];
    return c.json(requests.filter(({ status }) => !wanted || status === wanted));
  });

  app.post('/v1/credential-requests/:id/fulfil', async (c) => {
    const request = openRequest(c);
    const { values } = await readBody(c, z.object({ values: z.record(z.string(), z.string().min(1)) }));
    if (request.fields.some(({ name }) => !values[name])) {
      throw new Refusal(400, 'incomplete', 'Something is missing.');
    }
    if (Object.values(values).includes(REFUSED_SECRET)) {
      throw new Refusal(400, 'refused', 'The service doesn’t accept this. Check it and try again.');
    }
    const { account } = c.var;
    keep(account, request.scope, values);
    settle(account, request, 'fulfilled');
    if (request.kind === 'connection') changeLink(account, serviceOf(request), { state: 'connected' });
    return c.body(null, 204);
  });

  app.post('/v1/credential-requests/:id/decline', (c) => {
    settle(c.var.account, openRequest(c), 'declined');
    return c.body(null, 204);
  });

  app.post('/v1/credential-requests/:id/social', async (c) => {
    await readBody(c, z.object({ provider: z.enum(SOCIAL_PROVIDERS), site: z.string().min(1).optional() }));
    settle(c.var.account, openRequest(c), 'social');
    return c.body(null, 204);
  });
}

/** Sites belong to one service of the catalog. */
const placeOf = (scope: string) =>
  scope.startsWith('site:')
    ? { service: 'site_logins', name: scope.replace('site:', '') }
    : { service: scope.replace('connection:', '') };

/** Every service refuses it. */
export const REFUSED_SECRET = 'not this one';

const serviceOf = ({ scope }: Request) => scope.replace('connection:', '');

function openRequest(c: Call): Request {
  const request = requestsOf(c.var.account).get(c.req.param('id') ?? '');
  if (request?.status !== 'pending') throw notFound('request');
  return request;
}

function settle(account: Account, request: Request, status: Request['status']) {
  request.status = status;
  account.announce('credential_request', { id: request.id });
}
