import { type Href, useNavigation } from 'expo-router';
import { goBack } from '#/design/headers/go-back';

/** Goes back from what is gone, unless its reader has left by themselves while it was deleted. */
export function useLeave(fallback: Href) {
  const navigation = useNavigation();
  return () => {
    if (navigation.isFocused()) goBack(fallback);
  };
}
