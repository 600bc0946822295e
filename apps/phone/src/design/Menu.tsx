import type { MarkProps } from './Mark';
import { MenuNote } from './menu-texts';
import { Sheet } from './Sheet';
import { SheetOption } from './SheetOption';
import type { Words } from './verbatim';

export interface MenuAction extends MarkProps {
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

/** A sheet of actions. One that is chosen runs once the menu has begun to leave, so it may open a sheet itself. */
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
          setTimeout(onPress);
        }}
      />
    ))}
    {note ? <MenuNote>{note}</MenuNote> : null}
  </Sheet>
);
