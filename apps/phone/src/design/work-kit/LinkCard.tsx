/*
 * Makes a whole card one press target that shows a `CardHead` with a chevron. Without a `label`,
 * title and subtitle are spoken together; with one, it replaces the title, and the subtitle goes
 * along as the `value` so that it isn't lost.
 */
import type { Role } from 'react-native';
import { Press } from '#/design/buttons/Press';
import { Chevron } from '#/design/icons/Chevron';
import type { IconName } from '#/design/icons/Icon';
import { Card } from '#/design/surfaces/Card';
import { speak } from '#/design/text/speak';
import type { Words } from '#/design/text/verbatim';
import { radius } from '#/design/theme';
import { CardHead } from './CardHead';

interface LinkCardProps {
  icon?: IconName;
  title: Words;
  subtitle?: Words;
  onPress: () => void;
  testID?: string;
  /** Spoken in place of the title. */
  label?: Words;
  /**
   * Handed to `Press` as it is, like `onPress` and `testID`.
   */
  role?: Role;
}

/** A card that leads to another screen. */
export const LinkCard = ({ icon, title, subtitle, label, ...press }: LinkCardProps) => (
  <Press
    {...press}
    scale={0.99}
    accessibilityLabel={label ?? speak(title, subtitle)}
    value={label && subtitle}
    style={{ borderRadius: radius.lg }}
  >
    <Card style={{ paddingVertical: 12 }}>
      <CardHead icon={icon} title={title} subtitle={subtitle} right={<Chevron />} />
    </Card>
  </Press>
);
