import { ARABIC_CARD } from '#/gallery/arabic-card';
import { LiveSample } from '#/gallery/LiveSample';
import { ACTIONS, NODES, sampleCard } from '#/gallery/live-card-samples';

const EVERYTHING = sampleCard({
  subtitle: 'Friday, 8 January',
  state: 'On hold',
  tone: 'warning',
  glyph: 'calendar',
  body: Object.values(NODES),
  actions: ACTIONS,
});

/** Every kind of node in one card, and a usual card in another script. */
export const CrowdedCard = () => (
  <>
    <LiveSample id="crowded" spec={EVERYTHING} />
    <LiveSample id="arabic" spec={ARABIC_CARD} />
  </>
);
