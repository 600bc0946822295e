// The live screens of the user's paired computers.

import type { ScreenInput } from '@ruvo/protocol/computers/computer-screens';
import { SCREEN_MAX_WATCH } from '@ruvo/protocol/computers/screen-limits';
import { path } from '../calls/request-options';
import type { Clock } from '../clock';
import { KNOW } from '../constants';
import type { KickSource } from './browser-kicks';
import { resilientSse, type StreamState } from './resilient-stream';
import { readSse, type SseEvent } from './sse';
import { handViewEvent, type ViewHandlers } from './view-events';

export const SCREENS_PATH = `${KNOW}/screens`;
export const SCREENS_RECONNECT_MIN_MS = 500;
export const SCREENS_RECONNECT_MAX_MS = 8000;

/** How these calls reach the server. */
export interface ScreensTransport {
  get(path: string): Promise<unknown>;
  post?(path: string, json: object): Promise<unknown>;
  stream(path: string, signal: AbortSignal): Promise<Response>;
  edgeUrl(): string;
}

interface Watched {
  session?: string;
  devices?: string[];
}

export interface ScreensStreamOptions extends ViewHandlers {
  signal: AbortSignal;
  session?: string;
  /** Asked anew for every connection when it is a function. */
  devices?: string[] | (() => string[]);
  onState?: (state: Exclude<StreamState, 'connecting'>) => void;
  kicks?: KickSource | null;
  silenceMs?: number;
  clock?: Clock;
  random?: () => number;
}

export class ScreensApi {
  constructor(private readonly transport: ScreensTransport) {}

  view(session?: string): Promise<unknown> {
    return this.transport.get(`${SCREENS_PATH}/view${screensQuery({ session })}`);
  }

  takeover(deviceId: string, on: boolean): Promise<unknown> {
    return this.post(SCREENS_PATH + path`/${deviceId}/takeover`, { on });
  }

  input(deviceId: string, input: ScreenInput): Promise<unknown> {
    return this.post(SCREENS_PATH + path`/${deviceId}/input`, input);
  }

  async post(path: string, json: object): Promise<unknown> {
    if (!this.transport.post) throw new Error('steering is not available here');
    return this.transport.post(path, json);
  }

  dispatch(event: SseEvent, handlers: ViewHandlers): void {
    handViewEvent(event, handlers);
  }

  /** One connection, until it ends or the signal aborts. */
  async streamOnce({
    signal,
    session,
    devices,
    ...handlers
  }: Watched & ViewHandlers & { signal: AbortSignal }): Promise<void> {
    const response = await this.open({ session, devices }, signal);
    await readSse(response, (event) => this.dispatch(event, handlers), signal);
  }

  /** Keeps watching until the signal aborts. */
  stream({ session, devices, onView, onFrame, onState, ...options }: ScreensStreamOptions): Promise<void> {
    return resilientSse({
      ...options,
      minMs: SCREENS_RECONNECT_MIN_MS,
      maxMs: SCREENS_RECONNECT_MAX_MS,
      trackIds: false,
      onState: (state) => {
        if (state !== 'connecting') onState?.(state);
      },
      open: ({ signal }) =>
        this.open({ session, devices: typeof devices === 'function' ? devices() : devices }, signal),
      onEvent: (event) => this.dispatch(event, { onView, onFrame }),
    });
  }

  private open(watched: Watched, signal: AbortSignal): Promise<Response> {
    return this.transport.stream(`${SCREENS_PATH}/stream${screensQuery(watched)}`, signal);
  }
}

function screensQuery({ session, devices = [] }: Watched): string {
  const ids = devices.slice(0, SCREEN_MAX_WATCH).map(encodeURIComponent).join(',');
  const parts = [session && path`session=${session}`, ids && `devices=${ids}`].filter(Boolean);
  return parts.length > 0 ? `?${parts.join('&')}` : '';
}
