/*
 * Shows the chat's computers as rows whose buttons connect, disconnect or prefer one.
 * `DeviceSheet` hands `api` to `Devices`, which asks for fresh data when it mounts and draws a
 * `Device` for each row. A press calls `api`, and the outcome comes back as new `rows`, `busy` and
 * `error`. Nothing here keeps a copy of that state, so the buttons follow what `useSessionDevices`
 * last gave.
 */
import { router } from 'expo-router';
import { useEffect, useEffectEvent } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { Sheet } from '#/design/overlays/Sheet';
import { styles as kit } from '#/design/styles';
import { textsLayout } from '#/design/surfaces/Row';
import { ROW_MAX_SCALE } from '#/design/text/font-caps';
import { useFontScale } from '#/design/text/font-scale';
import { Live } from '#/design/text/Live';
import { Text } from '#/design/text/Text';
import { useMostLines } from '#/design/text/useMostLines';
import { verbatim } from '#/design/text/verbatim';
import { colors, height, radius, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { useStill } from '#/features/approvals/useStill';
import { trf } from '#/i18n/lookup';
import { DeviceMark } from './DeviceMark';
import { type DeviceRow, deviceStatusLine } from './device-rows';
import type { SessionDevicesApi } from './useSessionDevices';

interface DeviceSheetProps {
  open: boolean;
  onClose: () => void;
  api: SessionDevicesApi;
}

/** Which of the user's computers the assistant may use in the chat, and which one first. */
export const DeviceSheet = ({ open, onClose, api }: DeviceSheetProps) => (
  <Sheet open={open} onClose={onClose} title="Computers in this chat" testID="computers">
    <Devices api={api} />
    <Button
      kind="ghost"
      size="md"
      title="Manage computers"
      style={styles.manage}
      onPress={() => {
        // `open` belongs to the caller and a change of route doesn't reset it, so the sheet has to
        // ask to be closed as well.
        onClose();
        router.navigate('/computers');
      }}
    />
  </Sheet>
);

/**
 * `loaded` is true once the account's computers are known. An empty list therefore reads as
 * loading until then, and as having no computers after that.
 */
function Devices({ api }: { api: SessionDevicesApi }) {
  const { rows, loaded, error } = api;
  // The effect event reaches the current `api` without being a dependency, so the empty list below
  // gives one refresh per mount and not one for each new `api` object.
  const refresh = useEffectEvent(api.refresh);
  useEffect(() => refresh(), []);
  return (
    <View style={styles.devices}>
      <Text style={type.small}>
        Ruvo can only use the computers you connect here. You choose what it asks about first.
      </Text>
      {rows.map((row) => (
        <Device key={row.id} row={row} api={api} />
      ))}
      {rows.length === 0 ? (
        <Text aria-live="polite" style={type.small}>
          {loaded ? 'No computers are set up yet.' : 'Loading your computers.'}
        </Text>
      ) : null}
      <Live>{error ? <Text style={styles.error}>{error}</Text> : null}</Live>
    </View>
  );
}

/**
 * The row's state picks its buttons: a computer that isn't connected offers Connect, a connected
 * one Disconnect, and a connected one that isn't first also "Use this one first". Connect goes
 * through `ifStill`, since the order of rows can change just before the press; Disconnect runs at
 * once.
 */
function Device({ row, api }: { row: DeviceRow; api: SessionDevicesApi }) {
  const { id, name, connected, isDefault } = row;
  // `busy` holds a single id for the whole chat. While it is set, the buttons of every row are
  // disabled, and the row with that id also shows its main button as busy.
  const disabled = api.busy !== null;
  const lines = useMostLines(1);
  // Where it leaves the button no room, that goes below.
  const flexBasis = 150 * useFontScale(ROW_MAX_SCALE);
  // What is connected goes to the top, and another one comes under the finger.
  const { place, ifStill } = useStill();
  // `{name}` stays in the text until `trf` fills it in, so what is looked up is the same for every
  // computer.
  const label = connected ? 'Disconnect {name} from this chat' : 'Connect {name} to this chat';
  return (
    <View {...place} style={styles.device}>
      <View style={styles.mark}>
        <DeviceMark device={row} size={22} />
      </View>
      <View style={textsLayout}>
        <View style={[styles.texts, { flexBasis }]}>
          <Text numberOfLines={lines} maxFontSizeMultiplier={ROW_MAX_SCALE} style={kit.rowTitle}>
            {verbatim(name)}
          </Text>
          <Text maxFontSizeMultiplier={ROW_MAX_SCALE} style={type.small}>
            {verbatim(deviceStatusLine(row))}
          </Text>
          {connected && !isDefault ? (
            <Button
              kind="ghost"
              size="sm"
              title="Use this one first"
              accessibilityLabel={verbatim(trf('Use {name} first', { name }))}
              disabled={disabled}
              style={styles.first}
              onPress={() => void api.setDefault(id)}
            />
          ) : null}
        </View>
        <Button
          kind="secondary"
          size="sm"
          title={connected ? 'Disconnect' : 'Connect'}
          accessibilityLabel={verbatim(trf(label, { name }))}
          busy={api.busy === id}
          disabled={disabled}
          onPress={() => (connected ? void api.disconnect(id) : ifStill(() => void api.connect(id)))}
        />
      </View>
    </View>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    devices: { gap: space(2) },
    error: { ...type.small, color: colors.dangerText },
    device: { flexDirection: 'row', alignItems: 'center', gap: space(3), paddingVertical: space(1) },
    mark: {
      width: height.lg,
      height: height.lg,
      alignItems: 'center',
      justifyContent: 'center',
      borderRadius: radius.field,
      backgroundColor: colors.hover,
    },
    texts: { flexGrow: 1, flexShrink: 1 },
    // In line with the texts above them.
    first: { alignSelf: 'flex-start', marginStart: -space(3) },
    manage: { alignSelf: 'flex-start', marginStart: -space(3), marginTop: space(2) },
  }),
);
