/*
 * Draws a link as a row with its title, site and description, or nothing if the address fails the
 * check.
 */
import type { NodeOf } from '@ruvo/protocol/live-cards/card-spec';
import { safeUiUrl } from '@ruvo/protocol/live-cards/safe-ui-url';
import { NodeRow } from '#/features/live-cards/nodes/NodeRow';
import { isWebAddress, openWebAddress, siteOf } from '#/features/live-cards/nodes/web-address';

export function LinkNode({ n: { url, title, description } }: { n: NodeOf<'link'> }) {
  if (!safeUiUrl(url)) return null;
  // An address can pass that check without being a web address. Its row then can't be pressed.
  const isWeb = isWebAddress(url);
  return (
    <NodeRow
      role="link"
      glyph="globe"
      title={title}
      lines={2}
      site={siteOf(url)}
      detail={description}
      detailLines={1}
      onPress={isWeb ? () => openWebAddress(url) : undefined}
    />
  );
}
