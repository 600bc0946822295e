/** Browsers know gestures without a root, so no start has to wait for the library. */
export { View as GestureRoot } from 'react-native';
