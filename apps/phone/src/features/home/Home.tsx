/*
 * Ties the home screen together: one chat, the voice that asks and reads aloud, the scrolling page
 * and the foot where text is written. Typed text goes through send, spoken words through the
 * callback given to useTalk; both scroll to the top and end in ask, and the chat and answer from
 * useHomeChat feed the parts below. The typing flag and the composer ref join the orb, the
 * starters and the foot, so a tap up in the page can bring up the field at the bottom. Home itself
 * holds only a counter, whose change throws the screen's state away.
 */
import { useCallback, useMemo, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { MorvaneLogo } from '#/design/brand/MorvaneLogo';
import { useShrunkByKeyboard } from '#/design/fields/above-keyboard';
import { TabHeader } from '#/design/headers/TabHeader';
import { useScrolled } from '#/design/headers/useScrolled';
import { REDUCED_MOTION } from '#/design/motion/motion';
import { TRANSITION } from '#/design/motion/transition';
import { FadingEdge } from '#/design/overlays/FadingEdge';
import { Refresh } from '#/design/status/Refresh';
import { ScrollView } from '#/design/surfaces/scrolling';
import { colors, height, space } from '#/design/theme';
import { themed } from '#/design/themed';
import type { OpenChat } from '#/features/chat/chat-slots';
import type { ComposerHandle } from '#/features/chat/composer/Composer';
import { EngineChoice } from '#/features/chat/empty/EngineChoice';
import { useOpenSession } from '#/features/chat/useOpenSession';
import { useSteady } from '#/features/chat/useSteady';
import { useScreenReader } from '#/features/voice/useScreenReader';
import { useStore } from '#/state/account/account-store';
import { isDeleted } from '#/state/chats/chat-list';
import { refreshInbox, refreshSessions } from '#/state/lifecycle/account-loads';
import { retryInstance } from '#/state/lifecycle/wake-instance';
import type { ChatMetadata } from '#/state/outbox/chat-metadata';
import { draftKey } from '#/state/outbox/drafts';
import type { StoredFile } from '#/state/outbox/outbox-rules';
import { setPrefill } from '#/state/outbox/prefill';
import { Glances } from './Glances';
import { HomeFoot } from './HomeFoot';
import { HomeHero } from './HomeHero';
import { InstancePill } from './InstancePill';
import { isBlank } from './is-blank';
import { latePart } from './late-part';
import { RecentChats } from './RecentChats';
import { RefreshCorner } from './RefreshCorner';
import { useFollowedWord } from './useFollowedWord';
import { useHandedOver } from './useHandedOver';
import { useHomeChat } from './useHomeChat';
import { useTalk } from './useTalk';
import { useWakeInstance } from './useWakeInstance';

/**
 * Both parts come by a dynamic import, so loading this module doesn't evaluate theirs along with
 * it.
 */
const Conversation = latePart(async () => (await import('./Conversation')).Conversation);
const Starters = latePart(async () => (await import('./Starters')).Starters);

/**
 * Starts all three at once. The promise resolves when the slowest is through, and rejects as soon
 * as one of them does.
 */
const refresh = () => Promise.all([refreshSessions(), refreshInbox(), retryInstance()]);

/** Where the app begins: ask Ruvo something, by hand or by voice. A deleted chat makes way for a new one. */
export function Home() {
  // Its value means nothing, only its change: as the key it goes from 0 to 1, React unmounts the
  // old screen and mounts a new one, and typing, the waiting draft and the refs start over.
  const [chats, setChats] = useState(0);
  const begin = useCallback(() => setChats((count) => count + 1), []);
  return <HomeScreen key={chats} onDeleted={begin} />;
}

/**
 * Nothing in here resets itself for another chat. It relies on onDeleted making the parent change
 * the key.
 */
function HomeScreen({ onDeleted }: { onDeleted: () => void }) {
  // The first argument of ask is true for what was spoken and false for what was typed.
  const { chat, aloud, answer, face, ask } = useHomeChat(onDeleted);
  const { sessionId, streaming, turns, online, view, refreshChanges } = chat;
  const screenReader = useScreenReader();
  // Only ever set to true: a field that was asked for stays until the screen is mounted anew.
  const [typing, setTyping] = useState(false);
  const open = useCallback(() => setTyping(true), []);
  const composer = useRef<ComposerHandle>(null);
  /** What a starter wants to have written, once there is a field. */
  const draft = useRef<{ text: string; attach: boolean }>(undefined);
  // Serves as the field's ref callback and is also called by hand when a starter is chosen. With a
  // handle and a waiting draft it proposes the draft and then clears it, so it is written once.
  // Without a handle the draft waits until the field mounts. The identity must stay the same, as
  // React calls a changed ref callback with null and then again with the handle.
  const onComposer = useCallback((handle: ComposerHandle | null) => {
    composer.current = handle;
    if (!handle || !draft.current) return;
    handle.propose(draft.current.text, draft.current.attach);
    draft.current = undefined;
  }, []);
  const orb = useRef<View>(null);
  useOpenSession(sessionId);
  useWakeInstance();

  // The page and the words read aloud meet here: the refs sit on the frame, the column and the
  // scroll view, while onWord goes down with the answer to report where the current word is.
  const { frame, content, scroller, onWord } = useFollowedWord();
  /** Where the answer will come. */
  const toTop = () => scroller.current?.scrollTo({ y: 0, animated: !REDUCED_MOTION });

  const { listening, heard, hint, talk, level } = useTalk({
    send(message) {
      toTop();
      void ask(true, message);
    },
    // Text meant for a deleted chat is filed under null instead of that chat's id, so it doesn't
    // stay behind with a chat that is gone.
    write: (text) => setPrefill(isDeleted(sessionId ?? '') ? null : sessionId, { text, files: [] }),
    draft: draftKey(chat.address),
  });
  // Returns the promise of ask, so whoever calls from the field can wait for the outcome. The
  // spoken way above drops it.
  const send = useSteady((text: string, files?: StoredFile[], metadata?: ChatMetadata) => {
    talk.dismissHint();
    toTop();
    return ask(false, text, files, metadata);
  });
  // Conversation and HomeFoot both get this object, so it is built anew only when one of its three
  // parts changes.
  const openChat: OpenChat = useMemo(
    () => ({ view, refreshChanges, send: (text) => void send(text) }),
    [view, refreshChanges, send],
  );
  useHandedOver(sessionId, open);

  // Spread into the orb's props and into those of the bar in the foot, so that both places act
  // alike. Three of the four handlers stop the reading first; onRelease needn't, because onTalk
  // has done so before it.
  const talking = {
    screenReader,
    level,
    onType: useSteady(() => {
      aloud.stop();
      setTyping(true);
      // Does nothing while there is no field yet. Then the flag set above brings one, and HomeFoot
      // gives it the focus unless an answer is streaming.
      composer.current?.focus();
    }),
    onTalk: useSteady(() => {
      aloud.stop();
      // While an answer streams no talk begins, though the reading has been stopped all the same.
      if (!streaming) void talk.start();
    }),
    onRelease: useSteady(() => talk.stop()),
    onToggle: useSteady(() => {
      aloud.stop();
      // Asking for listening first lets a talk that is under way be ended even while an answer
      // streams. Only starting another is held back then.
      if (listening || !streaming) talk.toggle();
    }),
  };
  const state = listening ? 'listening' : face;
  // Being offline counts as sleep too, whatever the instance's last known status was. HomeHero
  // shows the sleeping pose only while the state is 'idle', so it doesn't cover a face that is
  // busy.
  const isAsleep = useStore(({ instance }) => instance?.status === 'asleep') || !online;
  // Looked at together with the chat's turns, so the starters go as soon as this chat has its
  // first turn, even if the list of sessions doesn't know it yet.
  const hasChats = useStore(({ sessions }) => sessions.length > 0);
  const { scrolled, scrollProps } = useScrolled();
  // The header lies over the page instead of above it, so the content begins this far down, and
  // the refresh control is told the same distance.
  const covered = useSafeAreaInsets().top + height.lg;
  return (
    <View style={styles.screen}>
      <View style={styles.header}>
        <TabHeader
          titleNode={<MorvaneLogo size={15} />}
          largeTitle={false}
          right={
            <View style={styles.pill}>
              <InstancePill online={online} />
            </View>
          }
          scrolled={scrolled}
          surface={scrolled ? colors.paper : 'transparent'}
        />
      </View>
      <Animated.View ref={frame} style={[styles.rest, useShrunkByKeyboard()]}>
        <ScrollView
          {...scrollProps}
          ref={scroller}
          // A finger that talks may move.
          scrollEnabled={!listening}
          keyboardDismissMode="on-drag"
          refreshControl={<Refresh onRefresh={refresh} covered={covered} />}
          contentContainerStyle={[styles.page, NO_WIDER, { paddingTop: covered }]}
        >
          <View ref={content} style={styles.column}>
            <RefreshCorner />
            <HomeHero
              {...talking}
              ref={orb}
              state={state}
              asleep={isAsleep}
              heard={heard}
              hint={hint}
              aloud={aloud}
              hasAnswer={answer !== undefined}
              told={streaming && !isBlank(answer)}
            />
            <Conversation chat={chat} openChat={openChat} answer={answer} aloud={aloud} onWord={onWord} />
            <Animated.View style={[styles.others, listening && styles.aside, TRANSITION]}>
              <EngineChoice />
              <Glances />
              {!hasChats && turns.length === 0 ? (
                <Starters
                  onSend={openChat.send}
                  onDraft={(text, attach) => {
                    // The draft has to be stored before onComposer is called. If the field is
                    // there, that call writes the text at once. If not, the call returns early,
                    // and the field that typing brings up calls it again as its ref.
                    draft.current = { text, attach };
                    setTyping(true);
                    onComposer(composer.current);
                  }}
                />
              ) : null}
              <RecentChats />
            </Animated.View>
          </View>
        </ScrollView>
        <View style={styles.edge}>
          <FadingEdge height={space(6)} color={colors.paper} />
        </View>
      </Animated.View>
      <HomeFoot
        ref={onComposer}
        chat={chat}
        openChat={openChat}
        typing={typing}
        onType={open}
        onSend={send}
        ask={{
          ...talking,
          listening,
          heard,
          onScan: () => aloud.stop(),
          // Sends the focus to the orb, which offers the same ways to type and talk.
          onLeave: () => orb.current?.focus(),
        }}
      />
    </View>
  );
}

/** In a browser, Ruvo's light would make the page wider as it swells, and shift what stands at its end. */
const NO_WIDER: object = { overflowX: 'clip' };

/**
 * The fading edge takes no touches, so what lies under it can still be pressed. The parts set
 * aside while somebody talks turn invisible but keep their room, so the page doesn't jump.
 */
const styles = themed(() =>
  StyleSheet.create({
    screen: { flex: 1, backgroundColor: colors.paper },
    // Above the page's light, and first for who goes from one thing to the next.
    header: { position: 'absolute', zIndex: 1, top: 0, start: 0, end: 0 },
    rest: { flex: 1 },
    edge: { position: 'absolute', bottom: 0, start: 0, end: 0, pointerEvents: 'none' },
    page: { flexGrow: 1, paddingHorizontal: space(4), paddingBottom: space(6) },
    // It ends where the page's cards do.
    pill: { marginEnd: space(2) },
    column: { gap: space(4) },
    others: { gap: space(4), opacity: 1 },
    // Whoever speaks has the stage.
    aside: { opacity: 0, pointerEvents: 'none' },
  }),
);
