import { type ComponentProps, type Ref, useDeferredValue, useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useScreenFocused } from '#/design/motion/ScreenFocus';
import { Live } from '#/design/text/Live';
import { Text } from '#/design/text/Text';
import { colors, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import type { ChatFoot } from '#/features/chat/ChatFoot';
import type { OpenChat } from '#/features/chat/chat-slots';
import type { ComposerHandle } from '#/features/chat/composer/Composer';
import { OfflineBar } from '#/features/chat/OfflineBar';
import type { useChat } from '#/features/chat/useChat';
import { lateModule } from '#/features/rich-text/late-module';
import { draftKey, useDraftCheck } from '#/state/outbox/drafts';
import type { StoredFile } from '#/state/outbox/outbox-rules';
import { AskBar } from './AskBar';

interface HomeFootProps {
  chat: ReturnType<typeof useChat>;
  openChat: OpenChat;
  typing: boolean;
  onType: () => void;
  onSend: (text: string, files: StoredFile[]) => Promise<unknown>;
  study: ComponentProps<typeof ChatFoot>['study'];
  ask: ComponentProps<typeof AskBar>;
  ref: Ref<ComposerHandle>;
}

/** Comes right after the first picture: somebody may want to write at once. */
const useChatFoot = lateModule(async () => (await import('#/features/chat/ChatFoot')).ChatFoot);

const isWritten = (text: string) => text.trim() !== '';
const nothing = () => {};

/** Where somebody asks, and how things are with that. */
export function HomeFoot({ chat, openChat, typing, onType, onSend, study, ask, ref }: HomeFootProps) {
  const { bottom } = useSafeAreaInsets();
  const key = draftKey(chat.address);
  const hasDraft = useDraftCheck(key, isWritten);
  // A new chat in front shares the draft: what is typed there must not build another composer here.
  const inFront = useScreenFocused();
  const [keepsField, setKeepsField] = useState(false);
  useEffect(() => {
    if (inFront && hasDraft) setKeepsField(true);
  }, [inFront, hasDraft]);
  const { turns, ...others } = chat;
  const { error, online, queued, streaming } = chat;
  const Foot = useChatFoot(useDeferredValue(true, false));
  if (Foot && (typing || streaming || keepsField)) {
    return (
      // The end of an answer must not take the field away from whoever writes.
      <View onFocus={onType}>
        <Foot
          {...others}
          ref={ref}
          openChat={openChat}
          hasTurns={turns.length > 0}
          autoFocus={typing && !streaming}
          draftKey={key}
          isEditing={false}
          onCancelEditing={nothing}
          onSend={onSend}
          removedDevice={null}
          onChooseDevice={nothing}
          study={study}
        />
      </View>
    );
  }
  return (
    <View style={[styles.foot, { paddingBottom: bottom + space(3) }]}>
      <Live style={!error && { position: 'absolute' }}>
        {error ? <Text style={styles.error}>{error}</Text> : null}
      </Live>
      <OfflineBar online={online} waiting={queued[0]?.state === 'failed' ? 0 : queued.length} />
      <AskBar {...ask} />
    </View>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    foot: { gap: space(2), paddingHorizontal: space(3), backgroundColor: colors.paper },
    error: { ...type.small, color: colors.dangerText },
  }),
);
