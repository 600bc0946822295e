/*
 * Shows the one row that leads to account deletion, and holds whether the sheet is open.
 * DeleteAccountSheet is rendered even while closed, so its state and its check for a data download
 * exist before the row is tapped.
 */
import { useState } from 'react';
import { TitledPage } from '#/design/headers/TitledPage';
import { Card } from '#/design/surfaces/Card';
import { Row } from '#/design/surfaces/Row';
import { space } from '#/design/theme';
import { DeleteAccountSheet } from './DeleteAccountSheet';

export function DangerSection() {
  const [isOpen, setOpen] = useState(false);
  return (
    <TitledPage
      title="Danger zone"
      lead="Deleting your account removes your chats, memory and connections for good. It can't be undone."
    >
      <Card style={{ marginTop: space(6) }}>
        <Row
          danger
          icon="trash-outline"
          title="Delete account"
          subtitle="Remove your account and everything in it"
          onPress={() => setOpen(true)}
        />
      </Card>
      <DeleteAccountSheet open={isOpen} onClose={() => setOpen(false)} />
    </TitledPage>
  );
}
