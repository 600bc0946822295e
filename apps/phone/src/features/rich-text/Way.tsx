// Words, the marks of lists and the bars of quotes run as the language does in which they are written, whatever that of the
// app.
import { createContext, type PropsWithChildren, use } from 'react';
import { Platform, type TextStyle, View } from 'react-native';
import { type Direction, directionOf } from '#/design/text/direction';
import { layoutIsRtl } from '#/platform/locale';

export const Way = createContext<Direction | undefined>(undefined);

const isWeb = Platform.OS === 'web';

const appWay = (): Direction => (layoutIsRtl() ? 'rtl' : 'ltr');

/** Makes everything in it run this way. */
export function WayBox({ way, children }: PropsWithChildren<{ way: Direction | undefined }>) {
  const around = use(Way) ?? appWay();
  // In a browser whatever is in a view with a direction of its own is drawn again with the view: all of a list that grows.
  const dir = way === around ? undefined : way;
  return (
    <Way value={way}>
      <View {...(isWeb ? { dir } : { style: { direction: way } })}>{children}</View>
    </Way>
  );
}

/** For what speaks the app's language, whatever that of the text. */
export const OwnWayBox = ({ children }: PropsWithChildren) => <WayBox way={appWay()}>{children}</WayBox>;

/** For a text in such a box. On a phone "left" is where the box begins. */
export const textWay = (way: Direction | undefined): TextStyle | undefined =>
  way && { writingDirection: way, textAlign: isWeb && way === 'rtl' ? 'right' : 'left' };

const MARKS = { ltr: '\u200E', rtl: '\u200F' };

/** Stands before a text whose first letter, by which phones and browsers go, runs another way. */
export const wayMark = (text: string, way: Direction | undefined): string =>
  way && (directionOf(text) ?? 'ltr') !== way ? MARKS[way] : '';
