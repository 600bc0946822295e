import { LiveSample } from '#/gallery/LiveSample';
import { ACTIONS, NODES, sampleCard } from '#/gallery/live-card-samples';

const spec = sampleCard({
  subtitle: 'Friday, 8 January',
  state: 'On hold',
  tone: 'warning',
  glyph: 'calendar',
  body: Object.values(NODES),
  actions: ACTIONS,
});

/** Every kind of node in one card. */
export const CrowdedCard = () => <LiveSample id="crowded" spec={spec} />;
