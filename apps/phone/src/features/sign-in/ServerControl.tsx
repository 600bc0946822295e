/*
 * A small button names the server in use, or the cloud when currentServer() gives none, and opens
 * the picker, whose module is loaded separately. If the button is pressed before the picker is
 * there, `open` is already true when it arrives.
 */
import { useState } from 'react';
import { Button } from '#/design/buttons/Button';
import { verbatim } from '#/design/text/verbatim';
import { named } from '#/i18n/joined';
import { tr } from '#/i18n/lookup';
import { currentServer } from '#/state/connection/server-choice';
import { lateModule } from '#/state/late-module';
import { CLOUD, hostOf } from './server-words';

const useServerPicker = lateModule(async () => (await import('./ServerPicker')).ServerPicker);

/** Says which server the app talks to, and leads to the choice of another. */
export function ServerControl({ disabled }: { disabled: boolean }) {
  const [open, setOpen] = useState(false);
  // Serves as the picker's key. Each press raises it, say from 0 to 1, so the picker mounts anew
  // and reads the current server again instead of showing an abandoned draft. Closing leaves the
  // key alone.
  const [visit, setVisit] = useState(0);
  const server = currentServer();
  const ServerPicker = useServerPicker();
  return (
    <>
      <Button
        title={verbatim(named(tr('Server'), server ? hostOf(server.origin) : CLOUD))}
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
      {ServerPicker ? <ServerPicker key={visit} open={open} onClose={() => setOpen(false)} /> : null}
    </>
  );
}
