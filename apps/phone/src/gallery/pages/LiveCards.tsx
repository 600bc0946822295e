import { LiveSample } from '#/gallery/LiveSample';
import { actionsFor, NODES, sampleCard } from '#/gallery/live-card-samples';

const CARDS = Object.entries(NODES).map(([title, node]) => {
  return [title, sampleCard({ title, body: [node], actions: actionsFor(node) })] as const;
});

/** Every kind of node, each in a card of its own. */
export const LiveCards = () =>
  CARDS.map(([title, spec]) => <LiveSample key={title} id={title} spec={spec} />);
