import { use } from 'react';
import { Button } from '#/design/buttons/Button';
import { toast } from '#/design/overlays/toast';
import { CardPlace, deeds } from '#/features/thread/results/kept-deeds';
import { errorText } from '#/features/time/error-text';
import { sureRequest } from '#/features/time/sure-request';
import { accountSignal } from '#/state/account/account-signal';
import { ostrel } from '#/state/connection/ostrel';
import { useCardWork, workFor } from './card-work';

const UNDONE = 'undone';

export const useIsUndone = () => deeds.use(use(CardPlace)) === UNDONE;

interface UndoChipProps {
  /** Of what the assistant has changed. */
  changeId: string;
  /** Loads what it looks like then. */
  after: () => unknown;
}

/** Takes back what the assistant has done. */
export function UndoChip({ changeId, after }: UndoChipProps) {
  const place = use(CardPlace);
  const isBusy = useCardWork(place);

  async function undo() {
    const account = accountSignal();
    // To undo it twice does no harm.
    const error = await sureRequest(
      () => ostrel.time.undo(changeId),
      async () => undefined,
    ).then(
      () => null,
      (error: unknown) => error,
    );
    if (account.aborted) return;
    if (error) return toast(errorText(error), 'alert-circle');
    void deeds.change(place, () => UNDONE);
    toast('Undone', 'arrow-undo-outline');
    after();
  }
  return (
    <Button kind="ghost" size="sm" title="Undo" busy={isBusy} onPress={() => void workFor(place, undo)} />
  );
}
