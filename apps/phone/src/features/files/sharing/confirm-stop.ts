import { LINK_STRINGS } from '@ruvo/client/files/link-texts';
import { confirm } from '#/design/overlays/dialog';

/** Asks before people lose access to a file. */
export const confirmStop = () =>
  confirm({ title: LINK_STRINGS.stopConfirm, action: LINK_STRINGS.stop, destructive: true });
