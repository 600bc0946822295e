// Browsers whose extension shows a code and waits to be let in. Computers that do so are answered elsewhere.

import type { PairInfo } from '@ruvo/client/computers/pair-facts';
import { z } from 'zod';
import type { App, Call } from '../app';
import { readBody } from '../read-body';
import { type Account, firstNameOf } from '../world';
import { changeLink } from './links';

/** By the service whose browser shows it. */
export const BROWSER_CODES = { chrome: 'CHRM-2345', safari: 'SAFR-2345' };

type Service = keyof typeof BROWSER_CODES;

const nameOf = (service: Service, account: Account) =>
  `${service === 'chrome' ? 'Chrome' : 'Safari'} on ${firstNameOf(account)}’s laptop`;

/**
 * Takes whatever the query or body held; anything but an exact match gives undefined, and the
 * caller passes the request on.
 */
const waiting = (code: unknown): Service | undefined =>
  (Object.keys(BROWSER_CODES) as Service[]).find((service) => BROWSER_CODES[service] === code);

const codeIn = async (c: Call) => (await readBody(c, z.object({ code: z.string() }))).code;

export function browsers(app: App) {
  // For other codes next hands the request to a later handler of the same path, so these routes
  // must be registered before the ones for computers.
  app.get('/v1/nodes/pair/info', (c, next) => {
    const service = waiting(c.req.query('code'));
    if (!service) return next();
    const info: PairInfo = { name: nameOf(service, c.var.account), os: 'macOS', platform: 'browser' };
    return Promise.resolve(c.json(info));
  });

  app.post('/v1/nodes/pair/approve', async (c, next) => {
    const service = waiting(await codeIn(c));
    if (!service) return next();
    changeLink(c.var.account, service, { state: 'connected', browsers: [{ online: true }] });
    // The service name, such as chrome, stands in as the device id; no device is added here.
    return c.json({ name: nameOf(service, c.var.account), deviceId: service });
  });

  // Denying changes nothing that is stored: the code can still be approved afterwards.
  app.post('/v1/nodes/pair/deny', async (c, next) => (waiting(await codeIn(c)) ? c.body(null, 204) : next()));
}
