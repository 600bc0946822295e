/*
 * Takes in the reports that the app sends and keeps them in memory, one map for each world. A body
 * has to pass the strict schema, which refuses unknown keys at the top and in its nested objects,
 * before it is stored under the id that it brings along. Other code that has the world can read
 * the same map.
 */
import { z } from 'zod';
import type { App } from './app';
import { ownState } from './own-state';
import { readBody } from './read-body';
import type { World } from './world';

const Report = z.strictObject({
  id: z.string().min(1),
  kind: z.enum(['problem', 'content']),
  messageId: z.string().max(128).optional(),
  note: z.string().max(2000),
  env: z.strictObject({
    appVersion: z.string(),
    build: z.string().nullable(),
    platform: z.enum(['android', 'ios', 'web']),
    osVersion: z.string().max(40),
    device: z.string().max(80),
    locale: z.string().optional(),
    online: z.boolean(),
    screen: z.string(),
    signedIn: z.boolean(),
    instanceStatus: z.string().nullable(),
  }),
  at: z.iso.datetime(),
  screenshot: z.strictObject({ mime: z.literal('image/jpeg'), base64: z.base64().min(1) }).optional(),
});
export type Report = z.infer<typeof Report>;

/** By id: one that comes again is dropped. */
export const reportsOf = ownState((_world: World) => new Map<string, Report>());

export function feedback(app: App, world: World) {
  app.post('/v1/feedback', async (c) => {
    const report = await readBody(c, Report);
    const reports = reportsOf(world);
    // A repeated id gets the same empty answer as a new one, so a client can send again after a
    // lost answer. The first version stays.
    if (!reports.has(report.id)) reports.set(report.id, report);
    return c.json({});
  });
}
