/*
 * Stacks the bars that tell of a chat's state above its composer, and lifts them together with the
 * keyboard. Most of the state comes from `useChat` through the props; the connection, the
 * processes and the waiting prefills are read here. The composer reports its focus back, which
 * hides the browser while somebody writes. What the bars show also decides whether the foot counts
 * as crowded, and the study accessory is told so.
 */
import { memo, type Ref, useState } from 'react';
import { StyleSheet } from 'react-native';
import Animated from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useIsCrowded, useLiftedByKeyboard } from '#/design/fields/above-keyboard';
import { typesOnScreen } from '#/design/fields/keyboard';
import { useHeld } from '#/design/status/useHeld';
import { ErrorText } from '#/design/text/ErrorText';
import { colors, space } from '#/design/theme';
import { themed } from '#/design/themed';
import { useStore } from '#/state/account/account-store';
import type { StoredFile } from '#/state/outbox/outbox-rules';
import { useWaitingPrefills } from '#/state/outbox/prefill';
import { chatSlots, type OpenChat, type Study } from './chat-slots';
import type { AttachOption } from './composer/AttachSheet';
import { Composer, type ComposerHandle } from './composer/Composer';
import { BackgroundList } from './controls/background/BackgroundList';
import { useProcesses } from './controls/background/useProcesses';
import { ChatControls } from './controls/ChatControls';
import { EditingBar } from './EditingBar';
import { OfflineBar } from './OfflineBar';
import { RemovedDeviceBar } from './origin/RemovedDeviceBar';
import { RunningOnBar } from './origin/RunningOnBar';
import { SteerQueue } from './SteerQueue';
import type { useChat } from './useChat';

const CONNECTS_MS = 1000;

/**
 * All that `useChat` returns except the turns, for which `hasTurns` stands in. A turn that grows
 * while it streams is thus no change of these props by itself, and `memo` can skip the foot if the
 * others are unchanged, too.
 */
interface ChatFootProps extends Omit<ReturnType<typeof useChat>, 'turns'> {
  openChat: OpenChat;
  /**
   * Together with `loading` it chooses the placeholder: a chat that still loads is treated as one
   * that has turns, so the text doesn't change once they arrive.
   */
  hasTurns: boolean;
  autoFocus: boolean;
  draftKey: string;
  isEditing: boolean;
  /**
   * The bar that offers this is hidden while a reply streams, although the composer is still told
   * that a message is being edited.
   */
  onCancelEditing: () => void;
  onSend: (text: string, files: StoredFile[]) => Promise<unknown>;
  /** The computer on which the chat ran, if it was removed. */
  removedDevice: string | null;
  /**
   * Offered by the bar for a removed computer, which gets a name only while nothing streams and
   * `runningOn` is empty.
   */
  onChooseDevice: () => void;
  /**
   * Called with whether the foot is crowded; what it returns becomes the composer's accessory.
   */
  study: Study['bar'];
  /** More that can be added to a message. */
  extras?: AttachOption[];
  isSpokenTo?: boolean;
  onUse?: () => void;
  /**
   * Leads to the composer, not to the view around the foot.
   */
  ref: Ref<ComposerHandle>;
}

/** What stands below the conversation: how things are, and the composer. */
export const ChatFoot = memo((props: ChatFootProps) => {
  const { openChat, error, online, queued, steers, streaming, runningOn, editingSteer, isEditing } = props;
  // Only 'connecting' and 'closed' count as cut off here, besides being offline.
  const live = useStore((state) => state.live);
  // A chat that opens connects at once, mostly.
  const isCutOff = useHeld(!online || live === 'connecting' || live === 'closed', CONNECTS_MS);
  // The screen's lower inset is added to the foot's own padding, which keeps the composer clear of
  // the system's bar.
  const { bottom } = useSafeAreaInsets();
  // Set by the composer's focus. The browser gets it as `hidden` and stays mounted in its slot.
  const [isWriting, setWriting] = useState(false);
  const processes = useProcesses(props.sessionId);
  // Shown only in the bar for editing, and not counted for `isCrowded`.
  const waiting = useWaitingPrefills(props.unsentIn);
  // Steers that were delivered leave the queue, and they no longer make the foot crowded either.
  // With one delivered and two others, the queue shows two.
  const waitingSteers = steers.filter(({ state }) => state !== 'delivered');
  // Used twice: it makes the foot crowded, and it holds the composer steady where no keyboard on
  // the screen is used. As a hook of the slot, it has to run on each render, before anything is
  // returned.
  const hasBrowser = chatSlots.useHasBrowser(openChat);
  // What the chat itself has to say comes first.
  const isCrowded =
    useIsCrowded() || hasBrowser || isEditing || processes.length > 0 || waitingSteers.length > 0;
  return (
    <Animated.View style={[styles.foot, { paddingBottom: bottom + space(3) }, useLiftedByKeyboard()]}>
      <ErrorText style={styles.error}>{error}</ErrorText>
      <chatSlots.Browser chat={openChat} hidden={isWriting} />
      <RunningOnBar name={runningOn} reconnecting={isCutOff} />
      <RemovedDeviceBar
        name={streaming || runningOn ? null : props.removedDevice}
        onChoose={props.onChooseDevice}
      />
      <BackgroundList processes={processes} />
      {/* Behind a message that failed, all others wait for its writer. */}
      <OfflineBar online={online} waiting={queued[0]?.state === 'failed' ? 0 : queued.length} />
      <SteerQueue
        items={waitingSteers}
        streaming={streaming}
        editing={editingSteer}
        onEdit={props.editSteer}
        onSave={props.saveSteer}
        onCancelEdit={props.cancelEditSteer}
        onRemove={props.removeSteer}
        onSendNow={props.steerNow}
      />
      {isEditing && !streaming ? <EditingBar waiting={waiting} onCancel={props.onCancelEditing} /> : null}
      <Composer
        ref={props.ref}
        chat={props.unsentIn}
        draftKey={props.draftKey}
        isEditing={isEditing}
        streaming={streaming}
        stopping={props.stopping}
        isSpokenTo={props.isSpokenTo}
        placeholder={props.loading || props.hasTurns ? 'Reply to Ruvo' : 'Ask Ruvo anything'}
        autoFocus={props.autoFocus}
        // Who clicks into the page above leaves the field: the page must not move under their mouse.
        isSteady={hasBrowser && !typesOnScreen()}
        left={<ChatControls chat={props} />}
        accessory={props.study?.(isCrowded)}
        extras={props.extras}
        onSend={props.onSend}
        onStop={props.stop}
        onFocusChange={setWriting}
        onUse={props.onUse}
      />
    </Animated.View>
  );
});

const styles = themed(() =>
  StyleSheet.create({
    // On a low screen the browser gives way, and never the composer.
    foot: { flexShrink: 1, gap: space(2), paddingHorizontal: space(3), backgroundColor: colors.paper },
    error: { marginTop: 0 },
  }),
);
