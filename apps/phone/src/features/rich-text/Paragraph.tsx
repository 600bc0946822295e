import type { Inline } from '@ruvo/visuals/markdown/blocks';
import { mediaOf } from '@ruvo/visuals/markdown/media';
import { Caret } from './Caret';
import { Line } from './Line';
import { type Look, paragraphStyle } from './look';
import { canShow, Media } from './Media';

interface ParagraphProps {
  tokens: readonly Inline[];
  look: Look;
  caret?: boolean;
}

/** A paragraph, with what it leads to below. A picture or a file alone needs no words. */
export function Paragraph({ tokens, look, caret = false }: ParagraphProps) {
  const media = mediaOf(tokens);
  // The cards of study items stand below the whole list.
  const needsWords = !media.onlyMedia || !canShow(media) || (look.inList && media.edu.length > 0);
  return (
    <>
      {needsWords && (
        <Line tokens={tokens} style={paragraphStyle(look)} after={caret && <Caret key="caret" />} />
      )}
      <Media media={media} compact={look.inList === true} />
    </>
  );
}
