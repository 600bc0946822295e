/*
 * Fits `usePairing` to the shared `CodeScanner`: camera reads go to `read`, the keyboard's text to
 * `type` and `submit`. It keeps no state of its own.
 */
import { normalizePairCode } from '@ruvo/client/computers/pair-code';
import { verbatim } from '#/design/text/verbatim';
import { height } from '#/design/theme';
import { CodeScanner } from '#/features/files/scan/CodeScanner';
import { GlassButton } from '#/features/files/scan/GlassButton';
import { layoutIsRtl } from '#/platform/locale';
import { closePairing, type Pairing } from './usePairing';

/**
 * `typed` tells the two ways apart: null while the camera reads, a string, even an empty one,
 * while someone types. The entry is disabled during a look-up and as long as the string doesn't
 * normalize to a code; null skips that check.
 */
type PairScanProps = Pick<Pairing, 'hint' | 'busy' | 'typed' | 'type' | 'submit' | 'read'>;

/** Reads the code that a computer shows, or takes it by hand. */
export const PairScan = ({ hint, busy, typed, type, submit, read }: PairScanProps) => (
  <CodeScanner
    title="Scan the code on your computer"
    text="Open the Ruvo AI app on your Mac or PC. When it shows a code, point your phone at the QR code."
    offText="Camera access is off for Ruvo AI. Turn it on in Settings, or type the code instead."
    closer={
      <GlassButton
        icon={layoutIsRtl() ? 'chevron-forward' : 'chevron-back'}
        label="Back"
        size={height.lg}
        onPress={closePairing}
      />
    }
    onCode={read}
    hint={hint}
    entry={{
      opener: 'Type the code instead',
      label: 'Code on that computer',
      placeholder: verbatim('ABCD-2345'),
      submitLabel: 'Check code',
      autoCapitalize: 'characters',
      value: typed,
      disabled: busy || (typed !== null && normalizePairCode(typed) === null),
      onChange: type,
      onSubmit: submit,
    }}
  />
);
