/*
 * Shows one of two things at the bottom of the home screen: the field, or the ask bar with the
 * error and offline lines above it. The field needs its module to have loaded, and then a reason:
 * somebody types, an answer streams, or a draft was found while this screen was in front. Focus
 * and use are reported through onType, which sets the parent's typing flag and so turns a passing
 * reason into a lasting one.
 */
import { spokenWords } from '@ruvo/client/transcript/spoken-words';
import { type ComponentProps, type Ref, useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useScreenFocused } from '#/design/motion/ScreenFocus';
import { useHeld } from '#/design/status/useHeld';
import { ErrorText } from '#/design/text/ErrorText';
import { colors, space } from '#/design/theme';
import { themed } from '#/design/themed';
import type { OpenChat } from '#/features/chat/chat-slots';
import type { ComposerHandle } from '#/features/chat/composer/Composer';
import { OfflineBar } from '#/features/chat/OfflineBar';
import type { useChat } from '#/features/chat/useChat';
import { draftKey, useDraftCheck } from '#/state/outbox/drafts';
import { AskBar } from './AskBar';
import type { HomeComposerProps } from './HomeComposer';
import { lateView } from './late-part';

interface HomeFootProps {
  chat: ReturnType<typeof useChat>;
  openChat: OpenChat;
  typing: boolean;
  onType: () => void;
  onSend: HomeComposerProps['onSend'];
  /**
   * The opening prop is left out because it is worked out here, from typing and the state of the
   * module.
   */
  ask: Omit<ComponentProps<typeof AskBar>, 'opening'>;
  /**
   * Reaches the field only, so there is no handle while the ask bar stands in its place.
   */
  ref: Ref<ComposerHandle>;
}

/** Comes right after the first picture: somebody may want to write at once. */
const useComposer = lateView(async () => (await import('./HomeComposer')).HomeComposer);

/** What passes sooner isn't worth showing. */
const PATIENCE_MS = 500;

/**
 * Spaces and line breaks alone are no draft: "  " gives false, " a " gives true.
 */
const isWritten = (text: string) => text.trim() !== '';

/** Where somebody asks, and how things are with that. */
export function HomeFoot({ chat, openChat, typing, onType, onSend, ask, ref }: HomeFootProps) {
  const { bottom } = useSafeAreaInsets();
  const key = draftKey(chat.address);
  const hasDraft = useDraftCheck(key, isWritten);
  // A new chat in front shares the draft: what is typed there must not build another composer here.
  const inFront = useScreenFocused();
  // Goes one way: once true it stays so, and emptying the field doesn't swap it for the bar under
  // somebody's hands.
  const [keepsField, setKeepsField] = useState(false);
  useEffect(() => {
    // A draft written on a screen in front changes nothing yet. If it is still there when this
    // screen is in front again, the effect runs anew and keeps the field.
    if (inFront && hasDraft) setKeepsField(true);
  }, [inFront, hasDraft]);
  const { turns, ...others } = chat;
  const { error, online, queued, streaming } = chat;
  const Composer = useComposer();
  // The newest question, not the first: its text decides whether the streaming answer counts as
  // one to spoken words.
  const asked = turns.findLast(({ role }) => role === 'user');
  const isOpening = useHeld(typing && !Composer, PATIENCE_MS);
  // A streaming answer brings the field without the focus, so the keyboard doesn't cover what is
  // coming in.
  if (Composer && (typing || streaming || keepsField)) {
    return (
      // The end of an answer must not take the field away from whoever writes.
      <View onFocus={onType}>
        <Composer
          {...others}
          ref={ref}
          openChat={openChat}
          hasTurns={turns.length > 0}
          isSpokenTo={streaming && spokenWords(asked?.text ?? '').isSpoken}
          autoFocus={typing && !streaming}
          draftKey={key}
          onSend={onSend}
          onUse={onType}
        />
      </View>
    );
  }
  // The offline bar is told 0 once the first in the queue has failed. With three queued it gets 3,
  // and 0 when the front one fails, even though the others still stand behind it.
  return (
    <View style={[styles.foot, { paddingBottom: bottom + space(3) }]}>
      <ErrorText style={styles.error}>{error}</ErrorText>
      <OfflineBar online={online} waiting={queued[0]?.state === 'failed' ? 0 : queued.length} />
      <AskBar {...ask} opening={isOpening} />
    </View>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    foot: { gap: space(2), paddingHorizontal: space(3), backgroundColor: colors.paper },
    error: { marginTop: 0 },
  }),
);
