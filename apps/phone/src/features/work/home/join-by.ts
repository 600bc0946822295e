import { router, useNavigation } from 'expo-router';
import { haptic } from '#/design/buttons/haptic';
import { organization, work } from '#/features/work/work-store';
import { sure, type Tell } from '#/state/connection/sure';

/** Accepts an invite and goes into the organization, unless somebody has gone on by themselves meanwhile. */
export function useJoinBy() {
  const navigation = useNavigation();
  return async (accept: () => Promise<unknown>, tell: Tell) => {
    // Whoever belongs to it has joined.
    const look = async () => (await work.currentOrg()) ?? undefined;
    await sure<unknown>(accept, look, { again: true, tell });
    void haptic.success();
    // That there was none is no longer known.
    organization.reset();
    void organization.reload();
    if (navigation.isFocused()) router.dismissTo('/work');
  };
}
