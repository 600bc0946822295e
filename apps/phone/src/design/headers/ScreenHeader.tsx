import type { Href } from 'expo-router';
import { Icon } from '#/design/icons/Icon';
import { colors } from '#/design/theme';
import { layoutIsRtl } from '#/platform/locale';
import { goBack } from './go-back';
import { HeaderBar, type HeaderProps } from './HeaderBar';
import { HeaderButton } from './HeaderButton';

interface ScreenHeaderProps extends HeaderProps {
  /** Where the back button leads when the screen was opened by a link and nothing lies below it. */
  fallback?: Href;
  backTestID?: string;
}

/** The header of a screen that lies on top of another. */
export const ScreenHeader = ({
  fallback = '/settings',
  scrolled = true,
  backTestID,
  ...bar
}: ScreenHeaderProps) => (
  <HeaderBar
    {...bar}
    scrolled={scrolled}
    left={
      <HeaderButton accessibilityLabel="Back" testID={backTestID} onPress={() => goBack(fallback)}>
        <Icon name={layoutIsRtl() ? 'chevron-forward' : 'chevron-back'} size={24} color={colors.text} />
      </HeaderButton>
    }
  />
);
