/*
 * Draws a path on a single line with its folder dimmed and its name in full colour, struck through
 * if the file is gone.
 */
import { unmarkedName } from '@ruvo/protocol/files/unmarked-name';
import { StyleSheet } from 'react-native';
import { cutAtStart } from '#/design/text/cut-at-start';
import { ROW_MAX_SCALE } from '#/design/text/font-caps';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, type } from '#/design/theme';
import { themed } from '#/design/themed';

interface FilePathProps {
  path: string;
  isGone: boolean;
}

/** A path on one line. One that is too long loses its beginning: the file's own name tells most. */
export function FilePath({ path: marked, isGone }: FilePathProps) {
  const path = unmarkedName(marked);
  // Where the name begins: 4 in "src/a.ts", which splits into "src/" and "a.ts". Without a slash
  // it is 0 and the whole path is the name. For "/a.ts" it is 1, and the lone slash isn't drawn.
  const nameAt = path.lastIndexOf('/') + 1;
  // The invisible marks at both ends isolate the path as left-to-right text, so that slashes and
  // dots keep their order inside a right-to-left language.
  return (
    <Text
      numberOfLines={1}
      ellipsizeMode="head"
      maxFontSizeMultiplier={ROW_MAX_SCALE}
      style={[styles.path, cutAtStart()]}
    >
      {verbatim('\u2066')}
      {nameAt > 1 ? <Text style={styles.folder}>{verbatim(path.slice(0, nameAt))}</Text> : null}
      <Text style={isGone && styles.gone}>{verbatim(path.slice(nameAt))}</Text>
      {verbatim('\u2069')}
    </Text>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    path: { ...type.mono, flex: 1, minWidth: 0, lineHeight: 18 },
    folder: { color: colors.textDim },
    gone: { textDecorationLine: 'line-through' },
  }),
);
