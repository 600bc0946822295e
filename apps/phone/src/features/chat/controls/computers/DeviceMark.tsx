/*
 * Draws a laptop or desktop icon and, when a device is given, lays a small dot over its corner;
 * with null there is just the laptop.
 */
import { StyleSheet, View } from 'react-native';
import { Icon } from '#/design/icons/Icon';
import { Dot } from '#/design/status/Dot';
import { colors } from '#/design/theme';
import type { DeviceRow } from './device-rows';

interface DeviceMarkProps {
  device: Pick<DeviceRow, 'os' | 'online'> | null;
  size: number;
}

/** A computer, with a dot that tells whether it is online. */
export const DeviceMark = ({ device, size }: DeviceMarkProps) => (
  <View>
    <Icon
      name={!device || /mac|darwin/i.test(device.os) ? 'laptop-outline' : 'desktop-outline'}
      size={size}
      color={colors.textDim}
    />
    {device ? (
      <View style={styles.dot}>
        <Dot size={6} tone={device.online ? 'on' : 'off'} />
      </View>
    ) : null}
  </View>
);

/**
 * Out of the flow, the dot adds nothing to the layout size.
 */
const styles = StyleSheet.create({
  dot: { position: 'absolute', top: -1, end: -2 },
});
