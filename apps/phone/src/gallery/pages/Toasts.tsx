/*
 * Raises toasts from the places where they are hardest to draw: on a plain page, over an open
 * sheet and while the keyboard is up. The page's state is just whether the sheet is open. The
 * messages go through the shared toast call, so the page renders no toast itself.
 */
import { useState } from 'react';
import { Button } from '#/design/buttons/Button';
import { Field } from '#/design/fields/Field';
import { Sheet } from '#/design/overlays/Sheet';
import { toast } from '#/design/overlays/toast';
import { verbatim } from '#/design/text/verbatim';
import { Specimen } from '#/gallery/Specimen';

export function Toasts() {
  const [open, setOpen] = useState(false);
  // Also runs when Enter is pressed in the note field, where blurOnSubmit={false} keeps the focus,
  // so the keyboard stays up under the message.
  const save = () => toast(verbatim('Saved'));
  // Used on the page and inside the sheet. Pressing it in the sheet leaves open as it is, so the
  // message appears with the sheet still there.
  const fail = () => toast(verbatim('The file is too large to send.'), 'alert-circle');
  return (
    <>
      <Specimen title="In passing" across>
        <Button title={verbatim('Save')} size="md" onPress={save} />
        <Button title={verbatim('Fail')} size="md" kind="secondary" onPress={fail} />
        <Button
          title={verbatim('Say a lot')}
          size="md"
          kind="secondary"
          onPress={() =>
            toast(
              verbatim(
                'Added to your calendar for Friday at half past nine, with a reminder the evening before and the address of the practice',
              ),
              'time-outline',
            )
          }
        />
      </Specimen>
      <Specimen title="Over a sheet and over the keyboard">
        <Button title={verbatim('Open a sheet')} size="md" kind="secondary" onPress={() => setOpen(true)} />
        <Field
          label={verbatim('Note')}
          placeholder={verbatim('Press Enter to save')}
          onSubmitEditing={save}
          blurOnSubmit={false}
        />
      </Specimen>
      <Sheet open={open} onClose={() => setOpen(false)} title={verbatim('Upload')} testID="upload">
        <Button title={verbatim('Try it')} onPress={fail} />
      </Sheet>
    </>
  );
}
