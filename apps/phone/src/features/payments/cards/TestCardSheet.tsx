/*
 * A sheet that offers three simulated cards and hands the chosen one's key to its parent. A choice
 * doesn't close the sheet by itself; closing it and adding the card are both up to the parent.
 */
import { Button } from '#/design/buttons/Button';
import { Sheet } from '#/design/overlays/Sheet';
import { SheetOption } from '#/design/overlays/SheetOption';
import { Text } from '#/design/text/Text';
import { space, type } from '#/design/theme';
import type { TestCard } from './card-actions';

/**
 * The first entry is what onChoose passes on, and it is sent along when the card is saved. It also
 * serves as React's key, so it can't occur twice. The title and note are only shown.
 */
const CARDS: [card: TestCard, title: string, note: string][] = [
  ['visa', 'Visa ••4242', 'Always succeeds'],
  ['visa_3ds', '3-D Secure card ••3184', 'Your bank asks to confirm each payment'],
  ['declined', 'Declining card ••0002', 'Payments with it are declined'],
];

interface TestCardSheetProps {
  open: boolean;
  onClose: () => void;
  onChoose: (card: TestCard) => void;
}

/** Stands for the processor's own screens where it is simulated. */
export const TestCardSheet = ({ open, onClose, onChoose }: TestCardSheetProps) => (
  <Sheet
    open={open}
    onClose={onClose}
    title="Add a test card"
    footer={<Button kind="ghost" title="Cancel" onPress={onClose} />}
  >
    <Text style={[type.small, { paddingBottom: space(2) }]}>
      Test mode: pick a simulated card. No card details are entered or stored.
    </Text>
    {CARDS.map(([card, title, note]) => (
      <SheetOption
        key={card}
        icon="card-outline"
        label={title}
        description={note}
        onPress={() => onChoose(card)}
      />
    ))}
  </Sheet>
);
