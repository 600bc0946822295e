// The screens of paired computers and browsers, and what the assistant does on each.

import { z } from 'zod';
import { epochMs, MAX_FRAME_B64, newerPicture, pictureFields, positive } from './picture-frames';

export const SCREEN_MAX_FRAME_B64 = MAX_FRAME_B64;
export const SCREEN_MAX_DEVICES = 64;

const text = (max: number) => z.string().max(max);
const deviceId = z.string().min(1).max(128);
const point = z.object({ x: z.number(), y: z.number() });

export const ScreenActivity = z.object({
  sessionId: text(200),
  callId: text(200),
  tool: text(200),
  kind: z.enum(['computer', 'terminal', 'files', 'browser']),
  title: text(300),
  detail: text(1000).nullable(),
  app: text(200).nullable(),
  state: z.enum(['running', 'done', 'failed']),
  startedAt: epochMs,
  endedAt: epochMs.nullable(),
});
export type ScreenActivity = z.infer<typeof ScreenActivity>;

/** There while no pictures come. */
export const ScreenPaused = z.literal('background');
export type ScreenPaused = z.infer<typeof ScreenPaused>;

export const ScreenBrowser = z.object({
  kind: text(40),
  nodeId: text(128),
  tab: text(80).nullable(),
  title: text(300).nullable(),
  url: text(2000).nullable(),
  takenOver: z.boolean(),
});
export type ScreenBrowser = z.infer<typeof ScreenBrowser>;

export const ScreenDevice = z.object({
  deviceId,
  name: text(200),
  os: text(40),
  online: z.boolean(),
  canView: z.boolean(),
  /** The chats that use it. */
  sessions: z.array(text(200)).max(200),
  activity: ScreenActivity.nullable(),
  lastActivityAt: epochMs.nullable(),
  error: text(60).nullish(),
  kind: z.enum(['computer', 'browser']).optional(),
  browser: ScreenBrowser.optional(),
  // Newer servers may say more here: what isn't understood is not there.
  computer: z
    .object({ takenOver: z.boolean(), app: text(200).nullable() })
    .optional()
    .catch(undefined),
  paused: ScreenPaused.optional().catch(undefined),
});
export type ScreenDevice = z.infer<typeof ScreenDevice>;

export const ScreensView = z
  .object({
    version: z.literal(1),
    seq: z.int().min(0),
    devices: z.array(ScreenDevice).max(SCREEN_MAX_DEVICES),
  })
  .refine(
    ({ devices }) => new Set(devices.map((device) => device.deviceId)).size === devices.length,
    'duplicate device ids',
  );
export type ScreensView = z.infer<typeof ScreensView>;

export const ScreenFrame = z.object({
  deviceId,
  ...pictureFields,
  screenW: positive,
  screenH: positive,
  /** The device's own, and the assistant's. */
  cursor: point.nullable(),
  agentCursor: point.nullable(),
  agents: z
    .array(point.extend({ label: text(24), verb: text(32).nullable(), busy: z.boolean() }))
    .max(8)
    .optional(),
  viewport: z.object({ w: positive, h: positive }).optional(),
  cursorInFrame: z.boolean().optional(),
  paused: ScreenPaused.optional().catch(undefined),
});
export type ScreenFrame = z.infer<typeof ScreenFrame>;

const fraction = z.number().min(0).max(1);
const distance = z.number().min(-5000).max(5000).optional();

export const ScreenInput = z.discriminatedUnion('type', [
  z.object({
    type: z.literal('click'),
    fx: fraction,
    fy: fraction,
    button: z.enum(['left', 'right']).optional(),
    double: z.boolean().optional(),
  }),
  z.object({ type: z.literal('scroll'), dx: distance, dy: distance }),
  z.object({ type: z.literal('text'), text: z.string().min(1).max(2000) }),
  z.object({ type: z.literal('key'), key: z.string().min(1).max(30) }),
  z.object({ type: z.literal('activate') }),
  z.object({
    type: z.literal('navigate'),
    url: z.string().min(1).max(2000).optional(),
    action: z.enum(['back', 'forward', 'reload']).optional(),
  }),
]);
export type ScreenInput = z.infer<typeof ScreenInput>;

export const EMPTY_SCREENS_VIEW: ScreensView = { version: 1, seq: 0, devices: [] };

export const parseScreensView = (json: unknown): ScreensView => ScreensView.parse(json);
export const parseScreenFrame = (json: unknown): ScreenFrame => ScreenFrame.parse(json);

/** The one to keep. */
export const mergeScreensView = (current: ScreensView, incoming: ScreensView): ScreensView =>
  incoming.seq < current.seq ? current : incoming;

export const mergeScreenFrame: (
  current: ScreenFrame | null | undefined,
  incoming: ScreenFrame,
) => ScreenFrame = newerPicture;
