/*
 * Turns a list of actions into the options of a sheet, with an optional note below them.
 */
import type { MarkProps } from '#/design/icons/Mark';
import type { Words } from '#/design/text/verbatim';
import { MenuNote } from './menu-texts';
import { Sheet } from './Sheet';
import { SheetOption } from './SheetOption';

export interface MenuAction extends MarkProps {
  /**
   * Must be unique within the menu: it is the React key, and it ends the option's test ID, so
   * `more` with `delete` gives `more-delete`.
   */
  id: string;
  label: Words;
  hint?: Words;
  selected?: boolean;
  disabled?: boolean;
  danger?: boolean;
  onPress: () => void;
}

interface MenuProps {
  open: boolean;
  onClose: () => void;
  title?: Words;
  actions: readonly MenuAction[];
  note?: Words;
  testID?: string;
}

/** A sheet of actions. The chosen one runs after the menu has begun to close, so it may open another sheet. */
export const Menu = ({ actions, note, testID, ...sheet }: MenuProps) => (
  <Sheet {...sheet} testID={testID}>
    {actions.map(({ id, hint, danger, onPress, ...option }) => (
      <SheetOption
        key={id}
        {...option}
        description={hint}
        tone={danger ? 'danger' : undefined}
        testID={testID && `${testID}-${id}`}
        onPress={() => {
          sheet.onClose();
          // Runs in a later task; called directly, its state changes would be batched with those
          // of `onClose`.
          setTimeout(onPress);
        }}
      />
    ))}
    {note ? <MenuNote>{note}</MenuNote> : null}
  </Sheet>
);
