/*
 * Draws menus, their options and a sheet that a menu leads to. One piece of state names the
 * overlay that is open, and each overlay compares it with its own name. The buttons set that name
 * and the shared close handler clears it. The options in the middle are drawn straight on the page
 * and do nothing when pressed.
 */
import { useState } from 'react';
import { Button } from '#/design/buttons/Button';
import { Menu } from '#/design/overlays/Menu';
import { MenuLabel, MenuNote, MenuSeparator } from '#/design/overlays/menu-texts';
import { Sheet } from '#/design/overlays/Sheet';
import { SheetOption } from '#/design/overlays/SheetOption';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { type } from '#/design/theme';
import { Specimen } from '#/gallery/Specimen';

/**
 * Each name is the id, the label and the value of its option at once, so the names must differ.
 */
const ORDERS = ['Newest first', 'Oldest first', 'By name'];

export function Menus() {
  // As there is one value for three overlays, no two can be open together. Undefined means that
  // none is.
  const [open, setOpen] = useState<'actions' | 'order' | 'renaming'>();
  // The start value must be one of the orders above, or no option would be marked as selected.
  const [order, setOrder] = useState('Newest first');
  const close = () => setOpen(undefined);
  return (
    <>
      <Specimen title="Menu">
        <Button title={verbatim('Actions')} kind="secondary" onPress={() => setOpen('actions')} />
        <Button title={verbatim('A choice')} kind="secondary" onPress={() => setOpen('order')} />
      </Specimen>
      <Specimen title="Options">
        <MenuLabel>{verbatim('Today')}</MenuLabel>
        <SheetOption
          label={verbatim('Pinned')}
          description={verbatim('Stays on top')}
          icon="pin-outline"
          selected
          onPress={() => {}}
        />
        <SheetOption label={verbatim('Careful')} icon="warning-outline" tone="warn" onPress={() => {}} />
        <SheetOption label={verbatim('Not now')} icon="time-outline" disabled onPress={() => {}} />
        <MenuSeparator />
        <MenuNote>{verbatim('Only you see this list.')}</MenuNote>
      </Specimen>
      <Menu
        open={open === 'actions'}
        onClose={close}
        title={verbatim('Lisbon in May')}
        testID="actions"
        note={verbatim('Deleted chats can’t be brought back.')}
        actions={[
          {
            id: 'rename',
            label: verbatim('Rename'),
            icon: 'pencil-outline',
            // Moves the name from "actions" to "renaming", so the menu closes and the sheet opens
            // in the same update.
            onPress: () => setOpen('renaming'),
          },
          {
            id: 'share',
            label: verbatim('Share'),
            hint: verbatim('Anyone with the link can read it'),
            icon: 'share-outline',
            onPress: () => {},
          },
          {
            id: 'archive',
            label: verbatim('Archive'),
            icon: 'archive-outline',
            disabled: true,
            // Has nothing to do, as the action is there to show how a disabled one looks.
            onPress: () => {},
          },
          { id: 'delete', label: verbatim('Delete'), icon: 'trash-outline', danger: true, onPress: () => {} },
        ]}
      />
      <Menu
        open={open === 'order'}
        onClose={close}
        title={verbatim('Order')}
        actions={ORDERS.map((name) => ({
          id: name,
          label: verbatim(name),
          selected: name === order,
          // Changes the order and leaves the open overlay as it is; the menu goes when its close
          // handler is called.
          onPress: () => setOrder(name),
        }))}
      />
      <Sheet open={open === 'renaming'} onClose={close} title={verbatim('Rename')} testID="renaming">
        <Text style={type.body}>{verbatim('A menu may lead to a sheet.')}</Text>
      </Sheet>
    </>
  );
}
