// Words, the marks of lists and the bars of quotes run as the language does in which they are written, whatever that of the
// app.
import { createContext, type PropsWithChildren } from 'react';
import { Platform, type TextStyle, View } from 'react-native';
import type { Direction } from '#/design/text/direction';

export const Way = createContext<Direction | undefined>(undefined);

const isWeb = Platform.OS === 'web';

/** Makes everything in it run this way. */
export const WayBox = ({ way, children }: PropsWithChildren<{ way: Direction | undefined }>) => (
  <Way value={way}>
    <View {...(isWeb ? { dir: way } : { style: { direction: way } })}>{children}</View>
  </Way>
);

/** For a text in such a box. Phones align it by themselves. */
export const textWay = (way: Direction | undefined): TextStyle | undefined =>
  way && { writingDirection: way, ...(isWeb && { textAlign: way === 'rtl' ? 'right' : 'left' }) };
