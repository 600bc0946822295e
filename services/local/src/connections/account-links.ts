// The person's own messaging accounts, which their instance joins as one more device. The code leads to a page that plays the
// phone which scans it.

import type { LinkStatus } from '@ruvo/protocol/connections/connect-replies';
import { z } from 'zod';
import type { App, Call } from '../app';
import { ownState } from '../own-state';
import { readBody } from '../read-body';
import { notFound } from '../refusal';
import type { Account, World } from '../world';
import { beginFlow, connected, ended, type Flow } from './flows';
import { cutLink } from './links';
import { outsidePage } from './outside-pages';

/** Protects the Telegram account that is linked here. */
export const CLOUD_PASSWORD = 'lisbon';

const WAKES_MS = 1500;
const CODE_LIFE_MS = 20_000;
const SETS_UP_MS = 2000;

/**
 * Where `number` is null, the link goes by the name of the account's owner. With `hasPassword`, a
 * password step comes between the scan and the setup. The service name can differ from the key,
 * which is what the paths use.
 */
const APPS = {
  whatsapp: { service: 'whatsapp', number: '+351 910 000 000', hasPassword: false },
  telegram: { service: 'telegram_account', number: null, hasPassword: true },
} as const;
type Messenger = keyof typeof APPS;

/** One attempt to join an account. */
class Joining {
  /**
   * Goes from waking to qr, for Telegram on to password, then to linking and connected; a refusal
   * on the phone ends in error. Clients learn of each step by asking again.
   */
  status: LinkStatus = { status: 'waking' };

  constructor(
    private readonly world: World,
    private readonly flow: Flow,
    private readonly messenger: Messenger,
    page: string,
  ) {
    const { hasPassword } = APPS[messenger];
    const askPassword = () => {
      this.status = { status: 'password', hint: 'a city' };
    };
    flow.page = {
      says: 'This is the phone that scans the code. Let one more device use the account?',
      choices: {
        // WhatsApp starts setting up at once, while Telegram waits until unlock gets the right
        // password.
        Link: () => (hasPassword ? askPassword() : void this.setUp()),
        'Don’t link': () => {
          this.status = { status: 'error', error: 'The phone refused the link.' };
          ended(flow, 'cancelled');
        },
      },
    };
    // Runs on in the background, as a constructor can't wait. If a pause is rejected, the codes
    // simply stop, without an unhandled rejection.
    void this.showCodes(page).catch(() => {});
  }

  /** Each is good for a while only. */
  private async showCodes(page: string) {
    await this.world.pause(WAKES_MS);
    // The status is looked at again after each pause, so an answer from the phone ends the loop
    // and isn't overwritten by a new code. Until then the codes go on: code=1, after 20 seconds
    // code=2, and so forth.
    for (let n = 1; ['waking', 'qr'].includes(this.status.status); n++) {
      this.status = { status: 'qr', qr: `${page}?code=${n}` };
      await this.world.pause(CODE_LIFE_MS);
    }
  }

  unlock(password: string) {
    // A password at any other step is ignored, so a repeated one can't start the setup twice. A
    // wrong one leaves the step and its hint in place, and the person can try again.
    if (this.status.status !== 'password') return;
    if (password === CLOUD_PASSWORD) void this.setUp();
    else this.status = { ...this.status, error: 'That password is wrong.' };
  }

  /**
   * Sets linking before its first wait, so the reply to the right password already shows it.
   */
  private async setUp() {
    const account = APPS[this.messenger].number ?? this.flow.account.name;
    this.status = { status: 'linking' };
    // A rejected pause only cuts the wait short; the account is connected all the same.
    await this.world.pause(SETS_UP_MS).catch(() => {});
    connected(this.flow, account);
    this.status = { status: 'connected', account };
  }
}

/**
 * One attempt for each messenger of an account; starting again replaces the entry.
 */
const joiningsOf = ownState((_account: Account) => new Map<Messenger, Joining>());

export function accountLinks(app: App, world: World) {
  for (const messenger of ['whatsapp', 'telegram'] as const) {
    const path = `/u/ostrel-cloud/${messenger}/link`;
    const { service } = APPS[messenger];
    const joining = (c: Call) => {
      const open = joiningsOf(c.var.account).get(messenger);
      if (!open) throw notFound('link');
      return open;
    };

    app.post(path, (c) => {
      const { account } = c.var;
      const flow = beginFlow(world, account, service);
      const begun = new Joining(world, flow, messenger, outsidePage(c, flow));
      joiningsOf(account).set(messenger, begun);
      // Still waking, since showCodes waits before it sets the first code.
      return c.json(begun.status);
    });

    app.get(path, (c) => c.json(joining(c).status));

    app.post(`${path}/password`, async (c) => {
      joining(c).unlock((await readBody(c, z.object({ password: z.string() }))).password);
      // A wrong password is no failed request: the error is in the status.
      return c.json(joining(c).status);
    });

    app.delete(path, (c) => {
      const { account } = c.var;
      // Checks and removes in one step, so a second delete finds nothing and doesn't get as far as
      // cutLink.
      if (!joiningsOf(account).delete(messenger)) throw notFound('link');
      cutLink(account, service);
      return c.body(null, 204);
    });
  }
}
