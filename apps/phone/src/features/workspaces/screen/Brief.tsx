/*
 * Shows a workspace's brief in a card, under a heading whose button opens the editor. The reading
 * view and the editor get the same workspace, so a newer brief reaches both. The editor stays
 * mounted while closed; the editing flag here is what opens and closes it.
 */
import type { WorkspaceDetail } from '@ruvo/client/account/workspace-types';
import { useState } from 'react';
import { Button } from '#/design/buttons/Button';
import { Card } from '#/design/surfaces/Card';
import { SectionTitle } from '#/design/surfaces/SectionTitle';
import { Text } from '#/design/text/Text';
import { space, type } from '#/design/theme';
import { BriefEditor } from './BriefEditor';
import { BriefText } from './BriefText';

/** What the assistant keeps in mind about the task, for its user to read and correct. */
export function Brief({ workspace }: { workspace: WorkspaceDetail }) {
  const [editing, setEditing] = useState(false);
  const { summary, done, facts } = workspace.brief;
  // An empty brief needs its own text, because BriefText draws nothing for an empty summary and
  // empty lists, which would leave a blank card.
  const isEmpty = !summary && done.length === 0 && facts.length === 0;
  return (
    <>
      <SectionTitle
        right={
          <Button
            kind="ghost"
            size="sm"
            title="Edit"
            accessibilityLabel="Edit brief"
            // Its text, not its frame, ends where the card does.
            style={{ marginEnd: -space(3), marginVertical: -space(2) }}
            onPress={() => setEditing(true)}
          />
        }
      >
        Brief
      </SectionTitle>
      <Card>
        {isEmpty ? (
          <Text style={type.small}>
            Ruvo fills this in as you chat: where things stand, what's done and the facts worth remembering.
          </Text>
        ) : (
          <BriefText brief={workspace.brief} />
        )}
      </Card>
      <BriefEditor workspace={workspace} open={editing} onClose={() => setEditing(false)} />
    </>
  );
}
