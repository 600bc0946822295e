/*
 * Lists the files read today, then those changed, or a line saying there were none.
 */
import { Card } from '#/design/surfaces/Card';
import { Row } from '#/design/surfaces/Row';
import { verbatim } from '#/design/text/verbatim';
import type { Today } from './load-today';
import { Nothing } from './Nothing';

export function FileList({ today: { filesRead, filesChanged, lacksChats } }: { today: Today }) {
  if (filesRead.length + filesChanged.length === 0) {
    // With chats left uncounted, "none" might be untrue, so nothing is said.
    return lacksChats ? null : <Nothing text="No files read or changed today." />;
  }
  // One file can be in both lists; the key prefixes keep its rows apart.
  return (
    <Card>
      {filesRead.map(({ name }) => (
        <Row key={`read ${name}`} icon="document-text-outline" title={verbatim(name)} value="Read" />
      ))}
      {filesChanged.map(({ name }) => (
        <Row
          key={`changed ${name}`}
          icon="create-outline"
          title={verbatim(name)}
          subtitle="Changed or created"
        />
      ))}
    </Card>
  );
}
