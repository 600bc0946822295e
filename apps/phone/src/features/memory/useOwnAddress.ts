import { type Href, useNavigation, useRoute } from 'expo-router';
import { CommonActions, type NavigationState } from 'expo-router/react-navigation';
import { useEffect } from 'react';
import { Platform } from 'react-native';

/**
 * Gives the screen its address in a browser. The router writes the path of such a screen as it is, and a "#" or "?" in it would
 * end the address when the page is loaded again.
 */
export function useOwnAddress(address: Href) {
  const navigation = useNavigation();
  const { key } = useRoute();
  const path = String(address);
  useEffect(() => {
    if (Platform.OS !== 'web' || !path.includes('%')) return;
    navigation.dispatch((state: NavigationState) => {
      const routes = state.routes.map((route) => (route.key === key ? { ...route, path } : route));
      return CommonActions.reset({ ...state, routes });
    });
  }, [navigation, key, path]);
}
