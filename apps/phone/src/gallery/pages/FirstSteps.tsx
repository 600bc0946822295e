/*
 * Opens one of two welcome sheets from its button. A single state names the open sheet, so both
 * can't be open together, and answering the one or closing the other clears it.
 */
import { useState } from 'react';
import { Button } from '#/design/buttons/Button';
import { verbatim } from '#/design/text/verbatim';
import { InterestsSheet } from '#/features/onboarding/InterestsSheet';
import { TipsSheet } from '#/features/onboarding/TipsSheet';
import { Specimen } from '#/gallery/Specimen';

export function FirstSteps() {
  const [open, setOpen] = useState<'interests' | 'tips'>();
  const close = () => setOpen(undefined);
  return (
    <Specimen title="How newcomers are greeted">
      <Button kind="secondary" title={verbatim('Somebody new')} onPress={() => setOpen('interests')} />
      <Button kind="secondary" title={verbatim('On a new phone')} onPress={() => setOpen('tips')} />
      <InterestsSheet open={open === 'interests'} onAnswer={close} />
      <TipsSheet open={open === 'tips'} onClose={close} />
    </Specimen>
  );
}
