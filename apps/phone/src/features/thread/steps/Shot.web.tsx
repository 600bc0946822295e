import { View } from 'react-native';
import type { ShotProps } from './shot-props';
import { isSvg } from './svg-text';

/**
 * A screenshot. Some are drawings: one that covers its box shows its top. They come from outside, so a browser only ever gets
 * them as pictures, in which no script runs.
 */
export const Shot = ({ uri, style, resizeMode = 'cover' }: ShotProps) => (
  <View style={style}>
    <img
      src={uri}
      alt=""
      style={{
        width: '100%',
        height: '100%',
        objectFit: resizeMode === 'cover' ? 'cover' : 'contain',
        objectPosition: isSvg(uri) ? 'top' : 'center',
      }}
    />
  </View>
);
