import { use } from 'react';
import { Button } from '#/design/buttons/Button';
import { confirm } from '#/design/overlays/dialog';
import { toast } from '#/design/overlays/toast';
import { verbatim } from '#/design/text/verbatim';
import { insist } from '#/features/shared/make-sure';
import { CardPlace } from '#/features/thread/results/card-place';
import { tellFailure } from '#/features/time/tell-failure';
import { accountSignal } from '#/state/account/account-signal';
import { ostrel } from '#/state/connection/ostrel';
import { deeds } from '#/state/deeds';
import { useCardWork, workFor } from './card-work';

const UNDONE = 'undone';

export const useIsUndone = () => deeds.use(use(CardPlace)) === UNDONE;

interface UndoChipProps {
  /** Of what the assistant has changed. */
  changeId: string;
  /** Loads what it looks like then. */
  after: () => unknown;
  /** Says what goes with it that the assistant hasn't made, if there is anything. */
  findLoss: () => Promise<string | null>;
}

const mayGo = async (loss: string | null) =>
  loss === null ||
  confirm({
    title: 'This was changed since. Undo anyway?',
    message: verbatim(loss),
    action: 'Undo anyway',
    destructive: true,
  });

/** Takes back what the assistant has done. */
export function UndoChip({ changeId, after, findLoss }: UndoChipProps) {
  const place = use(CardPlace);
  const isBusy = useCardWork(place);

  async function undo() {
    const account = accountSignal();
    const isWanted = await findLoss().then(mayGo).catch(tellFailure);
    if (!isWanted) return;
    // To undo it twice does no harm.
    const send = () => ostrel.time.undo(changeId).then(() => UNDONE);
    const undone = await insist(send, account).catch(tellFailure);
    if (!undone) return;
    void deeds.change(place, () => undone);
    toast('Undone', 'arrow-undo-outline');
    after();
  }
  return (
    <Button kind="ghost" size="sm" title="Undo" busy={isBusy} onPress={() => void workFor(place, undo)} />
  );
}
