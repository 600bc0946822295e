/*
 * Shows a stored screenshot in a ScreenCard and opens it in an ImageViewer when the card is
 * pressed. The cached file's uri steers both: until it is there, the card can't be pressed and no
 * viewer is mounted.
 */
import { useState } from 'react';
import { Image, StyleSheet } from 'react-native';
import type { Words } from '#/design/text/verbatim';
import { useCachedFile } from '#/features/files/cache/useCachedFile';
import { ImageViewer } from '#/features/files/viewer/ImageViewer';
import { ScreenCard } from './ScreenCard';

interface ComputerShotProps {
  /** The id of the stored screenshot. */
  file: string;
  name: Words;
}

/** The screen of somebody's computer after a step. */
export function ComputerShot({ file, name }: ComputerShotProps) {
  // While this is null or undefined, so is `picture`, and ScreenCard then puts its skeleton there.
  const { value: uri } = useCachedFile(file);
  // Closing the viewer sets this back to false, which unmounts it.
  const [viewed, setViewed] = useState(false);
  return (
    <>
      <ScreenCard
        icon="laptop-outline"
        owner={name}
        picture={
          uri && (
            <Image
              source={{ uri }}
              resizeMode="contain"
              accessibilityIgnoresInvertColors
              style={StyleSheet.absoluteFill}
            />
          )
        }
        footer="Your computer after this step"
        footerIcon="expand-outline"
        accessibilityLabel="Your computer after this step"
        accessibilityHint="Opens the screenshot"
        disabled={!uri}
        onPress={() => setViewed(true)}
      />
      {viewed && uri ? <ImageViewer src={{ uri }} onClose={() => setViewed(false)} /> : null}
    </>
  );
}
