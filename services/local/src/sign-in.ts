// Every way of signing in, except through another company's page (`single-sign-on`).

import { DeviceInfo } from '@ruvo/protocol/account/device';
import { refreshSigningString } from '@ruvo/protocol/approvals/proofs';
import { EDGE_CLOSE } from '@ruvo/protocol/server/edge-close';
import { z } from 'zod';
import type { App, Middleware } from './app';
import { EmailCode, emailCodes } from './email-codes';
import { createAccount, Email, nameIn, Password, signInAs } from './enter-account';
import { RateLimit } from './rate-limit';
import { readBody } from './read-body';
import { Refusal } from './refusal';
import { isSigned } from './signature';
import { isCompanyEmail } from './single-sign-on';
import type { World } from './world';

/** How far a device's clock may be off when it signs a renewal. */
const CLOCK_TOLERANCE_S = 300;

/**
 * Trimmed before it is measured, so a name of spaces alone is refused.
 */
const Name = z.string().trim().min(1).max(80);

export function signIn(app: App, world: World) {
  // Made once for the service and kept by email, so tries from different devices add up.
  const passwordTries = new RateLimit(5);
  const codes = emailCodes(world);

  app.post('/v1/auth/login', async (c) => {
    const record = z.object({ email: Email, password: z.string().min(1), device: DeviceInfo });
    const { email, password, device } = await readBody(c, record);
    // Asked before the try is counted, so company addresses don't use up any.
    if (isCompanyEmail(email)) {
      throw new Refusal(403, 'sso_required', 'Your company signs in with single sign-on.');
    }
    // Counts before the password is compared. After five failures the sixth try is refused, even
    // with the right password.
    passwordTries.count(email);
    const account = world.accounts.get(email);
    // One answer for an unknown email and a wrong password, so a login doesn't tell which it was.
    // An account without a password has undefined here, which equals no text that is sent.
    if (!account || account.password !== password) {
      throw new Refusal(401, 'unauthorized', 'Wrong email or password.');
    }
    // A login that succeeds clears the count, so scattered typing mistakes don't add up to a
    // refusal.
    passwordTries.forget(email);
    return c.json(signInAs(world, account, device));
  });

  app.post('/v1/auth/signup', async (c) => {
    const record = z.object({ email: Email, password: Password, name: Name, device: DeviceInfo });
    const { email, password, name, device } = await readBody(c, record);
    if (world.accounts.has(email)) throw new Refusal(409, 'conflict', 'That email already has an account.');
    const account = createAccount(world, email, name);
    account.password = password;
    return c.json(signInAs(world, account, device));
  });

  app.post('/v1/auth/magic/start', async (c) => {
    const { email } = await readBody(c, z.object({ email: Email }));
    return c.json(codes.send(email));
  });

  app.post('/v1/auth/magic/verify', async (c) => {
    const record = z.object({ email: Email, code: EmailCode, name: Name.optional(), device: DeviceInfo });
    const { email, code, name, device } = await readBody(c, record);
    // Throws on a wrong code. It has to come first, as the lines below make accounts and mark the
    // address as verified on the strength of it.
    codes.redeem(email, code);
    const account = world.accounts.get(email) ?? createAccount(world, email, name ?? nameIn(email));
    // Whoever chose that password never proved that the address is theirs.
    const foreignPassword = !account.emailVerified && account.password !== undefined;
    // Worked out before `emailVerified` is set, which would make the condition false. Example:
    // someone signs up with a password, and the address's owner later enters by code; the password
    // goes, and the answer says `password_cleared`.
    if (foreignPassword) account.password = undefined;
    account.emailVerified = true;
    return c.json(signInAs(world, account, device, foreignPassword ? 'password_cleared' : undefined));
  });

  app.post('/v1/auth/password/reset', async (c) => {
    const record = z.object({ email: Email, code: EmailCode, password: Password, device: DeviceInfo });
    const { email, code, password, device } = await readBody(c, record);
    codes.redeem(email, code);
    const account = world.accounts.get(email);
    // Unlike the route above, this one makes no account for an unknown email.
    if (!account) throw new Refusal(401, 'unauthorized', 'Wrong code');
    Object.assign(account, { password, emailVerified: true });
    return c.json(signInAs(world, account, device));
  });

  app.post('/v1/auth/refresh', async (c) => {
    const record = z.object({ deviceId: z.string(), refreshToken: z.string(), ts: z.int(), sig: z.string() });
    const { deviceId, refreshToken, ts, sig } = await readBody(c, record);
    const signIn = world.signIns.renewable(deviceId, refreshToken);
    // `ts` is in seconds and may lie on either side of now: 300 s off passes, 301 s does not.
    const fresh = Math.abs(Date.now() / 1000 - ts) <= CLOCK_TOLERANCE_S;
    // The signature is checked against the key stored with the sign-in, not one from the request,
    // so the refresh token alone is not enough. `signIn` is tested first because its device holds
    // that key.
    if (!signIn || !fresh || !isSigned(refreshSigningString(deviceId, ts), sig, signIn.device.publicKey)) {
      throw new Refusal(401, 'unauthorized', 'Sign in again.');
    }
    const { account, device } = signIn;
    // `renew` keeps the shown refresh token valid beside the new one, so a device that loses this
    // answer can ask again with the old one.
    return c.json({
      ...world.signIns.renew(signIn, refreshToken),
      device: { id: device.id },
      user: account.user,
    });
  });
}

/** Unlike the routes above, these are only for those who are signed in. */
export function signOut(app: App, world: World) {
  app.post('/v1/auth/logout', (c) => {
    // Closed first, so the device's tokens are already unknown to `check` when its connections are
    // cut.
    world.signIns.close(c.var.device);
    c.var.account.disconnect(EDGE_CLOSE.revoked, c.var.device);
    return c.body(null, 204);
  });

  app.post('/v1/auth/logout-all', (c) => {
    // Includes the device that asks.
    for (const device of c.var.account.devices) world.signIns.close(device);
    c.var.account.disconnect(EDGE_CLOSE.revoked);
    return c.body(null, 204);
  });
}

/** Lets nobody past without a valid access token, and tells the features who asks. */
export const onlySignedIn =
  (world: World): Middleware =>
  async (c, next) => {
    const [, token = ''] = /^Bearer (.+)$/.exec(c.req.header('authorization') ?? '') ?? [];
    const access = world.signIns.check(token);
    // `check` gives a text, 'expired' or 'unknown', when the token is no good, and the sign-in
    // otherwise. Both texts lead to the same answer.
    if (typeof access === 'string') throw new Refusal(401, 'unauthorized', 'Sign in again.');
    access.device.lastSeenAt = new Date().toISOString();
    // Has to be set before `next`, since the features read `c.var.account` and `c.var.device`
    // without checking them.
    c.set('account', access.account);
    c.set('device', access.device);
    await next();
  };
