import { CHROME_MAX_SCALE } from '#/design/text/font-caps';
import { speak } from '#/design/text/speak';
import { Text } from '#/design/text/Text';
import { textOf, type Words } from '#/design/text/verbatim';
import { size, type } from '#/design/theme';

/** Two dates with their years need the room of two lines, or smaller letters. */
const LONG = 18;

interface RangeTitleProps {
  children: Words;
  /** They are this day alone. */
  isToday: boolean;
}

/** Names the days that are shown. */
export const RangeTitle = ({ children, isToday }: RangeTitleProps) => (
  <Text
    aria-label={isToday ? speak('Today', children) : undefined}
    role="heading"
    aria-level={1}
    numberOfLines={2}
    maxFontSizeMultiplier={CHROME_MAX_SCALE}
    style={[
      type.heading,
      { textAlign: 'center' },
      textOf(children).length > LONG && { fontSize: size.label, lineHeight: 16 },
    ]}
  >
    {children}
  </Text>
);
