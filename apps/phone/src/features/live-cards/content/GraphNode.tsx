/*
 * Hands the graph, written out as JSON, to rich text's own drawing.
 */
import type { NodeOf } from '@ruvo/protocol/live-cards/card-spec';
import { GraphFence } from '#/features/rich-text/GraphFence';

export const GraphNode = ({ n: { graph } }: { n: NodeOf<'graph'> }) => (
  <GraphFence lang="graph" text={JSON.stringify(graph)} closed />
);
