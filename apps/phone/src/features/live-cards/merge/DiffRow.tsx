import type { NodeOf } from '@ruvo/protocol/live-cards/card-spec';
import { use, useState } from 'react';
import { View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { BeforeOpening } from '#/design/buttons/before-opening';
import { CheckMark } from '#/design/icons/CheckMark';
import { Sheet } from '#/design/overlays/Sheet';
import { verbatim } from '#/design/text/verbatim';
import { font } from '#/design/theme';
import { useInputs } from '#/features/live-cards/card/card-scope';
import { TooMuch } from '#/features/live-cards/card/TooMuch';
import { look } from '#/features/live-cards/nodes/card-look';
import { NodeRow } from '#/features/live-cards/nodes/NodeRow';
import { lt } from '#/i18n/live-texts';
import { diffProgress } from './hunk-picks';
import { MergeReview } from './MergeReview';
import { useSaveTexts } from './useSaveTexts';

/** It keeps its own direction, and may go on below after each folder. */
const shownPath = (file: string) => `\u2068${file.replaceAll('/', '/\u200B')}\u2069`;

/** A file whose conflicts are settled in a sheet. Nothing is sent from there: the picks go along with the card's buttons. */
export function DiffRow({ n }: { n: NodeOf<'diff'> }) {
  const [open, setOpen] = useState(false);
  // A growing answer would push the card away, and the sheet with it.
  const letGoOfEnd = use(BeforeOpening);
  const { done, total } = diffProgress(n, useInputs().values);
  const isResolved = done === total;
  const path = shownPath(n.file);
  const saveTexts = useSaveTexts(n);
  const close = () => {
    saveTexts();
    setOpen(false);
  };
  return (
    <>
      <NodeRow
        glyph="pen"
        title={path}
        name={n.file}
        titleStyle={{ fontFamily: font.mono }}
        detail={isResolved ? lt('resolved') : lt('resolvedOf', { done, total })}
        mark={isResolved ? <CheckMark /> : null}
        hint={lt('opens')}
        onPress={() => {
          letGoOfEnd();
          setOpen(true);
        }}
      />
      <Sheet
        open={open}
        onClose={close}
        title={verbatim(path)}
        maxHeight="92%"
        footer={
          <View style={look.lines}>
            <TooMuch />
            <Button title={verbatim(lt('done'))} onPress={close} />
          </View>
        }
      >
        <MergeReview n={n} />
      </Sheet>
    </>
  );
}
