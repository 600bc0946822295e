import type { TextBlock } from '@ruvo/visuals/markdown/block-row';
import { openingWords } from '@ruvo/visuals/markdown/plain-text';
import { memo, use } from 'react';
import { View } from 'react-native';
import Animated from 'react-native-reanimated';
import { fade } from '#/design/motion/entrances';
import { DURATION } from '#/design/motion/motion';
import { Skeleton } from '#/design/status/Skeleton';
import type { Direction } from '#/design/text/direction';
import { radius, space } from '#/design/theme';
import { studyViews } from '#/state/link-views';
import { BlockView } from './BlockView';
import { Growing } from './Growing';
import type { Look } from './look';
import { WayBox } from './Way';
import { wayOf } from './way-of';

interface BlockProps {
  block: TextBlock;
  look: Look;
  /** Which way the whole text runs. */
  whole: Direction | undefined;
  isFirst: boolean;
  caret: boolean;
  /** It comes in softly if it is new. */
  fades: boolean;
}

/** A block of the text with its study cards. */
export const Block = memo(
  ({ block: { block, cards }, whole, fades, ...view }: BlockProps) => {
    const way = wayOf(openingWords(block), whole);
    return (
      <Animated.View entering={fades ? fade(DURATION.slow) : undefined}>
        <WayBox way={way}>
          <BlockView block={block} {...view} />
        </WayBox>
        {cards.length > 0 ? <StudyCards cards={cards} /> : null}
      </Animated.View>
    );
  },
  // The end of an answer alone redraws nothing.
  (before, now) =>
    before.block === now.block &&
    before.look === now.look &&
    before.whole === now.whole &&
    before.isFirst === now.isFirst &&
    before.caret === now.caret,
);

/** A quiz is shown in two ways. */
const keyOf = ({ kind, id }: TextBlock['cards'][number]) => `${kind}:${id}`;

/** They load what they show, so they come when the text is complete. */
function StudyCards({ cards }: Pick<TextBlock, 'cards'>) {
  const growing = use(Growing);
  const views = studyViews.get();
  if (!views) return null;
  return (
    <View style={{ gap: space(2), marginBottom: space(3) }}>
      {cards.map((card) =>
        growing ? (
          <Skeleton key={keyOf(card)} height={120} radius={radius.lg} />
        ) : (
          <views.EduLinkCard key={keyOf(card)} {...card} />
        ),
      )}
    </View>
  );
}
