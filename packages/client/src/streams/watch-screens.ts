// What `ScreensApi` does comes with its first call: most who start the client never make one.

import {
  parseScreenFrame,
  parseScreensView,
  type ScreenFrame,
  type ScreensView,
} from '@ruvo/protocol/computers/computer-screens';
import { SCREEN_MAX_WATCH } from '@ruvo/protocol/computers/screen-limits';
import { path } from '../calls/request-options';
import type { Clock } from '../clock';
import { SCREENS_PATH } from '../constants';
import type { KickSource } from './browser-kicks';
import { resilientSse, type StreamState } from './resilient-stream';
import type { ScreensTransport } from './screens-api';
import { readSse, type SseEvent } from './sse';
import { handViewEvent } from './view-events';

export const SCREENS_RECONNECT_MIN_MS = 500;
export const SCREENS_RECONNECT_MAX_MS = 8000;

export interface ScreensHandlers {
  onView?: (view: ScreensView) => void;
  onFrame?: (frame: ScreenFrame) => void;
}

interface Watched {
  session?: string;
  devices?: string[];
}

export interface ScreensOnceOptions extends Watched, ScreensHandlers {
  signal: AbortSignal;
}

export interface ScreensStreamOptions extends ScreensHandlers {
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

export const lookAtScreens = async (transport: ScreensTransport, session?: string): Promise<ScreensView> =>
  parseScreensView(await transport.get(`${SCREENS_PATH}/view${screensQuery({ session })}`));

/** One that makes no sense is dropped. */
export const handScreenEvent = (event: SseEvent, { onView, onFrame }: ScreensHandlers): void =>
  handViewEvent(event, {
    onView: (view) => onView?.(parseScreensView(view)),
    onFrame: (frame) => onFrame?.(parseScreenFrame(frame)),
  });

export async function watchScreensOnce(
  transport: ScreensTransport,
  { signal, session, devices, ...handlers }: ScreensOnceOptions,
): Promise<void> {
  const response = await open(transport, { session, devices }, signal);
  await readSse(response, (event) => handScreenEvent(event, handlers), signal);
}

export const watchScreens = (
  transport: ScreensTransport,
  { session, devices, onView, onFrame, onState, ...options }: ScreensStreamOptions,
): Promise<void> =>
  resilientSse({
    ...options,
    minMs: SCREENS_RECONNECT_MIN_MS,
    maxMs: SCREENS_RECONNECT_MAX_MS,
    trackIds: false,
    onState: (state) => {
      if (state !== 'connecting') onState?.(state);
    },
    open: ({ signal }) =>
      open(transport, { session, devices: typeof devices === 'function' ? devices() : devices }, signal),
    onEvent: (event) => handScreenEvent(event, { onView, onFrame }),
  });

const open = (transport: ScreensTransport, watched: Watched, signal: AbortSignal): Promise<Response> =>
  transport.stream(`${SCREENS_PATH}/stream${screensQuery(watched)}`, signal);

function screensQuery({ session, devices = [] }: Watched): string {
  const ids = devices.slice(0, SCREEN_MAX_WATCH).map(encodeURIComponent).join(',');
  const parts = [session && path`session=${session}`, ids && `devices=${ids}`].filter(Boolean);
  return parts.length > 0 ? `?${parts.join('&')}` : '';
}
