import { Image, type ImageProps } from 'expo-image';
import { StyleSheet } from 'react-native';
import { DURATION, REDUCED_MOTION } from '#/design/motion/motion';

/** A picture that fills its box and comes in softly. What holds it says what it shows. */
export const Picture = (props: Pick<ImageProps, 'source' | 'onLoad'>) => (
  <Image
    {...props}
    accessibilityLabel=""
    contentFit="cover"
    transition={REDUCED_MOTION ? 0 : DURATION.base}
    style={StyleSheet.absoluteFill}
  />
);
