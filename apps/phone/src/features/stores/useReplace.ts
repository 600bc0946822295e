import { type Href, router, useNavigation } from 'expo-router';

/** Shows another screen in the place of this one, unless somebody has gone on by themselves meanwhile. */
export function useReplace() {
  const navigation = useNavigation();
  return (next: Href) => {
    if (navigation.isFocused()) router.replace(next);
  };
}
