import { Stack } from 'expo-router';
import { View } from 'react-native';
import { GestureHandlerRootView } from 'react-native-gesture-handler';
import { DialogHost } from '#/design/DialogHost';
import { FontScale } from '#/design/font-scale';
import { colors } from '#/design/theme';
import { ToastHost } from '#/design/toast';
import { Bar } from '#/gallery/Bar';
import { pretendKeyboard } from '#/gallery/pretended-keyboard';
import { useSettings } from '#/gallery/settings';
import { useShownAs } from '#/gallery/useShownAs';

pretendKeyboard();

export default function GalleryLayout() {
  const { textScale } = useSettings();
  const { ready, dir, key } = useShownAs();
  if (!ready) return null;
  return (
    <GestureHandlerRootView style={{ flex: 1, backgroundColor: colors.bg }}>
      <FontScale value={textScale}>
        <View
          key={key}
          role="main"
          {...{ dir }}
          style={{ flex: 1, width: '100%', maxWidth: 760, alignSelf: 'center' }}
        >
          <Bar />
          <Stack
            screenOptions={{
              headerShown: false,
              animation: 'none',
              contentStyle: { backgroundColor: colors.bg },
            }}
          />
          <ToastHost />
          <DialogHost />
        </View>
      </FontScale>
    </GestureHandlerRootView>
  );
}
