// The one-time codes that the real service sends by e-mail. Here they come back in the answer, as `devCode`.

import { randomInt } from 'node:crypto';
import { z } from 'zod';
import { ownState } from './own-state';
import { RateLimit } from './rate-limit';
import { Refusal } from './refusal';
import type { World } from './world';

export const EmailCode = z.string().regex(/^\d{6}$/, 'six digits');

const CODE_LIFE_MS = 10 * 60_000;
const TRIES = 5;

const refuse = (message: string) => new Refusal(401, 'unauthorized', message);

class EmailCodes {
  readonly #sent = new Map<string, { code: string; end: number; tries: number }>();
  readonly #limit = new RateLimit(10);

  /** Earlier codes for the address no longer work. */
  send(email: string) {
    this.#limit.count(email);
    const code = String(randomInt(1_000_000)).padStart(6, '0');
    this.#sent.set(email, { code, end: Date.now() + CODE_LIFE_MS, tries: 0 });
    return { devCode: code };
  }

  /** Uses the code up, or refuses it. */
  redeem(email: string, code: string) {
    const sent = this.#sent.get(email);
    if (!sent) throw refuse('Wrong code');
    if (sent.end < Date.now()) throw refuse('Code expired');
    if (sent.tries >= TRIES) throw refuse('Too many attempts');
    sent.tries++;
    if (sent.code !== code) throw refuse('Wrong code');
    this.#sent.delete(email);
  }
}

export const emailCodes = ownState((_world: World) => new EmailCodes());
