import { useState } from 'react';
import { Image, StyleSheet } from 'react-native';
import type { Words } from '#/design/text/verbatim';
import { ScreenCard } from './ScreenCard';
import { stepSlots } from './step-slots';

interface ComputerShotProps {
  /** The id of the stored screenshot. */
  file: string;
  name: Words;
}

/** The screen of somebody's computer after a step. */
export function ComputerShot({ file, name }: ComputerShotProps) {
  const source = stepSlots.useFileImage(file, false);
  const [viewed, setViewed] = useState(false);
  return (
    <>
      <ScreenCard
        icon="laptop-outline"
        owner={name}
        picture={
          source && (
            <Image
              source={source}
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
        disabled={!source}
        onPress={() => setViewed(true)}
      />
      <stepSlots.ImageViewer src={viewed ? source : null} onClose={() => setViewed(false)} />
    </>
  );
}
