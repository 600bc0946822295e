import { type OriginView, originLabel } from '@ruvo/client/chats/session-rows';
import { tr } from '#/i18n/lookup';
import { say } from '#/i18n/say';

/** What the device on which a chat runs is called. */
export const originName = (origin: OriginView | null): string =>
  originLabel(origin && { ...origin, name: tr(origin.name) }, say) ?? tr('another device');
