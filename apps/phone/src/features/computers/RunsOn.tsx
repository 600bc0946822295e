/*
 * Turns a placement into a line of text, or into nothing while the placement is null. The Live
 * wrapper is drawn either way, so the text arrives inside a region that is already there.
 */
import type { Computer } from '@ruvo/client/computers/computer';
import type { RunnerPlacement } from '@ruvo/client/computers/runner-placement';
import { Live } from '#/design/text/Live';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, space, type, weight } from '#/design/theme';
import { sentenceGap } from '#/i18n/joined';
import { trf } from '#/i18n/lookup';
import { placementName, placementReason, runsOnEmptyText } from './placement-words';

interface RunsOnProps {
  placement: RunnerPlacement | null;
  /** The user's own, null before they are known. */
  computers: Computer[] | null;
}

/** Where the assistant runs, and why there. */
export const RunsOn = ({ placement, computers }: RunsOnProps) => (
  <Live style={{ paddingBottom: space(4) }}>
    {placement ? <Line placement={placement} computers={computers} /> : null}
  </Live>
);

function Line({ placement, computers }: RunsOnProps & { placement: RunnerPlacement }) {
  // Only for a cloud placement, and once the computers are known. With two computers of which one
  // is online, runsOnEmptyText gets 2 and 1; a text from it replaces the whole line, and otherwise
  // place and reason are shown.
  const noOther =
    computers && placement.primary?.kind === 'cloud'
      ? runsOnEmptyText(computers.length, computers.filter(({ online }) => online).length)
      : null;
  const dim = { color: colors.textDim };
  if (noOther) return <Text style={[type.ui, dim]}>{verbatim(noOther)}</Text>;
  const where = placementName(placement);
  return (
    <Text style={type.ui}>
      <Text style={{ fontWeight: weight.semibold }}>{verbatim(trf('Ruvo runs on: {where}', { where }))}</Text>
      <Text style={dim}>
        {verbatim(sentenceGap() + trf('— {reason}', { reason: placementReason(placement) }))}
      </Text>
    </Text>
  );
}
