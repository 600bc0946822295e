import { Text } from 'react-native';

/** Phones name a screen by themselves, and take their screen readers to it. */
export const PageHeading = Text;
