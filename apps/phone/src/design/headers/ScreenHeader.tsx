import { type Href, router } from 'expo-router';
import { Icon } from '#/design/icons/Icon';
import { colors } from '#/design/theme';
import { layoutIsRtl } from '#/platform/locale';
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
      <HeaderButton
        accessibilityLabel="Back"
        testID={backTestID}
        onPress={() => (router.canGoBack() ? router.back() : router.replace(fallback))}
      >
        <Icon name={layoutIsRtl() ? 'chevron-forward' : 'chevron-back'} size={24} color={colors.text} />
      </HeaderButton>
    }
  />
);
