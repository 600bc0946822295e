import { Pill } from '#/design/status/Pill';
import { useInstanceView } from './useInstanceView';

/** How the user's own cloud instance is, as far as this phone can know. */
export function InstancePill({ online }: { online: boolean }) {
  const { label, tone } = useInstanceView();
  return online ? <Pill label={label} tone={tone} /> : <Pill label="Offline" />;
}
