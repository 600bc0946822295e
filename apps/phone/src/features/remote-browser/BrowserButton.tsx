import { StyleSheet, View } from 'react-native';
import { IconButton } from '#/design/buttons/IconButton';
import { Dot } from '#/design/status/Dot';
import type { OpenChat } from '#/features/chat/chat-slots';
import { useSelected } from '#/state/useSelected';
import { paneOf } from './pane/browser-pane';
import { hasBrowsed, isBrowsing } from './pane/chat-browsing';
import type { PaneState } from './pane/pane-state';
import { needsUser } from './pane/useBrowserPane';

const isThere = ({ open, tabs }: PaneState) => open || tabs.length > 0;
const isOpen = ({ open }: PaneState) => open;

/** Opens and closes the browser of a chat that has used one. */
export function BrowserButton({ chat }: { chat: OpenChat }) {
  const pane = paneOf(chat);
  const open = useSelected(pane.state, isOpen);
  const attention = useSelected(pane.state, needsUser);
  const running = useSelected(chat.view, isBrowsing);
  const isOffered = useSelected(pane.state, isThere);
  const hasCalls = useSelected(chat.view, hasBrowsed);
  if (!isOffered && !hasCalls) return null;
  return (
    <View>
      <IconButton
        icon="browsers-outline"
        label="Open browser view"
        active={open}
        onPress={() => (open ? pane.close() : pane.show())}
      />
      {running || attention ? (
        <View aria-hidden style={styles.dot}>
          <Dot tone={running ? 'on' : 'warn'} size={8} />
        </View>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({ dot: { position: 'absolute', top: 4, end: 4, pointerEvents: 'none' } });
