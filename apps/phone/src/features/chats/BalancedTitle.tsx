import { useState } from 'react';
import { Platform } from 'react-native';
import { styles as kit } from '#/design/styles';
import { ROW_MAX_SCALE } from '#/design/text/font-caps';
import { Text } from '#/design/text/Text';
import { useMostLines } from '#/design/text/useMostLines';
import { verbatim } from '#/design/text/verbatim';
import { balancedBreak } from './balanced-break';

/** The titles that take two lines. Their next rows are right at once. */
const twoLined = new Set<string>();

/** Browsers break lines evenly by themselves. */
const EVENLY: object = { textWrapStyle: 'balance' };

/** A chat's name, without a last word alone on a line of its own. */
export function BalancedTitle({ title }: { title: string }) {
  const [, setBalanced] = useState<string>();
  const lines = useMostLines(2);
  if (Platform.OS === 'web') {
    return (
      <Text
        numberOfLines={lines}
        maxFontSizeMultiplier={ROW_MAX_SCALE}
        style={[kit.rowTitle, { flex: 1 }, EVENLY]}
      >
        {verbatim(title)}
      </Text>
    );
  }
  return (
    <Text
      numberOfLines={lines}
      maxFontSizeMultiplier={ROW_MAX_SCALE}
      style={[kit.rowTitle, { flex: 1 }]}
      aria-label={verbatim(title)}
      onTextLayout={({ nativeEvent }) => {
        if (nativeEvent.lines.length !== 2 || twoLined.has(title)) return;
        twoLined.add(title);
        setBalanced(title);
      }}
    >
      {verbatim(twoLined.has(title) ? balancedBreak(title) : title)}
    </Text>
  );
}
