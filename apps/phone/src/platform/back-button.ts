import { BackHandler } from 'react-native';

/** Calls `run` for the phone's back button, in place of going back. Returns a function that ends this. */
export function onBackButton(run: () => void): () => void {
  const subscription = BackHandler.addEventListener('hardwareBackPress', () => {
    run();
    return true;
  });
  return () => subscription.remove();
}
