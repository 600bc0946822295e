import { FilterChip } from '#/design/buttons/FilterChip';
import type { IconName } from '#/design/icons/Icon';
import { Pill, type Tone } from '#/design/status/Pill';
import type { Words } from '#/design/text/verbatim';

interface ChipProps {
  label: Words;
  tone?: Tone;
  icon?: IconName;
  onPress?: () => void;
  testID?: string;
}

/** With `onPress` a filter, which is chosen while its tone is "accent"; without it a status. */
export function Chip({ label, tone = 'dim', icon, onPress, testID }: ChipProps) {
  if (!onPress) return <Pill label={label} tone={tone === 'busy' ? 'dim' : tone} testID={testID} />;
  return (
    <FilterChip label={label} selected={tone === 'accent'} icon={icon} onPress={onPress} testID={testID} />
  );
}
