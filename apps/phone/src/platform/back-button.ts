import { BackHandler } from 'react-native';

/** Takes the phone's back button over, which then leads nowhere else. Returns what gives it back. */
export function onBackButton(run: () => void): () => void {
  const subscription = BackHandler.addEventListener('hardwareBackPress', () => {
    run();
    return true;
  });
  return () => subscription.remove();
}
