/*
 * A small button that hands its card to onPress and shows busy while told to. The spoken label
 * adds the service's name, since several cards can show the same title.
 */
import { Button } from '#/design/buttons/Button';
import { speak } from '#/design/text/speak';
import { verbatim } from '#/design/text/verbatim';
import type { ConnectionCard } from '#/features/connections/connection-cards';
import { serviceName } from '#/i18n/service-name';

interface DisconnectButtonProps {
  card: ConnectionCard;
  isBusy: boolean;
  onPress: (card: ConnectionCard) => Promise<void>;
}

export const DisconnectButton = ({ card, isBusy, onPress }: DisconnectButtonProps) => (
  <Button
    kind="ghost"
    size="sm"
    title="Disconnect"
    accessibilityLabel={speak('Disconnect', verbatim(serviceName(card)))}
    busy={isBusy}
    onPress={() => void onPress(card)}
  />
);
