// The live screens of the user's paired computers.

import type { ScreenInput, ScreensView } from '@ruvo/protocol/computers/computer-screens';
import { path } from '../calls/request-options';
import { SCREENS_PATH } from '../constants';
import type { SseEvent } from './sse';
import type { ScreensHandlers, ScreensOnceOptions, ScreensStreamOptions } from './watch-screens';

/** How these calls reach the server. */
export interface ScreensTransport {
  get(path: string): Promise<unknown>;
  post?(path: string, json: object): Promise<unknown>;
  stream(path: string, signal: AbortSignal): Promise<Response>;
  edgeUrl(): string;
}

const watching = () => import('./watch-screens');

export class ScreensApi {
  constructor(private readonly transport: ScreensTransport) {}

  async view(session?: string): Promise<ScreensView> {
    return (await watching()).lookAtScreens(this.transport, session);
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

  async dispatch(event: SseEvent, handlers: ScreensHandlers): Promise<void> {
    (await watching()).handScreenEvent(event, handlers);
  }

  /** One connection, until it ends or the signal aborts. */
  async streamOnce(options: ScreensOnceOptions): Promise<void> {
    return (await watching()).watchScreensOnce(this.transport, options);
  }

  /** Keeps watching until the signal aborts. */
  async stream(options: ScreensStreamOptions): Promise<void> {
    return (await watching()).watchScreens(this.transport, options);
  }
}
