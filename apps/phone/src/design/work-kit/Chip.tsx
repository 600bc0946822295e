import { FilterChip } from '#/design/FilterChip';
import type { IconName } from '#/design/Icon';
import { Pill, type Tone } from '#/design/Pill';
import type { Words } from '#/design/verbatim';

interface ChipProps {
  label: Words;
  tone?: Tone;
  icon?: IconName;
  onPress?: () => void;
  testID?: string;
}

/** A filter where it can be pressed, chosen while its tone is "accent"; otherwise how something stands. */
export function Chip({ label, tone = 'dim', icon, onPress, testID }: ChipProps) {
  if (!onPress) return <Pill label={label} tone={tone === 'busy' ? 'dim' : tone} testID={testID} />;
  return (
    <FilterChip label={label} selected={tone === 'accent'} icon={icon} onPress={onPress} testID={testID} />
  );
}
