// What one running service knows: its accounts, who is signed in, and how fast time passes for the assistant.

import { randomUUID } from 'node:crypto';
import { setImmediate, setTimeout } from 'node:timers/promises';
import type { User } from '@ruvo/client/account/account-types';
import type { AccountEventBodies } from '@ruvo/protocol/account/account-events';
import type { DeviceInfo } from '@ruvo/protocol/account/device';
import type { ClientFrame } from '@ruvo/protocol/server/frames';
import { SignIns } from './sign-ins';

/** A device that has signed in, or a paired computer (platform "node"). */
export interface Device extends DeviceInfo {
  readonly id: string;
  os?: string;
  readonly createdAt: string;
  lastSeenAt: string;
  revokedAt?: string;
}

type Frame = ClientFrame & { seq?: number };

export interface AccountSocket {
  device: Device;
  send(frame: Frame): void;
  close(code: number): void;
}

type EventBody<Kind> = Kind extends keyof AccountEventBodies ? AccountEventBodies[Kind] : unknown;

export class Account {
  readonly id = randomUUID();
  readonly devices: Device[] = [];
  password?: string;
  emailVerified = false;
  readonly sockets = new Set<AccountSocket>();
  #lastSeq = 0;

  constructor(
    readonly email: string,
    readonly name: string,
  ) {}

  get user(): User {
    const { id, email, name, emailVerified, password } = this;
    return { id, email, name, emailVerified, hasPassword: password !== undefined };
  }

  send(frame: Frame) {
    for (const socket of this.sockets) socket.send(frame);
  }

  /** Ends the sockets of one device, or of all. */
  disconnect(code: number, device?: Device) {
    for (const socket of [...this.sockets]) {
      if (!device || socket.device === device) socket.close(code);
    }
  }

  announce<Kind extends string>(kind: Kind, body: EventBody<Kind>) {
    this.#lastSeq++;
    this.send({ ch: 'events', kind, seq: this.#lastSeq, body });
  }

  /** Pretends that this many events got lost on their way. */
  skipEvents(count: number) {
    this.#lastSeq += count;
  }
}

/** As friends call them. */
export const firstNameOf = ({ name }: Account) => name.split(' ', 1)[0] ?? name;

/** A message as it reached the service, for tests that count them. */
export interface ReceivedMessage {
  sessionId: string;
  text: string;
  key: string | null;
  answer: 'accepted' | 'duplicate_message' | 'run_active';
  /** The approval mode and the model tier that it met. */
  mode: string;
  tier: string | null;
  /** What it says about learning. */
  edu?: Record<string, string>;
}

export class World {
  /** By e-mail address. */
  readonly accounts = new Map<string, Account>();
  readonly signIns = new SignIns();
  readonly received: ReceivedMessage[] = [];
  /** How many times faster than natural the assistant thinks, writes and works. */
  speed = 1;
  readonly #life = new AbortController();

  addAccount(email: string, name: string): Account {
    const account = new Account(email, name);
    this.accounts.set(email, account);
    return account;
  }

  /** Aborts when the service is closed or reset. Everything that goes on by itself must stop then. */
  get ended() {
    return this.#life.signal;
  }

  end() {
    this.#life.abort();
  }

  /** Waits as long as `ms` take at this world's speed; rejects when the signal aborts. */
  async pause(ms: number, signal: AbortSignal = this.ended) {
    const wait = ms / this.speed;
    if (wait >= 1) await setTimeout(wait, undefined, { signal });
    else await setImmediate(undefined, { signal });
  }
}
