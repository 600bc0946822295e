/*
 * Draws what a person sent: either a deed, if the text stands for one, or attachments and a bubble
 * with the words. Below that come the delivery state and small marks for where the message came
 * from and whether it was spoken. A message still under way is handled through the links of its
 * delivery state. Once that state is gone, a long press on the bubble opens the sheet of actions
 * instead.
 */
import { spokenWords } from '@ruvo/client/transcript/spoken-words';
import type { Turn } from '@ruvo/client/transcript/turns';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { tap } from '#/design/buttons/haptic';
import { Target } from '#/design/buttons/Target';
import { Icon, type IconName } from '#/design/icons/Icon';
import { directionOf } from '#/design/text/direction';
import { Text } from '#/design/text/Text';
import { textBase } from '#/design/text/text-base';
import { verbatim, type Words } from '#/design/text/verbatim';
import { colors, radius, size, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { AttachmentThumb } from '#/features/files/pictures/AttachmentThumb';
import { Speaker } from '#/features/thread/list/Speaker';
import { useEntrance } from '#/features/thread/list/useEntrance';
import { Delivery } from './Delivery';
import { deedOf } from './deed';
import { UserActions } from './UserActions';

/** Where a message came from: a device, or somebody's voice. */
export interface MessageOrigin {
  icon: IconName;
  text: Words;
}

/**
 * Handlers for messages that aren't delivered yet get an id; those for sent ones get the whole
 * turn.
 */
export interface UserBubbleProps {
  t: Turn;
  onRetryQueued?: (messageId: string) => void;
  onDiscardQueued?: (messageId: string) => void;
  onEditQueued?: (messageId: string) => void;
  onEditMessage?: (turn: Turn) => void;
  onBranch?: (turn: Turn) => void;
  from?: MessageOrigin;
}

export function UserBubble(props: UserBubbleProps) {
  const { t, onRetryQueued, onDiscardQueued, onEditQueued, from } = props;
  // A deed replaces the bubble, and with it the sheet of actions. It also has no Edit link after a
  // failure and no marks of origin.
  const deed = deedOf(t.text);
  // A message sent 400 ms ago rises; one sent 5 seconds ago, or without a time, is simply there.
  const entrance = useEntrance(t.sentAt);
  return (
    <Animated.View entering={entrance} style={styles.message}>
      <Speaker name="You" />
      {deed ?? <Said {...props} />}
      <Delivery
        t={t}
        onRetry={onRetryQueued}
        onDiscard={onDiscardQueued}
        onEdit={deed ? undefined : onEditQueued}
      />
      {!deed && from && !t.delivery ? <Origin {...from} /> : null}
      {!deed && spokenWords(t.text).isSpoken ? <Origin icon="mic-outline" text="Spoken" /> : null}
    </Animated.View>
  );
}

/**
 * The sheet is mounted at the first request, and stays mounted with open set to false after
 * closing, so that it can still finish its way out and what follows it.
 */
function Said({ t, onEditMessage, onBranch }: UserBubbleProps) {
  /** Undefined until somebody wants them. */
  const [open, setOpen] = useState<boolean>();
  // Up to two attachments are drawn at 92, three or more at 64. They are shown even if the message
  // has no words, and then there is no bubble.
  const { text, attachments = [], delivery } = t;
  const { words } = spokenWords(text);
  const style = [styles.words, textBase(directionOf(words))];
  // Decides between two bubbles: one that takes a long press, and a plain one whose text can be
  // selected. A queued message gets the plain one even when handlers are given, as does a sent one
  // without any.
  const hasActions = !delivery && (onEditMessage || onBranch);
  return (
    <>
      {attachments.length > 0 ? (
        <View style={styles.attachments}>
          {attachments.map((file) => (
            <AttachmentThumb key={file.id} {...file} size={attachments.length > 2 ? 64 : 92} />
          ))}
        </View>
      ) : null}
      {words && hasActions ? (
        <Target
          label={verbatim(words)}
          hint="Long-press to edit, branch or copy"
          delayLongPress={350}
          onLongPress={() => {
            // Only the long press is answered with a tap; onActivate opens the sheet without it.
            tap();
            setOpen(true);
          }}
          onActivate={() => setOpen(true)}
          style={styles.bubble}
        >
          <Text style={style}>{verbatim(words)}</Text>
        </Target>
      ) : null}
      {words && !hasActions ? (
        <View style={styles.bubble}>
          <Text selectable style={style}>
            {verbatim(words)}
          </Text>
        </View>
      ) : null}
      {hasActions && open !== undefined ? (
        <UserActions
          t={t}
          open={open}
          onClose={() => setOpen(false)}
          onEdit={onEditMessage}
          onBranch={onBranch}
        />
      ) : null}
    </>
  );
}

const Origin = ({ icon, text }: MessageOrigin) => (
  <View style={styles.origin}>
    <Icon name={icon} size={11} color={colors.textFaint} />
    <Text numberOfLines={1} style={type.caption}>
      {text}
    </Text>
  </View>
);

/**
 * Everything keeps to the end side and leaves at least 14% of the width free. The bubble's bottom
 * end corner has a radius of its own, and follows the writing direction.
 */
const styles = themed(() =>
  StyleSheet.create({
    message: { alignItems: 'flex-end', gap: space(1) },
    attachments: {
      flexDirection: 'row',
      flexWrap: 'wrap',
      justifyContent: 'flex-end',
      gap: space(2),
      maxWidth: '86%',
    },
    bubble: {
      maxWidth: '86%',
      paddingVertical: 11,
      paddingHorizontal: space(4),
      borderRadius: radius.bubble,
      borderBottomEndRadius: radius.tail,
      backgroundColor: colors.bubble,
    },
    words: { fontSize: size.input, lineHeight: 22, color: colors.bubbleFg },
    origin: { flexDirection: 'row', alignItems: 'center', gap: space(1) },
  }),
);
