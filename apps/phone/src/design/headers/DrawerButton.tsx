import { View } from 'react-native';
import { colors } from '#/design/theme';
import { openDrawer } from './drawer-open';
import { HeaderButton } from './HeaderButton';

export const DrawerButton = () => (
  <HeaderButton
    accessibilityLabel="Menu"
    accessibilityHint="Opens chats, pages and your account"
    onPress={openDrawer}
  >
    <View style={{ width: 18, gap: 5 }}>
      <View style={{ width: 18, height: 2, borderRadius: 1, backgroundColor: colors.text }} />
      <View style={{ width: 12, height: 2, borderRadius: 1, backgroundColor: colors.text }} />
    </View>
  </HeaderButton>
);
