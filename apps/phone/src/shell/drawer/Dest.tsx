/*
 * Fits a place into a DrawerRow. A count above 0 joins the spoken label, so that Inbox with 3
 * waiting is heard as "Inbox, 3"; at 0 the label is spoken alone.
 */
import { Icon, type IconName } from '#/design/icons/Icon';
import { Badge } from '#/design/status/Badge';
import { textOf, verbatim } from '#/design/text/verbatim';
import { colors } from '#/design/theme';
import { DrawerRow } from './DrawerRow';

interface DestProps {
  label: string;
  icon: IconName;
  /**
   * Marks the row, and gives its icon the stronger color.
   */
  current: boolean;
  /** How many things wait there. */
  count?: number;
  onPress: () => void;
}

/** One of the app's top-level places. */
export const Dest = ({ label, icon, current, count = 0, onPress }: DestProps) => (
  <DrawerRow
    label={label}
    spoken={count > 0 ? verbatim(`${textOf(label)}, ${count}`) : label}
    current={current}
    leading={<Icon name={icon} size={20} color={current ? colors.text : colors.textDim} />}
    trailing={<Badge n={count} />}
    onPress={onPress}
  />
);
