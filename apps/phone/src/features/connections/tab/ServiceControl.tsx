/*
 * Picks the single control at the side of a service card. Shops that need an install are settled
 * first, whatever their action; for the others, the action from cardView decides. Connecting,
 * asking and disconnecting go through the shared actions, while the shop page and the bot's chat
 * are opened directly. When the action has no case here, nothing is drawn.
 */
import { router } from 'expo-router';
import { Button, type ButtonProps } from '#/design/buttons/Button';
import { Pill } from '#/design/status/Pill';
import { speak } from '#/design/text/speak';
import { verbatim } from '#/design/text/verbatim';
import { cardView } from '#/features/connections/card-view';
import { browserOffline, type ConnectionCard } from '#/features/connections/connection-cards';
import { openLink } from '#/features/connections/open-link';
import { telegramChat } from '#/features/connections/telegram-chat';
import { serviceName } from '#/i18n/service-name';
import { DisconnectButton } from './DisconnectButton';
import type { ServiceActions } from './service-actions';
import type { WishState } from './useWishes';

export interface ServiceControlProps {
  card: ConnectionCard;
  isBusy: boolean;
  /** Its permissions show. */
  isOpen: boolean;
  wish: WishState;
  actions: ServiceActions;
}

/** The one thing that a card offers first. */
export function ServiceControl({ card, isBusy, isOpen, wish, actions }: ServiceControlProps) {
  const { id, name, kind, account, access } = card;
  const { action } = cardView(card);
  // There are many of the same name: each says what it is about.
  const button = (title: string, more: Partial<ButtonProps>) => (
    <Button
      kind="secondary"
      size="sm"
      title={title}
      accessibilityLabel={speak(title, verbatim(serviceName(card)))}
      {...more}
    />
  );
  // This must come before the switch: a shop goes to its own page whether it is connected or not,
  // so neither connect nor disconnect is called from here.
  if (kind === 'shop_install') {
    const title = card.state === 'connected' ? 'Manage' : connectTitle(card);
    return button(title, {
      kind: title === 'Reconnect' ? 'primary' : 'secondary',
      onPress: () => router.navigate('/shopify'),
    });
  }
  switch (action) {
    case 'connect':
    case 'reconnect':
      return button(connectTitle(card), {
        kind: action === 'reconnect' ? 'primary' : 'secondary',
        busy: isBusy,
        onPress: () => void actions.connect(card),
      });
    case 'request':
      // The pill replaces the button, so a wish that has been sent can't be sent again from the
      // card.
      if (wish === 'sent') return <Pill tone="ok" label="Requested" />;
      return button('Request', { busy: wish === 'sending', onPress: () => void actions.wish(name) });
    case 'disconnect':
      // Permissions come before the bot's chat. A bot with both access and an account thus gets
      // "Permissions" here.
      if (access) {
        const onPress = () => actions.toggle(id);
        return button('Permissions', { busy: isBusy, expanded: isOpen, onPress });
      }
      if (kind === 'telegram_bot' && account) {
        return button('Open chat', { onPress: () => openLink(telegramChat(account)) });
      }
      // Reached only without permissions and without a bot's chat, so disconnecting is the one
      // thing left to offer.
      return <DisconnectButton card={card} isBusy={isBusy} onPress={actions.disconnect} />;
    default:
      return null;
  }
}

/**
 * The order matters: a card that is still connecting says "Continue" even if its browser is
 * offline, and an offline browser says "Set up again" even if it needs attention.
 */
function connectTitle(card: ConnectionCard): string {
  if (card.state === 'connecting') return 'Continue';
  if (browserOffline(card)) return 'Set up again';
  return card.state === 'needs_attention' ? 'Reconnect' : 'Connect';
}
