// An account at the local service, reached over a bad network.

import { FakeSocket } from '@ruvo/client/testing/fake-socket';
import { UnluckyNetwork } from '@ruvo/client/testing/unlucky-network';
import { saveCard } from '@ruvo/local-service/payment-cards';
import { Purchase, purchasesOf } from '@ruvo/local-service/purchase';
import { service } from '@ruvo/local-service/service';
import { settingsOf } from '@ruvo/local-service/settings';
import { type Account, World } from '@ruvo/local-service/world';
import type { Payment } from '@ruvo/protocol/payments/payment';
import { ProposePayment } from '@ruvo/protocol/payments/payment-proposal';
import { expect, vi } from 'vitest';

/**
 * Both phones sign in with this, so they share one account and its payments.
 */
export const ANN = { email: 'ann@example.com', password: 'a long password' };

/** How the service's own address is called. */
const CALL = { incoming: { headers: { host: 'localhost' } } };

const CONFIG = { payments: { processor: 'stripe', publishableKey: 'pk_test_1' } };

/**
 * One seed's whole surroundings. Building it replaces Date.now, Math.random and WebSocket
 * globally, so only one world can be in use at a time; the next one puts its own in their place.
 */
export class PayingWorld {
  readonly world = new World();
  readonly account: Account;
  readonly cards: string[];
  readonly network: UnluckyNetwork;
  /** Every copy of a payment that the server ever gave out. */
  readonly said: Payment[] = [];

  constructor(seed: number) {
    const { world } = this;
    // Anything that the service reports fails the test at once.
    const app = service(world, { reset: async () => {}, report: (text) => expect.fail(text) });
    // The config is answered right here, and every other call goes to the local service.
    this.network = new UnluckyNetwork(seed, true, (url, init) =>
      url.endsWith('/v1/config') ? Response.json(CONFIG) : app.fetch(new Request(url, init), CALL),
    );
    const { clock, random } = this.network;
    // Set before the account exists, so that its times and random values follow from the seed.
    vi.spyOn(Date, 'now').mockImplementation(() => clock.now());
    vi.spyOn(Math, 'random').mockImplementation(random);
    // Ends only when the test moves the clock that far.
    vi.spyOn(world, 'pause').mockImplementation((ms) => new Promise((end) => void clock.after(ms, end)));
    vi.stubGlobal('WebSocket', socketOf(world, this.network));

    this.account = world.addAccount(ANN.email, 'Ann');
    this.account.password = ANN.password;
    // In minor units. Proposals go up to 20_000, so one of 15_000 is above the per-purchase limit.
    Object.assign(settingsOf(this.account), { spendCapPerTxn: 10_000, spendCapMonthly: 1_000_000 });
    this.cards = (['visa', 'visa_3ds', 'declined'] as const).map((kind) => saveCard(this.account, kind).id);
    // Has to be taken before the spy is in place, or the replacement would call itself forever.
    const announce = this.account.announce.bind(this.account);
    vi.spyOn(this.account, 'announce').mockImplementation((kind, body) => {
      // Noted before it is announced, so no phone can show a copy from here that isn't in the list
      // yet.
      if (kind === 'payment') this.said.push(body as Payment);
      announce(kind, body);
    });
  }

  propose() {
    const proposal = {
      merchant: { name: 'Tea House' },
      purpose: 'Something nice',
      amountMinor: this.network.between(100, 20_000),
      currency: 'CAD',
      routes: {
        networkToken: { networkBusinessProfile: 'profile_test_0123456789' },
        merchantAccount: { account: 'ann' },
      },
    };
    return new Purchase(this.world, this.account, ProposePayment.parse(proposal));
  }

  raisePrice() {
    // Only the newest payment that is still proposed changes, and without one nothing happens. The
    // amount is drawn afresh, so it may also come out lower.
    const open = [...purchasesOf(this.account).values()].filter(({ record }) => record.status === 'proposed');
    open.at(-1)?.revise({ amountMinor: this.network.between(100, 20_000) });
  }

  /** The bank tells the server by itself what its customer said. */
  readonly hearBank = (secret: string, isTheirs: boolean) => {
    // A secret is the payment's id followed by "_secret".
    const purchase = purchasesOf(this.account).get(secret.replace('_secret', ''));
    // The bank may answer after the payment was declined or settled, and such an answer changes
    // nothing.
    if (purchase?.record.status !== 'requires_action') return;
    if (isTheirs) purchase.authorize();
    else purchase.change({ status: 'failed', failureReason: 'Your bank said no.' });
  };
}

/** News arrives in order, until the connection breaks. */
const socketOf = (world: World, network: UnluckyNetwork) =>
  class extends FakeSocket {
    /**
     * When the latest frame is due. If that is 1400 and the next one, sent at 1100, draws 50, it
     * waits until 1400 too instead of overtaking at 1150.
     */
    private last = 0;
    /**
     * Does nothing until the service has accepted the socket, so breaking off earlier does no
     * harm.
     */
    private leave = () => {};

    constructor(url: string, protocols: string[]) {
      super(url, protocols);
      // The second subprotocol carries the access token.
      network.clock.after(network.between(5, 300), () => this.answer(protocols[1] ?? ''));
    }

    private answer(token: string) {
      const access = world.signIns.check(token);
      // A refused token gives a string instead of an access. A state other than 0 means that the
      // socket was closed while still connecting.
      if (typeof access === 'string' || this.readyState !== 0) return this.ends();
      const { account, device } = access;
      const socket = { device, send: (frame: object) => this.deliver(frame), close: () => this.breakOff() };
      account.sockets.add(socket);
      this.leave = () => account.sockets.delete(socket);
      this.opens();
    }

    private deliver(frame: object) {
      const { clock } = network;
      this.last = Math.max(this.last, clock.now() + network.between(5, 500));
      clock.after(this.last - clock.now(), () => {
        // Frames still on their way when the connection went are lost.
        if (this.readyState !== 1) return;
        // One frame in twenty is lost along with its connection, so the app has to catch up by
        // other means.
        if (network.strikes(0.05)) this.breakOff();
        else this.says(frame);
      });
    }

    private breakOff() {
      // Leaves the account first, so that it sends nothing more to a socket that has ended.
      this.leave();
      this.ends();
    }

    override close() {
      super.close();
      // The end follows a little later, as a real socket's close event does.
      network.clock.after(10, () => this.breakOff());
    }
  };
