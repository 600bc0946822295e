/*
 * Frames every gallery route with the settings that are in force. The text scale comes straight
 * from the settings, while direction and key come from the hook that applies them.
 */
import { Stack } from 'expo-router';
import { View } from 'react-native';
import { GestureHandlerRootView } from 'react-native-gesture-handler';
import { DialogHost } from '#/design/overlays/DialogHost';
import { ToastHost } from '#/design/overlays/toast';
import { FontScale } from '#/design/text/font-scale';
import { colors } from '#/design/theme';
import { Bar } from '#/gallery/Bar';
import { pretendKeyboard } from '#/gallery/pretended-keyboard';
import { useSettings } from '#/gallery/settings';
import { useAppliedSettings } from '#/gallery/useAppliedSettings';

// Runs once, when the module loads. Inside the component, each further call would append another
// keyboard and another pair of listeners.
pretendKeyboard();

export default function GalleryLayout() {
  const { textScale } = useSettings();
  const applied = useAppliedSettings();
  // Until then neither the routes nor the hosts for toasts and dialogs are mounted.
  if (!applied) return null;
  // A new key remounts everything inside the View; FontScale stands outside, so a new text scale
  // alone remounts nothing.
  const { dir, key } = applied;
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
