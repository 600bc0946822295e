import { ScreenHeader } from '#/design/headers/ScreenHeader';
import { TabHeader } from '#/design/headers/TabHeader';
import { useStore } from '#/state/account/account-store';

/** The header of a screen that shows nothing of its own: the rest of the app still works, so there must be a way there. */
export function WayOut({ screen }: { screen: string }) {
  const signedIn = useStore((state) => state.signedIn);
  if (!signedIn) return null;
  return screen.startsWith('tab:') ? (
    <TabHeader right={null} />
  ) : (
    <ScreenHeader scrolled={false} fallback="/" />
  );
}
