import { isRefusal } from '@ruvo/client/calls/errors';
import { CODE_DIDNT_WORK, isPairCodeRejected } from '@ruvo/client/computers/approve-pairing';
import { pairCodeFrom } from '@ruvo/client/computers/pair-code';
import type { PairInfo } from '@ruvo/client/computers/pair-facts';
import { router } from 'expo-router';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { haptic } from '#/design/buttons/haptic';
import { goBack } from '#/design/headers/go-back';
import { confirmWithBiometrics } from '#/features/approvals/confirm-with-biometrics';
import { clock } from '#/platform/clock';
import { failureText } from '#/state/connection/friendly';
import { ostrel } from '#/state/connection/ostrel';
import { refreshComputers, refreshConnections } from '#/state/lifecycle/account-loads';
import { approveOnPhone, PairVerifyError } from './approve-on-phone';
import { pairConfirmPrompt, pairFailure } from './pair-words';

type View =
  | { kind: 'scan' }
  | { kind: 'confirm'; code: string; info: PairInfo }
  | { kind: 'done'; name: string }
  | { kind: 'expired'; used: boolean };

const NO_CODE = "That's not a Ruvo AI pairing code. Open the Ruvo AI app on your computer and show its code.";

/** A camera reads a code many times a second. One that came to nothing gets another chance only then. */
const AGAIN_MS = 3000;

export const closePairing = () => goBack('/computers');

/** From a code to a computer that belongs to the account. `linked` is the code of the link that opened the screen. */
export function usePairing(linked: string | undefined) {
  const [view, setView] = useState<View>({ kind: 'scan' });
  const [hint, setHint] = useState<string | null>(null);
  const [busy, setBusy] = useState(false);
  /** What is typed, null while the camera reads. */
  const [typed, setTyped] = useState<string | null>(null);
  /** The code that is looked up, or waits for its answer. The camera's next ones are dropped meanwhile. */
  const looked = useRef<object>(null);
  const last = useRef({ text: '', at: 0 });
  /** People who run their own server have web links of their own. */
  const webHost = useRef<string[]>([]);
  useEffect(() => {
    ostrel
      .config()
      .then(({ webUrl }) => {
        webHost.current = webUrl ? [new URL(webUrl).host] : [];
      })
      .catch(() => {});
  }, []);

  async function accept(text: string) {
    if (looked.current) return;
    const code = pairCodeFrom(text, webHost.current);
    if (!code) return setHint(NO_CODE);
    const check = {};
    looked.current = check;
    setHint(null);
    setBusy(true);
    try {
      const info = await ostrel.pairInfo(code);
      if (looked.current !== check) return;
      haptic.success();
      setView({ kind: 'confirm', code, info });
    } catch (error) {
      if (looked.current !== check) return;
      looked.current = null;
      if (typed !== null && isPairCodeRejected(error)) setHint(CODE_DIDNT_WORK);
      else if (isRefusal(error, 404)) setView({ kind: 'expired', used: false });
      else setHint(failureText(error, "Couldn't check that code."));
    }
    setBusy(false);
  }

  function read(text: string) {
    const now = clock.elapsed();
    if (looked.current || (text === last.current.text && now - last.current.at < AGAIN_MS)) return;
    last.current = { text, at: now };
    void accept(text);
  }

  function scanAgain() {
    looked.current = null;
    last.current = { text: '', at: 0 };
    setBusy(false);
    setHint(null);
    setTyped((text) => text && '');
    setView({ kind: 'scan' });
  }

  const follow = useEffectEvent((code: string) => {
    const isConnecting = view.kind === 'confirm' && busy;
    if (isConnecting) return;
    // Nobody may let in the one before it, or press too soon.
    scanAgain();
    void accept(code);
  });
  useEffect(() => {
    if (!linked) return;
    follow(linked);
    // The same link may be opened again.
    router.setParams({ code: undefined });
  }, [linked]);

  async function connect(code: string, name: string) {
    setBusy(true);
    setHint(null);
    try {
      const outcome = await approveOnPhone(ostrel, code, {
        name,
        verify: (shown) => confirmWithBiometrics(pairConfirmPrompt(shown)),
        tell: setHint,
      });
      void refreshComputers();
      void refreshConnections();
      if (outcome.status === 'approved') setView({ kind: 'done', name: outcome.name });
    } catch (error) {
      if (error instanceof PairVerifyError) setHint(error.message);
      else if (isRefusal(error, 404, 409)) setView({ kind: 'expired', used: error.status === 409 });
      else setHint(pairFailure(error, 'android').text);
    }
    setBusy(false);
  }

  return {
    view,
    hint,
    busy,
    typed,
    type: setTyped,
    /** Takes what was typed. */
    submit() {
      void accept(typed ?? '');
    },
    /** Takes what the camera has read. */
    read,
    connect,
    decline(code: string) {
      ostrel.denyPairing(code).catch(() => {});
      closePairing();
    },
    scanAgain,
  };
}

export type Pairing = ReturnType<typeof usePairing>;
