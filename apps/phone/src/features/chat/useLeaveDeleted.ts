import { router, useNavigation } from 'expo-router';
import { useEffect, useEffectEvent } from 'react';
import { notice } from '#/design/overlays/dialog';
import { useStore } from '#/state/account/account-store';

/** Leaves a chat that another device has deleted. */
export function useLeaveDeleted(sessionId: string | null) {
  const navigation = useNavigation();
  const isDeleted = useStore(({ deletedElsewhere }) => sessionId !== null && deletedElsewhere === sessionId);
  const leave = useEffectEvent(() => {
    if (navigation.canGoBack()) navigation.goBack();
    else router.replace('/');
    void notice('This chat was deleted on another device.');
  });
  useEffect(() => {
    if (isDeleted) leave();
  }, [isDeleted]);
}
