import type { StartOf } from '@ruvo/protocol/connections/connect-replies';
import { createStore } from 'zustand/vanilla';
import { confirm } from '#/design/overlays/dialog';
import { verbatim } from '#/design/text/verbatim';
import { confirmWithBiometrics } from '#/features/approvals/confirm-with-biometrics';
import { approveOnPhone } from '#/features/computers/pairing/approve-on-phone';
import { pairConfirmPrompt, pairFailure, pairQuestion } from '#/features/computers/pairing/pair-words';
import { clock } from '#/platform/clock';
import { ostrel } from '#/state/connection/ostrel';
import type { Tell } from '#/state/connection/sure';
import { CONNECTED_MS } from './device-code-flow';
import type { FlowHost } from './flow-host';

/** A browser on the person's computer shows a code, and is let in with it. */
export function extensionFlow(start: StartOf<'extension'>, host: FlowHost) {
  /** What the browser that was let in is called. */
  const connected = createStore<string | null>(() => null);
  return {
    kind: start.kind,
    host,
    start,
    connected,
    /** Fails with a sentence that says why. */
    async approve(code: string, tell: Tell) {
      const outcome = await approveOnPhone(ostrel, code, {
        async ask(facts) {
          const { title, message } = pairQuestion(facts);
          const question = { title: verbatim(title), message: verbatim(message) };
          const isAllowed = await confirm({ ...question, action: 'Allow', cancel: 'Not now' });
          // The question stays on screen, whoever is signed in by then.
          return isAllowed && !host.signal.aborted;
        },
        verify: (name) => confirmWithBiometrics(pairConfirmPrompt(name)),
        tell,
      }).catch((error) => {
        throw new Error(pairFailure(error, 'android').text);
      });
      if (outcome.status === 'declined' || host.signal.aborted) return;
      connected.setState(outcome.name, true);
      clock.after(CONNECTED_MS, () => host.signal.aborted || host.finish());
    },
  };
}

export type ExtensionFlow = ReturnType<typeof extensionFlow>;
