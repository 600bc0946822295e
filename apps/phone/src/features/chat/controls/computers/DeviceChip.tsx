/*
 * Draws the chip for the chat's computers: it names the attached one, or offers to use one when
 * none is attached. Without any rows there is no chip.
 */
import { Chip } from '#/design/buttons/Chip';
import { verbatim } from '#/design/text/verbatim';
import { tr, trf } from '#/i18n/lookup';
import { DeviceMark } from './DeviceMark';
import type { DeviceRow } from './device-rows';
import type { SessionDevicesApi } from './useSessionDevices';

interface DeviceChipProps {
  api: Pick<SessionDevicesApi, 'rows' | 'attached'>;
  /** Its sheet is open. */
  open: boolean;
  /** Says no more than it must. */
  short?: boolean;
  onPress: () => void;
}

/** Names the computer that the assistant uses in the chat. */
export function DeviceChip({ api: { rows, attached }, short = false, ...chip }: DeviceChipProps) {
  if (rows.length === 0) return null;
  // `short` drops the label only when no computer is attached; a name stays. The spoken label is
  // there either way, so a bare icon still has a name.
  return (
    <Chip
      {...chip}
      caret
      maxWidth={200}
      size={24}
      leading={<DeviceMark device={attached} size={16} />}
      label={attached ? verbatim(attached.name) : short ? undefined : 'Use a computer'}
      accessibilityLabel={attached ? verbatim(spokenAs(attached)) : 'Use a computer in this chat'}
      accessibilityHint="Shows this chat's computers"
    />
  );
}

/**
 * Adds the status, which the visible label leaves out, as in "Computer: Studio, online".
 */
const spokenAs = ({ name, online }: DeviceRow) =>
  trf('Computer: {name}, {status}', { name, status: tr(online ? 'online' : 'offline') });
