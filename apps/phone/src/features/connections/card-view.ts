/*
 * Turns a connection card into what its button row needs: a label, a tone and one action. The
 * checks run from the most specific to the most general and the first match wins, so their order
 * is part of the result.
 */
import { inOnePiece } from '#/i18n/in-one-piece';
import { tr, trf } from '#/i18n/lookup';
import { browserOffline, type ConnectionCard } from './connection-cards';

export interface CardStatus {
  label: string;
  /** "busy" turns. */
  tone: 'ok' | 'warn' | 'dim' | 'busy';
  /** What the card is there to do. */
  action: 'connect' | 'reconnect' | 'grant' | 'disconnect' | 'request';
  disabled: boolean;
}

export function cardView(card: ConnectionCard): CardStatus {
  const { state, kind, configured, needsReconnect, limited } = card;
  const isConnected = state === 'connected';
  // A service that is connected passes even when it isn't configured, so it can still be
  // disconnected.
  if (!configured && !isConnected) return status('Coming soon', 'dim', 'request', true);
  // An offline extension still has the state "connected", so this has to come before the connected
  // cases.
  if (browserOffline(card)) return status('Offline', 'warn', 'reconnect');
  if (isConnected && needsReconnect && kind === 'shop_install') {
    return status('Needs new permissions', 'warn', 'grant');
  }
  if (isConnected) {
    // Built without `status`, since that would translate a finished label once more.
    return {
      label: connectedLabel(card),
      tone: limited ? 'dim' : 'ok',
      action: 'disconnect',
      disabled: false,
    };
  }
  if (state === 'connecting') return status('Connecting…', 'busy', 'connect');
  if (state === 'needs_attention') return status('Needs attention', 'warn', 'reconnect');
  return status(kind === 'device_only' ? 'On this device' : 'Not connected', 'dim', 'connect');
}

const status = (
  text: string,
  tone: CardStatus['tone'],
  action: CardStatus['action'],
  disabled = false,
): CardStatus => ({ label: tr(text), tone, action, disabled });

function connectedLabel({ account: name, limited }: ConnectionCard) {
  // An empty or null account stays falsy and gets the wording without a name.
  const account = name && inOnePiece(name);
  if (limited)
    return account ? trf('{account} · some access off', { account }) : tr('Connected · some access off');
  return account ? trf('Connected as {account}', { account }) : tr('Connected');
}
