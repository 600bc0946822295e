import { useState } from 'react';
import { Image, StyleSheet } from 'react-native';
import type { FramePictureProps } from './frame-picture-props';

/** The page's latest picture. The one before it stays below until it has loaded: so nothing flickers, however many come. */
export function FramePicture({ frame }: FramePictureProps) {
  const [loaded, setLoaded] = useState(frame);
  const [coming, setComing] = useState(frame);
  // A page that stands still is sent all the same.
  if (coming === loaded && frame.data !== coming.data) setComing(frame);
  return [...new Set([loaded, coming])].map((one) => (
    <Image
      key={`${one.id} ${one.at}`}
      source={{ uri: `data:image/jpeg;base64,${one.data}` }}
      fadeDuration={0}
      resizeMode="stretch"
      accessibilityIgnoresInvertColors
      onLoadEnd={() => one === coming && setLoaded(one)}
      style={StyleSheet.absoluteFill}
    />
  ));
}
