/*
 * Chooses the title, detail and button for a service that a chat asks for. `askWords` tries its
 * cases in a fixed order and the first that fits wins, from done through unavailable and under way
 * to the kinds of request, with a plain connection last. `isSetUpElsewhere` decides the button's
 * label here and the way a press takes in the card, so the two agree.
 */
import type { ConnectAsk } from '@ruvo/protocol/connections/connect-ask';
import type { ConnectionCard } from '#/features/connections/connection-cards';
import { accessPhrase, at } from '#/i18n/access-texts';
import { inOnePiece } from '#/i18n/in-one-piece';
import { joined } from '#/i18n/joined';
import { lt } from '#/i18n/live-texts';
import { tr } from '#/i18n/lookup';

interface Asked {
  ask: ConnectAsk;
  /**
   * Null while it isn't known; the words then come from the ask alone.
   */
  service: ConnectionCard | null;
  /** The chat has what it asked for. */
  isDone: boolean;
  /** The person signs in right now. */
  isWorking: boolean;
}

interface AskWords {
  title: string;
  /** May be empty. */
  detail: string;
  /** Empty where nothing can be done. */
  button: string;
}

/** These are set up on the page of all services alone. */
export const isSetUpElsewhere = (service: ConnectionCard | null) =>
  service?.kind === 'shop_install' || service?.kind === 'device_only';

/** What the card of an asked-for service says. */
export function askWords({ ask, service, isDone, isWorking }: Asked): AskWords {
  // An empty name gives way to the one in the ask, too.
  const name = service?.name || ask.name;
  const access = ask.access && accessPhrase(ask.access);
  // Comes first because the sign-in may still count as under way when the service is already
  // there.
  if (isDone) {
    const account = service?.account;
    return access
      ? { title: at('allowedTitle', { name }), detail: at('allowedBody', { access }), button: '' }
      : {
          title: lt('connConnected', { name }),
          detail: account ? lt('connConnectedAs', { account: inOnePiece(account) }) : '',
          button: '',
        };
  }
  const isConnected = service?.state === 'connected';
  // A service that isn't known yet doesn't count as unavailable, nor does one that is already
  // connected.
  if (service && !service.configured && !isConnected) {
    return { title: name, detail: lt('connUnavailable'), button: '' };
  }
  // One access can be named only on top of a connection. Without one, the request falls through to
  // the broader cases below.
  const asksForAccess = access && isConnected;
  if (isWorking) {
    const title = asksForAccess ? at('allowingTitle', { name }) : lt('connConnecting', { name });
    return { title, detail: lt('connFinishInWindow'), button: '' };
  }
  // Either false or a label that takes the place of each button below, while title and detail stay
  // as they are.
  const elsewhere = isSetUpElsewhere(service) && lt('connOpenInConnections');
  if (asksForAccess) {
    return {
      title: at('titleAccess', { access }),
      detail: ask.reason ?? at('accessBody', { name }),
      button: elsewhere || at('allow'),
    };
  }
  if ((isConnected && service.needsReconnect) || ask.need === 'permission') {
    return {
      title: lt('connTitlePermission', { name }),
      detail: lt('connPermissionBody', { name }),
      button: elsewhere || lt('connAllowMore'),
    };
  }
  // Stands after the permission case, so an ask for permission keeps those words even when the
  // service needs attention.
  if (service?.state === 'needs_attention' || ask.need === 'reconnect') {
    return {
      title: lt('connTitleReconnect', { name }),
      detail: lt('connExpired'),
      button: elsewhere || lt('connReconnect'),
    };
  }
  // Without a reason the detail lists what the service unlocks, and is empty while the service
  // isn't known.
  return {
    title: lt('connTitleConnect', { name }),
    detail: ask.reason ?? joined(...(service?.unlocks ?? []).map((unlock) => tr(unlock))),
    button: elsewhere || lt('connConnect'),
  };
}
