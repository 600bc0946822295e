/*
 * Turns a scanned or typed capture link into a move to the capture screen. Both ways in end in
 * read, which looks for a token in the text and either shows a hint or replaces this screen. The
 * first text with a token wins; later ones are ignored.
 */
import { CAPTURE_ORIGINS, captureTokenFrom } from '@ruvo/protocol/learning/capture-token';
import { captureRoute } from '@ruvo/protocol/learning/study-routes';
import { type Href, router } from 'expo-router';
import { useRef, useState } from 'react';
import { haptic } from '#/design/buttons/haptic';
import { goBack } from '#/design/headers/go-back';
import { verbatim } from '#/design/text/verbatim';
import { height } from '#/design/theme';
import { CodeScanner } from '#/features/files/scan/CodeScanner';
import { GlassButton } from '#/features/files/scan/GlassButton';
import { trf } from '#/i18n/lookup';
import { API_URL, EDGE_URL } from '#/state/connection/server-choice';

/**
 * Shown to people as part of the instructions, so the scheme is cut off.
 */
const WEB_APP = CAPTURE_ORIGINS[1].replace('https://', '');
const NO_CODE = "That's not a Ruvo AI code. Scan the QR shown under “Use phone camera” on your laptop.";

/** Reads the code with which a laptop asks for photos. */
export function LaptopCodeScreen() {
  const [hint, setHint] = useState<string | null>(null);
  const [link, setLink] = useState<string | null>(null);
  // The camera reports a code many times before the next screen is there.
  const isTaken = useRef(false);

  function read(text: string) {
    if (isTaken.current) return;
    // An address that is empty is dropped before the list is passed on.
    const token = captureTokenFrom(text, [API_URL, EDGE_URL].filter(Boolean));
    // isTaken stays false here, so another code can be read right after a wrong one.
    if (!token) return setHint(NO_CODE);
    // A ref changes at once, whereas state would still look unset to a second report that comes
    // before the next render.
    isTaken.current = true;
    haptic.success();
    // Replaces instead of pushing, so going back doesn't lead to the scanner again.
    router.replace(captureRoute(token) as Href);
  }

  return (
    <CodeScanner
      title="Scan the code on your laptop"
      text={verbatim(
        trf('On {site}, choose “Use phone camera” and point your phone at the QR code.', { site: WEB_APP }),
      )}
      offText="Camera access is off for Ruvo AI. Turn it on in Settings, or type the link instead."
      closer={<GlassButton icon="close" label="Close" size={height.lg} onPress={() => goBack('/')} />}
      onCode={read}
      hint={hint}
      entry={{
        opener: 'Type a link instead',
        label: 'Capture link',
        placeholder: 'Paste the capture link',
        submitLabel: 'Open link',
        autoCapitalize: 'none',
        value: link,
        disabled: !link?.trim(),
        onChange: setLink,
        // Nothing typed yet, or only spaces, stops here and brings up no hint.
        onSubmit: () => link?.trim() && read(link),
      }}
    />
  );
}
