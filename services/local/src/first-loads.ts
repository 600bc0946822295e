// What the app loads when it starts, from features that this service doesn't have yet. A feature that is added
// takes its lines out of here.

import type { App } from './app';

const EMPTY: Record<string, object> = {
  '/v1/shopify/approvals': [],
  '/v1/shopify/stores': [],
};

export function firstLoads(app: App) {
  for (const [path, answer] of Object.entries(EMPTY)) app.get(path, (c) => c.json(answer));
}
