/*
 * Asks for a place, either picked from the matching options or, where allowNew is set, typed as a
 * path. Typed text is cleaned, turned into its final place by placeOf and judged by refusalOf,
 * while the list is searched with the text itself. Both ways end in pick, which waits for onPick
 * and leaves closing the sheet to it.
 */
import { useState } from 'react';
import { Button } from '#/design/buttons/Button';
import { Field } from '#/design/fields/Field';
import { MenuNote } from '#/design/overlays/menu-texts';
import { Sheet } from '#/design/overlays/Sheet';
import { SheetOption } from '#/design/overlays/SheetOption';
import { useOpening } from '#/design/overlays/useOpening';
import { Text } from '#/design/text/Text';
import { verbatim, type Words } from '#/design/text/verbatim';
import { space, type } from '#/design/theme';
import { cleanPath, lastPart, matchPaths } from '#/features/memory/paths';
import { trf } from '#/i18n/lookup';

interface PathSheetProps {
  open: boolean;
  onClose: () => void;
  title: Words;
  hint?: Words;
  /** The places that there are. */
  options: readonly string[];
  /** Another place may be typed. */
  allowNew?: boolean;
  /**
   * Fills the field at each opening and is also what tells whether somebody has typed since.
   */
  initial?: string;
  /** Where it comes when this is typed. */
  placeOf?: (typed: string) => string;
  /** Why it can't come there. */
  refusalOf?: (place: string) => Words | null;
  /** Closes the sheet by itself once it has worked. */
  onPick: (path: string) => Promise<unknown>;
}

const MOST = 40;

/** Where something moves: a place that is there, or a new one. */
export function PathSheet({
  open,
  onClose,
  title,
  hint,
  options,
  allowNew = false,
  initial = '',
  placeOf = (typed) => typed,
  refusalOf = () => null,
  onPick,
}: PathSheetProps) {
  const [text, setText] = useState(initial);
  const [busy, setBusy] = useState(false);
  // The state outlives a closed sheet, so text left from last time is replaced on opening.
  useOpening(open, () => setText(initial));
  const written = cleanPath(text);
  const typed = placeOf(written);
  const refusal = refusalOf(typed);
  // Nobody has typed the path that it has already. Its name may lead to other places.
  const isTyped = text !== initial;
  // With an untouched field, searching for the whole initial path would mostly find the place it
  // already has, so only its last part is used.
  const places = matchPaths(options, isTyped ? text : lastPart(initial), MOST);

  async function pick(path: string) {
    // The check is needed here as well as on the button, because the keyboard's done key also
    // leads to pick. An empty path is never sent.
    if (!path || busy) return;
    setBusy(true);
    await onPick(path);
    setBusy(false);
  }

  // The note about an empty list appears only when placeOf has left the path as written, nothing
  // is refused, and the field was either typed in or empty from the start.
  return (
    <Sheet
      open={open}
      onClose={onClose}
      title={title}
      footer={
        allowNew ? (
          <Button
            title={verbatim(trf('Move to {path}', { path: typed || '…' }))}
            disabled={!typed}
            lack={refusal}
            busy={busy}
            onPress={() => void pick(typed)}
          />
        ) : undefined
      }
    >
      {hint ? <Text style={[type.small, { marginBottom: space(4) }]}>{hint}</Text> : null}
      <Field
        label={allowNew ? 'Pick a place or type a new path' : 'Pick a place'}
        placeholder="e.g. Dana, or Work/Projects"
        autoCapitalize="sentences"
        returnKeyType="done"
        value={text}
        onChangeText={setText}
        onSubmitEditing={() => allowNew && void pick(typed)}
      />
      {places.map((path) => (
        <SheetOption
          key={path}
          icon="folder-outline"
          label={verbatim(path)}
          disabled={busy}
          onPress={() => void pick(path)}
        />
      ))}
      {refusal ? <MenuNote>{refusal}</MenuNote> : null}
      {places.length === 0 && typed === written && !refusal && (isTyped || !initial) ? (
        <MenuNote>
          {allowNew
            ? 'Nothing here yet. Type a path like people/dana to make a new place.'
            : 'No other place to pick.'}
        </MenuNote>
      ) : null}
    </Sheet>
  );
}
