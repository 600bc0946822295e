// What the client is given by whoever builds it, and what its calls take and answer.

import type { DeviceInfo } from '@ruvo/protocol/account/device';
import type { User } from './account/account-types';
import type { Clock } from './clock';
import type { DeviceSigningKey } from './sign-in/device-key';
import type { PeerHost } from './sign-in/peers';
import type { KickSource } from './streams/browser-kicks';

/** Text by key, kept by the device. A failed operation rejects. */
export interface KeyValueStore {
  get(key: string): Promise<string | null>;
  set(key: string, value: string): Promise<void>;
  delete(key: string): Promise<void>;
}

export type Fetch = (url: string, init?: RequestInit) => Promise<Response>;

/** `onSent` is called now and then while the body goes out. */
export type SendingFetch = (url: string, init: RequestInit, onSent: () => void) => Promise<Response>;

/** What the client uses of a `WebSocket`. */
export interface ClientSocket {
  readonly readyState: number;
  onopen: ((event: Event) => void) | null;
  onmessage: ((event: MessageEvent) => void) | null;
  onclose: ((event: CloseEvent) => void) | null;
  onerror: ((event: Event) => void) | null;
  send(text: string): void;
  close(): void;
}
export type ClientSocketFactory = new (url: string, protocols: string[]) => ClientSocket;

export interface ClientOptions {
  /** Base URLs without a trailing "/". Both are read anew at every call. */
  apiUrl: string;
  edgeUrl: string;
  /** The api base for calls with credentials and for single sign-on, when it differs. */
  directApiUrl?: string;
  /** Where the tokens live. */
  store: KeyValueStore;
  deviceKey: () => Promise<DeviceSigningKey>;
  device: Omit<DeviceInfo, 'publicKey'>;
  /** Called with true after tokens were saved, with false after they were dropped. */
  onAuthChange?: (signedIn: boolean) => void;
  /** Every sign-in waits for this first: the app may still be wiping the data of the previous account. */
  ready?: () => Promise<unknown>;
  /** Called with the user of a new sign-in, which is taken up once this has settled. */
  beforeSignIn?: (user: User) => Promise<unknown>;
  /**
   * Called when a renewal is refused after an earlier answer to it got lost: the server may only have forgotten the old
   * tokens, and not want to end the sign-in. They are dropped once this has settled.
   */
  beforeLoss?: () => Promise<unknown>;
  /** Sent with the calls that e-mail a code, so that a development server answers it. */
  devEchoKey?: string;

  // The outside world; each defaults to the platform's own.
  fetch?: Fetch;
  /** For event streams: its bodies arrive chunk by chunk. */
  streamFetch?: Fetch;
  /** For large bodies on slow connections. */
  sendingFetch?: SendingFetch;
  WebSocketImpl?: ClientSocketFactory;
  /** Tells event streams when the network or the user is back. */
  kicks?: KickSource;
  clock?: Clock;
  /** From 0 up to 1. */
  random?: () => number;
  peerHost?: PeerHost;
}

/** "api" is the account service, "edge" the way to the user's own assistant instance. */
export type Base = 'api' | 'edge';

/** All other options are passed on to `fetch`. */
export interface RequestOptions extends Omit<RequestInit, 'headers'> {
  /** Sent as the JSON body; members without a value are left out. */
  json?: unknown;
  headers?: Record<string, string>;
  /** False sends no token and never renews it. */
  auth?: boolean;
  /** The answer is text, and given as it is. */
  asText?: boolean;
  /** How long it may be silent before and in its answer; then it fails as a lost connection does. A body sent has extra time. */
  limitMs?: number;
  /** Called with each piece of the answer that arrives. */
  onPiece?: () => void;
  /** Where the platform tells that its body goes out, the limit is for silence alone. */
  isLong?: boolean;
  /** It asks for the end of the sign-in, so its answer counts after that, too. */
  endsSignIn?: boolean;
}

/** One call on a base of the client, with its parsed answer: what the feature APIs are built with. */
export type ApiRequest = <T>(path: string, options?: RequestOptions) => Promise<T>;

export interface AuthTokens {
  accessToken: string;
  refreshToken: string;
  /** The id that the server gave this device when it signed in. */
  deviceId: string;
  /** Epoch milliseconds, by this device's clock. */
  expiresAt: number;
}

/** The answer to every sign-in and to every renewal. */
export interface AuthResponse {
  accessToken: string;
  refreshToken: string;
  /** Seconds. */
  expiresIn: number;
  device: { id: string };
  user: User;
  /** Something the user should know, such as "password_cleared". */
  notice?: string;
}
