// Who holds which tokens.

import { randomBytes } from 'node:crypto';
import type { Account, Device } from './world';

const ACCESS_TOKEN_LIFE_S = 3600;

export interface SignIn {
  account: Account;
  device: Device;
}

interface Tokens extends SignIn {
  /** Epoch milliseconds. */
  since: number;
  /**
   * Each token with the time of its end. A renewal doesn't end the old one, which other requests may be using right
   * now.
   */
  access: Map<string, number>;
  /**
   * The newest, and the one that was shown for it: while the answers with newer ones get lost, the device goes on asking
   * with that.
   */
  refresh: string[];
}

type AccessState = SignIn | 'expired' | 'unknown';

export class SignIns {
  /** A device has one sign-in. */
  readonly #byDevice = new Map<Device, Tokens>();

  open(account: Account, device: Device) {
    this.#byDevice.set(device, { account, device, since: Date.now(), access: new Map(), refresh: [] });
    return this.#issue(device);
  }

  /** The sign-in that may be renewed with this token. */
  renewable(deviceId: string, refreshToken: string): SignIn | undefined {
    return [...this.#byDevice.values()].find(
      ({ device, refresh }) => device.id === deviceId && refresh.includes(refreshToken),
    );
  }

  /** How long ago the device's user proved who they are. */
  ageMs(device: Device): number {
    return Date.now() - (this.#byDevice.get(device)?.since ?? 0);
  }

  renew({ device }: SignIn, shown: string) {
    return this.#issue(device, shown);
  }

  check(accessToken: string): AccessState {
    for (const { account, device, access } of this.#byDevice.values()) {
      const end = access.get(accessToken);
      if (end !== undefined) return end > Date.now() ? { account, device } : 'expired';
    }
    return 'unknown';
  }

  close(device: Device) {
    this.#byDevice.delete(device);
  }

  expireAccessTokens() {
    for (const { access } of this.#byDevice.values()) {
      for (const token of access.keys()) access.set(token, 0);
    }
  }

  #issue(device: Device, shown?: string) {
    const tokens = this.#byDevice.get(device);
    if (!tokens) throw new Error('This device is not signed in.');
    const accessToken = randomBytes(24).toString('base64url');
    const refreshToken = randomBytes(24).toString('base64url');
    tokens.access.set(accessToken, Date.now() + ACCESS_TOKEN_LIFE_S * 1000);
    tokens.refresh = [...(shown ? [shown] : []), refreshToken];
    return { accessToken, refreshToken, expiresIn: ACCESS_TOKEN_LIFE_S };
  }
}
