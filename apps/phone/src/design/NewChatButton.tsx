/*
 * A button with a create icon that pushes the new session screen onto the navigation stack.
 */
import { router } from 'expo-router';
import { IconButton } from './IconButton';
import { colors } from './theme';

export const NewChatButton = () => (
  <IconButton
    icon="create-outline"
    label="New chat"
    color={colors.text}
    onPress={() => router.push('/session/new')}
  />
);
