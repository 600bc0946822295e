import { View } from 'react-native';
import { useIsCrowded } from '#/design/fields/above-keyboard';
import { chatSlots, type OpenChat } from './chat-slots';

/** What comes from outside, above the conversation. It makes room for who writes on a small phone. */
export const ChatNews = ({ chat }: { chat: OpenChat }) => (
  <View style={useIsCrowded() && { display: 'none' }}>
    <chatSlots.WorkspaceNotices chat={chat} />
    <chatSlots.PaymentsElsewhere chat={chat} />
  </View>
);
