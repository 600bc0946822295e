/*
 * Picks the page for the pairing route. Without usable biometrics it only shows the reason, since
 * approval depends on the owner's finger or face. Otherwise one `usePairing` sits above all four
 * views, so its hint, busy mark and lock on the current code outlive a change of view.
 */
import { router } from 'expo-router';
import { Button } from '#/design/buttons/Button';
import { IconTile } from '#/design/icons/IconTile';
import { useKeepScreens } from '#/design/keep-screens';
import { MessagePage } from '#/design/surfaces/MessagePage';
import { verbatim } from '#/design/text/verbatim';
import { colors } from '#/design/theme';
import { useParams } from '#/features/shared/useParams';
import { trf } from '#/i18n/lookup';
import { noBiometrics } from '#/platform/biometrics';
import { PairConfirm } from './PairConfirm';
import { PairScan } from './PairScan';
import { closePairing, usePairing } from './usePairing';

/** Takes a computer, or a browser, into the account by the code that it shows. */
export const PairMac = () => (noBiometrics === null ? <Pairing /> : <OnPhoneOnly reason={noBiometrics} />);

/**
 * A component of its own, so that `usePairing` doesn't run, and no linked code is looked up, where
 * biometrics are missing.
 */
function Pairing() {
  const { code } = useParams<{ code?: string }>();
  const pairing = usePairing(code);
  const { view } = pairing;
  useKeepScreens(view.kind !== 'scan');
  // Checking `kind` is what makes `code`, `info`, `name` and `used` readable. The hook returns no
  // `code` or `info`, so the spread after them can't replace them.
  switch (view.kind) {
    case 'scan':
      return <PairScan {...pairing} />;
    case 'confirm':
      return <PairConfirm code={view.code} info={view.info} {...pairing} />;
    case 'done':
      return <Connected name={view.name} />;
    case 'expired':
      return <Expired used={view.used} onAgain={pairing.scanAgain} />;
  }
}

const Connected = ({ name }: { name: string }) => (
  <MessagePage
    role="alert"
    picture={<IconTile icon="checkmark-circle" size={56} color={colors.success} />}
    title={verbatim(trf('{name} is connected', { name }))}
    text="Finish setting up in the Ruvo AI app on that computer if it asks for permissions."
  >
    <Button title="Done" onPress={() => router.dismissTo('/computers')} />
  </MessagePage>
);

/**
 * `used` is true after a 409 while connecting and false after a 404, from the look-up or from
 * connecting. `onAgain` must be `scanAgain`: after a failed connect the hook still holds its lock,
 * and would drop each new code until that is released.
 */
const Expired = ({ used, onAgain }: { used: boolean; onAgain: () => void }) => (
  <MessagePage
    role="alert"
    picture={<IconTile icon="time-outline" size={56} color={colors.textDim} />}
    title={used ? 'This code was already used' : 'This code expired'}
    text="Show a fresh code on your computer, then scan it."
  >
    <Button icon="qr-code-outline" title="Scan again" onPress={onAgain} />
    <Button kind="ghost" title="Not now" onPress={closePairing} />
  </MessagePage>
);

const OnPhoneOnly = ({ reason }: { reason: string }) => (
  <MessagePage
    picture={<IconTile icon="phone-portrait-outline" size={56} color={colors.textDim} />}
    title="Add a computer"
    text={reason}
  >
    <Button kind="secondary" title="Back" onPress={closePairing} />
  </MessagePage>
);
