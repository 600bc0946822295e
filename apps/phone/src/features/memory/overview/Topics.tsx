/*
 * Lists the top level of the memory tree, with the total number of facts beside the heading.
 * Deeper levels aren't walked here: a press hands the topic's path to `onOpen`, and the owner goes
 * there.
 */
import type { MemoryOverview } from '@ruvo/protocol/memory/memory-records';
import { Card } from '#/design/surfaces/Card';
import { Empty } from '#/design/surfaces/Empty';
import { Row } from '#/design/surfaces/Row';
import { SectionTitle } from '#/design/surfaces/SectionTitle';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { type } from '#/design/theme';
import { factCount } from '#/features/memory/fact-words';
import { joined } from '#/i18n/joined';

interface TopicsProps {
  overview: MemoryOverview;
  onOpen: (path: string) => void;
}

/**
 * A topic with children gets the folder icon, one without the document icon. The line below its
 * name joins its count with its summary. An empty tree puts a hint into the card, which would
 * otherwise stand there blank.
 */
export const Topics = ({ overview: { tree, facts }, onOpen }: TopicsProps) => (
  <>
    <SectionTitle right={<Text style={type.caption}>{verbatim(factCount(facts))}</Text>}>Topics</SectionTitle>
    <Card>
      {tree.map(({ path, name, children, count, summary }) => (
        <Row
          key={path}
          icon={children.length > 0 ? 'folder-outline' : 'document-text-outline'}
          title={verbatim(name)}
          subtitle={verbatim(joined(factCount(count), summary))}
          onPress={() => onOpen(path)}
        />
      ))}
      {tree.length === 0 ? (
        <Empty
          icon="leaf-outline"
          title="Nothing remembered yet"
          body="Ruvo doesn't remember anything yet. Tell it about yourself in chat, or add a fact here."
        />
      ) : null}
    </Card>
  </>
);
