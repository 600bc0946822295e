/*
 * Turns the nodes of a card into views, by recursion: a node with sections is drawn as titled
 * groups, and each group is again a list of nodes. Other nodes are looked up by type in a table,
 * and those without an entry fall back to their plain text. The list is memoized, so it is drawn
 * again when it gets a different array, not when one is changed in place.
 */
import type { CardNode } from '@ruvo/protocol/live-cards/card-spec';
import { nodeText } from '@ruvo/protocol/live-cards/card-text';
import { memo } from 'react';
import { View } from 'react-native';
import { CHROME_MAX_SCALE } from '#/design/text/font-caps';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { space } from '#/design/theme';
import { look } from './card-look';
import { NODE_VIEWS } from './node-views';
import { type Section, sectionsOf } from './sections-of';

/** What a card holds, or a part of it, from top to bottom. */
export const LiveNodes = memo(({ nodes }: { nodes: CardNode[] }) => (
  <View style={look.nodes}>
    {nodes.map((node, index) => (
      // No id has a blank.
      <LiveNode key={node.id ?? `${node.type} ${index}`} n={node} />
    ))}
  </View>
));

function LiveNode({ n }: { n: CardNode }) {
  // Sections go first: a node that has them never reaches the table, even if its type has an entry
  // there.
  const sections = sectionsOf(n);
  if (sections) return sections.map((section, index) => <SectionView key={index} {...section} />);
  const NodeView = NODE_VIEWS.get(n.type);
  return NodeView ? <NodeView n={n} /> : <AsText n={n} />;
}

const SectionView = ({ title, children }: Section) => (
  <View style={{ gap: space(2) }}>
    {title ? (
      <Text role="heading" aria-level={3} maxFontSizeMultiplier={CHROME_MAX_SCALE} style={look.heading}>
        {verbatim(title)}
      </Text>
    ) : null}
    <LiveNodes nodes={children} />
  </View>
);

/** For what this version of the app has no picture of. */
function AsText({ n }: { n: CardNode }) {
  // A node without any text draws nothing, rather than an empty line.
  const text = nodeText(n);
  return text ? (
    <Text selectable style={look.detail}>
      {verbatim(text)}
    </Text>
  ) : null;
}
