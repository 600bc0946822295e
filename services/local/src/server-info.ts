// What a client may learn before anybody has signed in.

import type { RuvoDiscovery } from '@ruvo/protocol/server/self-hosted';
import type { App } from './app';

export function serverInfo(app: App) {
  app.get('/healthz', (c) => c.text('ok'));

  app.get('/.well-known/ruvo.json', (c) => {
    const { origin } = new URL(c.req.url);
    const discovery: RuvoDiscovery = {
      service: 'ruvo',
      edition: 'self-hosted',
      version: 'local',
      apiUrl: origin,
      edgeUrl: origin,
      webUrl: origin,
      registrationMode: 'open',
      needsSetup: false,
    };
    return c.json(discovery);
  });

  app.get('/v1/config', (c) =>
    c.json({
      features: { google: true },
      webUrl: new URL(c.req.url).origin,
      payments: { processor: 'fake', publishableKey: 'local', testMode: true },
    }),
  );
}
