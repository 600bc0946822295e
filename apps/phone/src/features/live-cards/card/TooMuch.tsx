/*
 * Runs the card's values through valuesToSend and shows a warning while that returns null. The
 * Live wrapper is drawn in both cases; as long as it has nothing to say it is positioned
 * absolutely, so it takes no room in the layout.
 */
import { valuesToSend } from '@ruvo/protocol/live-cards/card-values';
import { useMemo } from 'react';
import { Live } from '#/design/text/Live';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, type } from '#/design/theme';
import { lt } from '#/i18n/live-texts';
import { useCard, useInputs } from './card-scope';

/** Says so when the inputs hold more than a press can take along. */
export function TooMuch() {
  const { spec } = useCard();
  const { values } = useInputs();
  const isTooMuch = useMemo(() => valuesToSend(spec, values) === null, [spec, values]);
  return (
    <Live style={!isTooMuch && { position: 'absolute' }}>
      {isTooMuch ? (
        <Text style={[type.small, { color: colors.dangerText }]}>{verbatim(lt('tooMuch'))}</Text>
      ) : null}
    </Live>
  );
}
