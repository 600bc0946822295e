import { Image, type ImageProps } from 'expo-image';
import { type ReactNode, useState } from 'react';
import { StyleSheet } from 'react-native';
import { DURATION, REDUCED_MOTION } from '#/design/motion/motion';

interface PictureProps extends Pick<ImageProps, 'onLoad' | 'onError' | 'contentFit' | 'cachePolicy'> {
  source: string;
  /** Stands there until the picture does, and for good when it can't be drawn. */
  instead?: ReactNode;
}

/** A picture that fills its box and comes in softly. What holds it says what it shows. */
export function Picture({ source, instead, onLoad, contentFit = 'cover', ...rest }: PictureProps) {
  const [drawn, setDrawn] = useState('');
  return (
    <>
      {drawn === source ? null : instead}
      <Image
        {...rest}
        source={source}
        onLoad={(event) => {
          setDrawn(source);
          onLoad?.(event);
        }}
        accessibilityLabel=""
        contentFit={contentFit}
        transition={REDUCED_MOTION ? 0 : DURATION.base}
        style={StyleSheet.absoluteFill}
      />
    </>
  );
}
