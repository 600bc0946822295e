import { clamp } from '@ruvo/protocol/values/clamp';
import type { StyleProp, TextStyle } from 'react-native';
import { useFontScale } from '#/design/text/font-scale';
import { textWidth } from '#/design/text/text-width';
import { useWordWidth } from '#/design/text/useWordWidth';
import { verbatim } from '#/design/text/verbatim';
import { joined } from '#/i18n/joined';
import { BLOCK_MAX_SCALE, blockLook } from './block-look';
import { WholeWords } from './WholeWords';

interface BlockWordsProps {
  title: string;
  time?: string;
  location?: string | null;
  /** The room for them. */
  width: number;
  height: number;
  style?: StyleProp<TextStyle>;
}

/** On one line, there is no time beside the title in less than this. */
const NARROW = 64;
/** Hardly a word fits in here, and no time. */
const SLIVER = 30;
/** For the sake of a long word, letters may become smaller: to so many points, and to so much of their size. */
const SMALLEST = 10;
const LEAST = 0.7;

/** "10 AM" is one word here, also under a title that runs the other way. */
const inOneWord = (time: string) => `\u2068${time.replace(/(?<=\p{L}) | (?=\p{L})/gu, '\u00A0')}\u2069`;

/** What a block says of its event: as much as has room. */
export function BlockWords({ title, time, location, width, height, style }: BlockWordsProps) {
  const { fontSize, lineHeight } = blockLook.title;
  const small = blockLook.time.fontSize;
  const scale = useFontScale(BLOCK_MAX_SCALE);
  const fitting = width / useWordWidth(verbatim(title), fontSize, BLOCK_MAX_SCALE);
  const size = clamp(fitting, Math.max(LEAST, SMALLEST / fontSize / scale), 1);
  const lines = width < SLIVER ? 1 : Math.max(1, Math.floor(height / (size * lineHeight * scale)));
  const hasTime = width >= (lines > 1 ? textWidth(time ?? '', small) * scale : NARROW);
  const hasPlace = useWordWidth(verbatim(location ?? ''), small, BLOCK_MAX_SCALE) <= width;
  const place = lines > 1 && hasPlace && location ? location : '';
  const isBelow = place && textWidth(`${time} · ${place.split(/\s/, 1)}`, small) * scale > width;
  const details = time && (isBelow ? `${inOneWord(time)}\n${joined(place)}` : joined(inOneWord(time), place));
  return (
    <WholeWords
      text={title}
      lines={lines}
      details={hasTime ? details : undefined}
      style={[style, { fontSize: size * fontSize, lineHeight: size * lineHeight }]}
    />
  );
}
