// Signing in through Google or a company's identity provider. Nobody has to type anything there: the page sends
// the browser straight back to the app, with a one-time code that the app exchanges for a sign-in.

import { randomBytes } from 'node:crypto';
import { DeviceInfo } from '@ruvo/protocol/account/device';
import { z } from 'zod';
import type { App, Call } from './app';
import { createAccount, Email, nameIn, signInAs } from './enter-account';
import { readBody } from './read-body';
import { Refusal } from './refusal';
import { SEEDED } from './seed';
import type { World } from './world';

/** Whoever has an address here signs in through the company. */
const COMPANY_DOMAIN = 'company.example';
const APP_RETURN_URL = 'morvane://auth/callback';
const EXCHANGE_LIFE_MS = 5 * 60_000;

export const isCompanyEmail = (email: string) => email.endsWith(`@${COMPANY_DOMAIN}`);

export function singleSignOn(app: App, world: World) {
  const exchanges = new Map<string, { email: string; publicKey: string; end: number }>();

  /** What the provider's page does once the person has signed in there. */
  const sendBack = (c: Call, email: string) => {
    const { publicKey = '', app: fromApp } = c.req.query();
    const exchange = randomBytes(16).toString('base64url');
    exchanges.set(exchange, { email, publicKey, end: Date.now() + EXCHANGE_LIFE_MS });
    const returnUrl = fromApp ? APP_RETURN_URL : `${pageOrigin(c)}/auth/callback`;
    return c.redirect(`${returnUrl}?exchange=${exchange}`);
  };

  app.get('/v1/sso/discover', (c) => {
    const sso = isCompanyEmail(c.req.query('email')?.toLowerCase() ?? '');
    return c.json(sso ? { sso, startUrl: `${new URL(c.req.url).origin}/v1/sso/company/start` } : { sso });
  });

  app.get('/v1/sso/company/start', (c) => {
    const hint = Email.safeParse(c.req.query('login_hint')).data;
    return sendBack(c, hint && isCompanyEmail(hint) ? hint : `sam@${COMPANY_DOMAIN}`);
  });

  app.post('/v1/auth/oauth/google/start', async (c) => {
    const record = z.object({ device: DeviceInfo, app: z.boolean().optional() });
    const { device, app: fromApp } = await readBody(c, record);
    const url = new URL('/v1/auth/oauth/google/page', c.req.url);
    url.searchParams.set('publicKey', device.publicKey);
    if (fromApp) url.searchParams.set('app', '1');
    return c.json({ url });
  });

  app.get('/v1/auth/oauth/google/page', (c) => sendBack(c, SEEDED.email));

  app.post('/v1/auth/oauth/exchange', async (c) => {
    const record = z.object({ exchange: z.string(), device: DeviceInfo });
    const { exchange, device } = await readBody(c, record);
    const granted = exchanges.get(exchange);
    // The code is for the device that asked for it, and for one use.
    if (!granted || granted.end < Date.now() || granted.publicKey !== device.publicKey) {
      throw new Refusal(400, 'exchange_expired', 'Sign-in link expired. Try again.');
    }
    exchanges.delete(exchange);
    const { email } = granted;
    const account = world.accounts.get(email) ?? createAccount(world, email, nameIn(email));
    account.emailVerified = true;
    return c.json(signInAs(world, account, device));
  });
}

/** Where to send the browser back to: the page that it came from. In development that is not this service. */
function pageOrigin(c: Call) {
  const opener = c.req.header('referer') ?? '';
  return new URL(URL.canParse(opener) ? opener : c.req.url).origin;
}
