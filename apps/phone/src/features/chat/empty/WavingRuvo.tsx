import { Ruvo } from '#/design/brand/Ruvo';
import { useHeld } from '#/design/status/useHeld';

const WAVES_MS = 2600;

/** The mascot says hello, and then is there. */
export const WavingRuvo = ({ size = 96 }: { size?: number }) => (
  <Ruvo float pose={useHeld(true, WAVES_MS) ? 'hello2' : 'wave'} size={size} />
);
