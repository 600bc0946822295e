import { useStore } from '#/state/account/account-store';
import { instanceView } from '#/state/account/instance-texts';

/** How the user's own cloud instance is. */
export const useInstanceView = () => {
  const instance = useStore((state) => state.instance);
  const live = useStore((state) => state.live);
  return instanceView(instance?.status, live, instance?.queue);
};
