/*
 * Draws a film or a recording as a row to press, not as a player. Nothing is drawn if the address
 * fails the check.
 */
import type { NodeOf } from '@ruvo/protocol/live-cards/card-spec';
import { safeUiUrl } from '@ruvo/protocol/live-cards/safe-ui-url';
import { NodeRow } from '#/features/live-cards/nodes/NodeRow';
import { isWebAddress, openWebAddress, siteOf } from '#/features/live-cards/nodes/web-address';
import { lt } from '#/i18n/live-texts';

/** A film or a recording that opens outside the app. */
export function MediaNode({ n: { kind, src, title } }: { n: NodeOf<'media'> }) {
  if (!safeUiUrl(src)) return null;
  // Any other kind is treated as audio, in the glyph and in the title that stands in for a missing
  // one.
  const isVideo = kind === 'video';
  return (
    <NodeRow
      glyph={isVideo ? 'image' : 'bolt'}
      title={title || lt(isVideo ? 'playVideo' : 'playAudio')}
      lines={2}
      site={siteOf(src)}
      hint={lt('opens')}
      onPress={isWebAddress(src) ? () => openWebAddress(src) : undefined}
    />
  );
}
