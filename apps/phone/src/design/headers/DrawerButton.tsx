import { View } from 'react-native';
import { colors } from '#/design/theme';
import { openDrawer } from './drawer-open';
import { HeaderButton } from './HeaderButton';

/** All border: a browser that shows pages in its owner's colours leaves out what is only filled. */
const Line = ({ width }: { width: number }) => (
  <View style={{ width, height: 2, borderRadius: 1, borderWidth: 1, borderColor: colors.text }} />
);

export const DrawerButton = () => (
  <HeaderButton
    accessibilityLabel="Menu"
    accessibilityHint="Opens chats, pages and your account"
    onPress={openDrawer}
  >
    <View style={{ width: 18, gap: 5 }}>
      <Line width={18} />
      <Line width={12} />
    </View>
  </HeaderButton>
);
