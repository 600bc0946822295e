import { afterConnect } from '@ruvo/protocol/starters/after-connect';
import type { Starter } from '@ruvo/protocol/starters/catalog';
import { useEffect, useRef, useState } from 'react';
import { goToPlace } from '#/design/headers/go-to-place';
import { notice } from '#/design/overlays/dialog';
import { verbatim } from '#/design/text/verbatim';
import { useSteady } from '#/features/chat/useSteady';
import { signInAtService } from '#/features/connections/flows/sign-in-at-service';
import { trf } from '#/i18n/lookup';
import { clock } from '#/platform/clock';
import { accountSignal } from '#/state/account/account-signal';
import { failureText } from '#/state/connection/friendly';
import { ostrel } from '#/state/connection/ostrel';

interface Chat {
  send: (text: string) => void;
  /** Writes the text into the field, and may offer to attach something. */
  draft: (text: string, attach: boolean) => void;
}

/** Runs what an empty chat suggests, as long as that shows. Some of it needs a service, which is connected first. */
export function useStarterRunner(chat: Chat) {
  const [connecting, setConnecting] = useState<string | null>(null);
  const [version, setVersion] = useState(0);

  const run = (starter: Starter) => {
    const { connect, action, text } = starter;
    if (connect) void connectFirst(starter, connect);
    else if (action === 'send') chat.send(text);
    else chat.draft(text, action === 'attach');
  };

  /** Somebody may write something else until the service is there. */
  const isEmpty = useRef(true);
  useEffect(() => () => void (isEmpty.current = false), []);
  const send = useSteady(chat.send);

  async function connectFirst({ key, text }: Starter, { id, name }: { id: string; name: string }) {
    const account = accountSignal();
    const startedAt = clock.elapsed();
    setConnecting(key);
    try {
      const start = await ostrel.startConnection(id);
      if (start.kind === 'oauth') {
        const conn = await signInAtService(id, start);
        if (account.aborted) return;
        const stillEmpty = isEmpty.current;
        const next = afterConnect({ conn, startedAt, now: clock.elapsed(), stillEmpty, sent: false });
        if (next === 'send') send(text);
        setVersion((count) => count + 1);
      } else {
        goToPlace({ pathname: '/connections', params: { focus: id } });
      }
    } catch (error) {
      if (!account.aborted) {
        void notice(verbatim(trf("Couldn't connect {name}", { name })), failureText(error));
      }
    }
    setConnecting(null);
  }

  return {
    run,
    /** The key of the starter whose service is being connected. */
    connecting,
    /** Grows whenever other starters may fit better. */
    version,
  };
}
