/*
 * Draws a picture in one of two ways: as SVG when svgText finds a drawing in the uri, otherwise
 * with the native Image. That same Image is also handed to SvgXml as its fallback.
 */
import { useMemo } from 'react';
import { Image, type ImageStyle, type StyleProp, View } from 'react-native';
import { SvgXml } from 'react-native-svg';
import type { ShotProps } from './shot-props';
import { svgText } from './svg-text';

/** A screenshot. Some are drawings: one that covers its box shows its top. */
export function Shot({ uri, style, resizeMode = 'cover' }: ShotProps) {
  const drawing = useMemo(() => svgText(uri), [uri]);
  const bitmap = (
    <Image
      source={{ uri }}
      resizeMode={resizeMode}
      accessibilityIgnoresInvertColors
      style={style as StyleProp<ImageStyle>}
    />
  );
  if (!drawing) return bitmap;
  // "slice" fills the box and YMin keeps the top, so only the lower part is cut off.
  return (
    <View style={[style, { overflow: 'hidden' }]}>
      <SvgXml
        xml={drawing}
        width="100%"
        height="100%"
        preserveAspectRatio={resizeMode === 'cover' ? 'xMidYMin slice' : 'xMidYMid meet'}
        onError={() => {}}
        fallback={bitmap}
      />
    </View>
  );
}
