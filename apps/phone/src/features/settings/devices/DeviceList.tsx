/*
 * Lists the devices where the account is signed in, and lets the user rename each of them or sign
 * out the others. The devices come from the account store, filtered by signedIn, and the changes
 * go through removeDevice and renameDevice. Two sets of ids track the sign-outs that are running
 * and those that failed, so rows work independently of each other. Renaming uses one sheet shared
 * by all rows.
 */
import type { DeviceRow } from '@ruvo/client/account/account-types';
import { useState } from 'react';
import { Button } from '#/design/buttons/Button';
import { haptic } from '#/design/buttons/haptic';
import { confirm } from '#/design/overlays/dialog';
import { RenameSheet } from '#/design/overlays/RenameSheet';
import { toast } from '#/design/overlays/toast';
import { FailureBar } from '#/design/status/FailureBar';
import { SkeletonRows } from '#/design/status/SkeletonRows';
import { Card } from '#/design/surfaces/Card';
import { Row } from '#/design/surfaces/Row';
import { ErrorText } from '#/design/text/ErrorText';
import { speak } from '#/design/text/speak';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { type } from '#/design/theme';
import { BelowTexts } from '#/features/settings/BelowTexts';
import { tellFailure } from '#/features/shared/do-or-tell';
import { useIsHere } from '#/features/shared/useIsHere';
import { deviceName } from '#/i18n/device-name';
import { joinedBy, sentences } from '#/i18n/joined';
import { tr, trf } from '#/i18n/lookup';
import { accountSignal } from '#/state/account/account-signal';
import { useStore } from '#/state/account/account-store';
import { failureText } from '#/state/connection/friendly';
import { refreshDevices } from '#/state/lifecycle/account-loads';
import { removeDevice, renameDevice } from '#/state/lifecycle/device-actions';
import { deviceIcon, deviceLine, isPhone, signedIn } from './device-words';

const LONGEST_NAME = 80;

/**
 * Used in the row and in the notice shown elsewhere, so both say the same.
 */
const notSignedOut = (name: string) => verbatim(trf("Couldn't sign out {name}. Try again.", { name }));

/**
 * Makes a new set and leaves the given one alone, because React skips an update that hands back
 * the same object.
 */
const without = (ids: ReadonlySet<string>, id: string) => new Set([...ids].filter((other) => other !== id));

/** Where the account is signed in. Any of them but this one can be signed out. */
export function DeviceList() {
  // Missing devices and an empty list differ: the first shows a skeleton unless loading has
  // failed, the second says that there are none.
  const devices = useStore((state) => state.devices);
  const hasFailed = useStore((state) => state.failures.devices !== undefined);
  // Ids of the sign-outs in progress. Several can run at once, and each row looks up its own.
  const [revoking, setRevoking] = useState<ReadonlySet<string>>(new Set());
  /** Those that couldn't be signed out. */
  const [failed, setFailed] = useState<ReadonlySet<string>>(new Set());
  // Kept apart from isRenaming, and not cleared on close. The sheet therefore keeps its device's
  // name while it closes, instead of turning blank.
  const [renamed, setRenamed] = useState<DeviceRow | null>(null);
  const [isRenaming, setRenaming] = useState(false);
  // Based on the stored list even after a failed refresh, so the known devices stay visible below
  // the failure bar.
  const shown = signedIn(devices ?? []);
  // Read through current after the wait in revoke, so it tells where the user is by then and not
  // where they were at the tap.
  const isHere = useIsHere();

  // Asks first, then marks the row as busy until the removal settles. Phones don't get the hint
  // about the Computers screen, as that applies only to machines that Ruvo may work on.
  async function revoke(device: DeviceRow) {
    const { id } = device;
    const name = deviceName(device.name);
    // Taken before the dialog, so a later change of account can be noticed after it.
    const account = accountSignal();
    const isSure = await confirm({
      title: verbatim(trf('Sign out {name}?', { name })),
      message: verbatim(
        sentences(
          tr('That device loses access within seconds.'),
          isPhone(device) ? null : tr('If Ruvo works on it, remove it under Computers, too.'),
        ),
      ),
      action: 'Revoke',
      destructive: true,
    });
    // The dialog may stand open for long. If the account has ended meanwhile, the sign-out is
    // dropped along with a declined one.
    if (!isSure || account.aborted) return;
    // Clears the error of an earlier try before the new one starts, or the row would show failure
    // and progress together.
    setFailed((ids) => without(ids, id));
    setRevoking((ids) => new Set(ids).add(id));
    // The failure is caught here, so the code below still ends the busy state. The row shows its
    // error in any case, and tellFailure is added only when the user has left, since they couldn't
    // see the row then.
    await removeDevice(id, (message) => toast(message, 'alert-circle')).catch((error) => {
      haptic.warn();
      if (!isHere.current) tellFailure(notSignedOut(name), error, account);
      setFailed((ids) => new Set(ids).add(id));
    });
    setRevoking((ids) => without(ids, id));
  }

  // Tells the name that renameDevice returned, which need not be the one typed. A rejection is not
  // caught here but goes back to the sheet through onRename, and the sheet is given the words for
  // it.
  async function rename(id: string, newName: string) {
    const { name } = await renameDevice(id, newName);
    toast(verbatim(trf('Renamed to {name}', { name })));
  }

  // The current device has no Revoke button, so this list can't sign the user out of the phone in
  // their hand. Rename is offered on every row.
  const rowOf = (device: DeviceRow) => {
    const { id, current } = device;
    const name = deviceName(device.name);
    return (
      <Row
        key={id}
        icon={deviceIcon(device)}
        title={verbatim(current ? joinedBy(' ', name, tr('(this device)')) : name)}
        subtitle={verbatim(deviceLine(device))}
        pill={
          <>
            <BelowTexts>
              <Button
                kind="secondary"
                size="sm"
                title="Rename"
                accessibilityLabel={speak('Rename', verbatim(name))}
                onPress={() => {
                  // Both are set in the same press, so the sheet opens with this device's name
                  // already in place.
                  setRenamed(device);
                  setRenaming(true);
                }}
              />
              {current ? null : (
                <Button
                  kind="danger"
                  size="sm"
                  title="Revoke"
                  accessibilityLabel={speak('Revoke', verbatim(name))}
                  busy={revoking.has(id)}
                  onPress={() => void revoke(device)}
                />
              )}
            </BelowTexts>
            <ErrorText>{failed.has(id) ? notSignedOut(name) : null}</ErrorText>
          </>
        }
      />
    );
  };

  return (
    <>
      <FailureBar
        failure={hasFailed ? "Can't load your devices right now." : undefined}
        onRetry={() => void refreshDevices()}
      />
      {devices || hasFailed ? null : <SkeletonRows n={2} />}
      {shown.length > 0 ? <Card>{shown.map(rowOf)}</Card> : null}
      {devices && !hasFailed && shown.length === 0 ? <Text style={type.small}>No devices.</Text> : null}
      <RenameSheet
        open={isRenaming}
        title="Rename device"
        label="Name"
        name={renamed?.name ?? ''}
        maxLength={LONGEST_NAME}
        autoCapitalize="words"
        onRename={(name) => rename(renamed?.id ?? '', name)}
        failureText={(failed) => failureText(failed, "Couldn't rename it. Try again.")}
        onClose={() => setRenaming(false)}
      />
    </>
  );
}
