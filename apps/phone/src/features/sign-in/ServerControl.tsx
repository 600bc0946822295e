import { useState } from 'react';
import { Button } from '#/design/buttons/Button';
import { verbatim } from '#/design/text/verbatim';
import { tr } from '#/i18n/lookup';
import { currentServer } from '#/state/connection/server-choice';
import { ServerPicker } from './ServerPicker';
import { CLOUD, hostOf } from './server-words';

/** Says which server the app talks to, and leads to the choice of another. */
export function ServerControl({ disabled }: { disabled: boolean }) {
  const [open, setOpen] = useState(false);
  const [visit, setVisit] = useState(0);
  const server = currentServer();
  return (
    <>
      <Button
        title={verbatim(`${tr('Server')}: ${server ? hostOf(server.origin) : CLOUD}`)}
        icon="globe-outline"
        kind="ghost"
        size="sm"
        disabled={disabled}
        onPress={() => {
          setVisit(visit + 1);
          setOpen(true);
        }}
        style={{ alignSelf: 'center' }}
      />
      <ServerPicker key={visit} open={open} onClose={() => setOpen(false)} />
    </>
  );
}
