/*
 * An icon button in the text colour that sends the router to the new session's screen.
 */
import { router } from 'expo-router';
import { IconButton } from '#/design/buttons/IconButton';
import { colors } from '#/design/theme';

export const NewChatButton = () => (
  <IconButton
    icon="create-outline"
    label="New chat"
    color={colors.text}
    onPress={() => router.navigate('/session/new')}
  />
);
