import type { NodeOf } from '@ruvo/protocol/live-cards/card-spec';
import { safeUiUrl } from '@ruvo/protocol/live-cards/safe-ui-url';
import { NodeRow } from '#/features/live-cards/nodes/NodeRow';
import { isWebAddress, openWebAddress } from '#/features/live-cards/nodes/web-address';
import { joined } from '#/i18n/joined';

export function LinkNode({ n: { url, title, description } }: { n: NodeOf<'link'> }) {
  if (!safeUiUrl(url)) return null;
  const isWeb = isWebAddress(url);
  return (
    <NodeRow
      role="link"
      glyph="globe"
      title={title}
      lines={2}
      // With its port and its "www.": it is all that tells where the link leads.
      detail={joined(isWeb && new URL(url).host, description)}
      detailLines={1}
      onPress={isWeb ? () => openWebAddress(url) : undefined}
    />
  );
}
