// Words, the marks of lists and the bars of quotes run as the language does in which they are written, whatever that of the
// app.
import { createContext, type PropsWithChildren } from 'react';
import { Platform, type TextStyle, View } from 'react-native';
import { type Direction, directionOf } from '#/design/text/direction';

export const Way = createContext<Direction | undefined>(undefined);

const isWeb = Platform.OS === 'web';

/** Makes everything in it run this way. */
export const WayBox = ({ way, children }: PropsWithChildren<{ way: Direction | undefined }>) => (
  <Way value={way}>
    <View {...(isWeb ? { dir: way } : { style: { direction: way } })}>{children}</View>
  </Way>
);

/** For a text in such a box. On a phone "left" is where the box begins. */
export const textWay = (way: Direction | undefined): TextStyle | undefined =>
  way && { writingDirection: way, textAlign: isWeb && way === 'rtl' ? 'right' : 'left' };

const MARKS = { ltr: '\u200E', rtl: '\u200F' };

/** Stands before a text whose first letter, by which phones and browsers go, runs another way. */
export const wayMark = (text: string, way: Direction | undefined): string =>
  way && (directionOf(text) ?? 'ltr') !== way ? MARKS[way] : '';
