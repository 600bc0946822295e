import { Toggle } from '#/design/fields/Toggle';
import type { IconName } from '#/design/icons/Icon';
import type { Words } from '#/design/text/verbatim';
import { Row } from './Row';

interface SwitchRowProps {
  icon?: IconName;
  title: Words;
  subtitle?: Words;
  /** What the switch is called, if not like the row. */
  label?: Words;
  value: boolean;
  disabled?: boolean;
  onValueChange: (value: boolean) => void;
}

/** A row that turns something on and off. */
export const SwitchRow = ({ icon, title, subtitle, label = title, ...toggle }: SwitchRowProps) => (
  <Row icon={icon} title={title} subtitle={subtitle} right={<Toggle label={label} {...toggle} />} />
);
