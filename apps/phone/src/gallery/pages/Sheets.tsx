/*
 * Opens four kinds of sheet from four buttons: a plain one, a form, one with forty paragraphs and
 * one that ignores requests to close. The page owns the open state, and a sheet merely reports
 * through onClose that it wants to go. It leaves when the page changes that state.
 */
import { useState } from 'react';
import { Button } from '#/design/buttons/Button';
import { Field } from '#/design/fields/Field';
import { Sheet } from '#/design/overlays/Sheet';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { type } from '#/design/theme';
import { Specimen } from '#/gallery/Specimen';

/**
 * Names the sheet that is open; undefined stands for none.
 */
type Open = 'plain' | 'form' | 'long' | 'refusing';

export function Sheets() {
  // One value for the four sheets, so two of them can't be open at once.
  const [open, setOpen] = useState<Open>();
  // Held by the page and not by the form, so the text outlives the closing of the sheet. The form
  // counts as dirty while this isn't empty: typing a letter makes it dirty, deleting that letter
  // makes it clean again. The other fields keep their own values and have no part in this.
  const [goal, setGoal] = useState('');
  // Closes whichever sheet is open. The refusing sheet gets an empty onClose instead, so pulling
  // it down leaves the state at 'refusing' until its own button calls this.
  const close = () => setOpen(undefined);
  return (
    <>
      <Specimen title="Sheet">
        <Button title={verbatim('Plain')} kind="secondary" onPress={() => setOpen('plain')} />
        <Button title={verbatim('A form')} kind="secondary" onPress={() => setOpen('form')} />
        <Button title={verbatim('Longer than the screen')} kind="secondary" onPress={() => setOpen('long')} />
        <Button title={verbatim('Refuses to close')} kind="secondary" onPress={() => setOpen('refusing')} />
      </Specimen>

      <Sheet
        open={open === 'plain'}
        onClose={close}
        title={verbatim('A quiet place')}
        footer={<Button title={verbatim('Good')} onPress={close} />}
        testID="plain"
      >
        <Text style={type.body}>
          {verbatim('It rises from the edge, follows the thumb and leaves by being pulled down.')}
        </Text>
      </Sheet>

      <Sheet
        open={open === 'form'}
        onClose={close}
        title={verbatim('Edit the trip')}
        dirty={goal !== ''}
        footer={<Button title={verbatim('Save')} onPress={close} />}
        testID="form"
      >
        <Field label={verbatim('Name')} defaultValue="Lisbon" />
        <Field label={verbatim('Days')} defaultValue="4" />
        <Field label={verbatim('Budget')} defaultValue="900" />
        <Field label={verbatim('Companions')} defaultValue="Ada, Grace" />
        <Field label={verbatim('Goal')} value={goal} onChangeText={setGoal} testID="goal" />
      </Sheet>

      <Sheet open={open === 'long'} onClose={close} title={verbatim('Terms of the trip')} testID="long">
        {Array.from({ length: 40 }, (_, index) => (
          <Text key={index} style={type.body}>
            {verbatim(`${index + 1}. Bring a coat, it may be windy by the sea.`)}
          </Text>
        ))}
      </Sheet>

      <Sheet open={open === 'refusing'} onClose={() => {}} title={verbatim('Saving')} testID="refusing">
        <Text style={type.body}>{verbatim('The owner decides when a sheet closes.')}</Text>
        <Button title={verbatim('Let it close')} kind="ghost" onPress={close} />
      </Sheet>
    </>
  );
}
