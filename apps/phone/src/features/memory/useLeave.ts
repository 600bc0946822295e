import { type Href, router, useNavigation } from 'expo-router';

/** Goes back from what is gone, unless its reader has left by themselves while it was deleted. */
export function useLeave(fallback: Href) {
  const navigation = useNavigation();
  return () => {
    if (!navigation.isFocused()) return;
    if (router.canGoBack()) router.back();
    else router.replace(fallback);
  };
}
