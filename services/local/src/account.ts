/*
 * Lets a signed-in account read and change itself: confirm its address, set a password, look at
 * its usage, and delete itself. The routes for codes share one `codes` store, so a code that one
 * route sends to the account's address is redeemed by another. Bodies pass through `readBody` and
 * a schema before anything changes, and a failed proof leaves as a thrown `Refusal`.
 */
import { EDGE_CLOSE } from '@ruvo/protocol/server/edge-close';
import { z } from 'zod';
import type { App } from './app';
import { EmailCode, emailCodes } from './email-codes';
import { Password } from './enter-account';
import { instanceOf } from './instance';
import { readBody } from './read-body';
import { Refusal } from './refusal';
import { settingsOf } from './settings';
import type { World } from './world';

export function account(app: App, world: World) {
  const codes = emailCodes(world);

  app.get('/v1/me', (c) => {
    const { account } = c.var;
    return c.json({ user: account.user, instance: instanceOf(account), settings: settingsOf(account) });
  });

  app.post('/v1/auth/email/verify/start', (c) => {
    const { email, emailVerified } = c.var.account;
    return c.json(emailVerified ? { verified: true } : codes.send(email));
  });

  app.post('/v1/auth/email/verify', async (c) => {
    const { code } = await readBody(c, z.object({ code: EmailCode }));
    codes.redeem(c.var.account.email, code);
    c.var.account.emailVerified = true;
    return c.json({ user: c.var.account.user });
  });

  app.post('/v1/me/password', async (c) => {
    const { account } = c.var;
    const record = z.object({
      password: Password,
      current: z.string().optional(),
      code: EmailCode.optional(),
    });
    const { password, current, code } = await readBody(c, record);
    // A code outweighs `current`, which isn't looked at when both are given. The result of
    // `redeem` isn't read either, so only a throw from it keeps the new password from being set.
    if (code) codes.redeem(account.email, code);
    else if (account.password !== undefined && current === undefined) {
      throw new Refusal(403, 'reauth_required', 'Show that it’s you first.');
    } else if (account.password !== undefined && current !== account.password) {
      throw new Refusal(403, 'forbidden', 'Wrong password.');
    }
    account.password = password;
    return c.json({ user: account.user });
  });

  app.post('/v1/me/reauth-code', async (c) => {
    await readBody(c, z.object({ purpose: z.string() }));
    return c.json(codes.send(c.var.account.email));
  });

  app.get('/v1/usage/plan', (c) => {
    // Hour 24 rolls over into the next UTC day: at 23:59 the reset is a minute away, at 00:00 a
    // whole day.
    const midnight = new Date().setUTCHours(24, 0, 0, 0);
    // The numbers belong together: 2.5 − 0.9 leaves 1.6, and 0.9 / 2.5 is the `fraction` of 0.36.
    const display = { limit: 2.5, left: 1.6, used: 0.9, currency: 'USD' };
    return c.json({ scope: 'plan', fraction: 0.36, resetsAt: new Date(midnight).toISOString(), display });
  });

  app.post('/v1/me/delete-code', (c) => c.json(codes.send(c.var.account.email)));

  app.delete('/v1/me', async (c) => {
    const { account } = c.var;
    // The union takes the first form that fits, and drops other keys. A body with a valid code and
    // a password therefore counts as a code alone.
    const proof = z.union([z.object({ code: EmailCode }), z.object({ password: z.string() })]);
    const { email, ...given } = await readBody(c, z.object({ email: z.string() }).and(proof));
    if (email.toLowerCase() !== account.email) {
      throw new Refusal(400, 'email_mismatch', 'That is not the address of this account.');
    }
    if ('code' in given) codes.redeem(account.email, given.code);
    else if (given.password !== account.password) throw new Refusal(403, 'forbidden', 'Wrong password.');
    for (const device of account.devices) world.signIns.close(device);
    account.disconnect(EDGE_CLOSE.revoked);
    world.accounts.delete(account.email);
    return c.body(null, 204);
  });
}
