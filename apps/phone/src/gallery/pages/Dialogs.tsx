/*
 * Opens a yes-or-no question, a list of choices and a plain notice, each from its own button.
 * Every handler awaits its dialog and then writes the outcome into one shared answer, which is
 * shown under the testID "answer", so the last dialog to finish decides what is read there.
 */
import { useState } from 'react';
import { Button } from '#/design/buttons/Button';
import { choose, confirm, notice } from '#/design/overlays/dialog';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { type } from '#/design/theme';
import { Specimen } from '#/gallery/Specimen';

export function Dialogs() {
  const [answer, setAnswer] = useState('none yet');
  const remove = async () => {
    const sure = await confirm({
      title: verbatim('Delete this chat?'),
      message: verbatim('“Lisbon in May” and its messages will be removed. This can’t be undone.'),
      action: verbatim('Delete'),
      destructive: true,
    });
    // The result is used as a plain yes or no: anything falsy counts as keeping the chat.
    setAnswer(sure ? 'delete' : 'keep');
  };
  const plan = async () => {
    const when = await choose({
      title: verbatim('Buy a coat'),
      choices: [
        { id: 'tomorrow', label: verbatim('Do tomorrow') },
        { id: 'delete', label: verbatim('Delete'), style: 'destructive' },
        { id: 'cancel', label: 'Cancel', style: 'cancel' },
      ],
    });
    // A choice shows up by its id, for example "tomorrow". Null or undefined, meaning no id came
    // back, becomes "turned away".
    setAnswer(when ?? 'turned away');
  };
  const tell = async () => {
    await notice(verbatim('Couldn’t take the photo'), verbatim('The camera is in use by another app.'));
    setAnswer('read');
  };
  return (
    <Specimen title="Dialogs">
      <Button title={verbatim('A question')} kind="secondary" onPress={remove} />
      <Button title={verbatim('Three choices')} kind="secondary" onPress={plan} />
      <Button title={verbatim('A notice')} kind="secondary" onPress={tell} />
      <Text testID="answer" style={type.small}>
        {verbatim(`Answer: ${answer}`)}
      </Text>
    </Specimen>
  );
}
