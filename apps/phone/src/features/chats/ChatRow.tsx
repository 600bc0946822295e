/*
 * Draws a row of the chat list: title, age, a preview or the passage that a search found, and the
 * origin badge. ChatRow chooses between a plain row for an unsent chat and one that can be swiped
 * to uncover rename and delete; both show the same Face. Which row is drawn aside isn't kept here:
 * a row reports it through actions.drawAside and gets it back as isAside. Other deeds also go out
 * through actions, while opening a chat navigates directly.
 */
import type { FoundSession } from '@ruvo/client/chats/merge-search';
import { listTime } from '@ruvo/client/chats/session-rows';
import { router } from 'expo-router';
import { memo, type PropsWithChildren, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { GestureDetector } from 'react-native-gesture-handler';
import Animated from 'react-native-reanimated';
import { haptics } from '#/design/buttons/haptic';
import { IconButton } from '#/design/buttons/IconButton';
import { Press } from '#/design/buttons/Press';
import { Icon } from '#/design/icons/Icon';
import { Stagger } from '#/design/motion/Stagger';
import { useSwipe } from '#/design/motion/useSwipe';
import { styles as kit } from '#/design/styles';
import { CHROME_MAX_SCALE, ROW_MAX_SCALE } from '#/design/text/font-caps';
import { useFontScale } from '#/design/text/font-scale';
import { speak } from '#/design/text/speak';
import { Text } from '#/design/text/Text';
import { useMostLines } from '#/design/text/useMostLines';
import { verbatim } from '#/design/text/verbatim';
import { colors, height, radius, size, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { badgeView } from '#/features/chat/origin/badge-view';
import { OriginBadge } from '#/features/chat/origin/OriginBadge';
import { wsEmoji } from '#/features/workspaces/state/workspace-lists';
import { agoSpoken } from '#/i18n/ages';
import { chatPreview, chatTitle } from '#/i18n/chat-name';
import { trf } from '#/i18n/lookup';
import { BalancedTitle } from './BalancedTitle';
import { Snippet, snippetText } from './Snippet';
import { ACTIONS_WIDTH, SwipeActions } from './SwipeActions';

/** What rows do. They stay the same functions. */
export interface RowActions {
  /** Opens all that can be done to the chat. */
  options: (row: FoundSession) => void;
  rename: (row: FoundSession) => void;
  askToDelete: (row: FoundSession) => void;
  /** At most one row is drawn aside. */
  drawAside: (id: string | null) => void;
}

interface ChatRowProps {
  row: FoundSession;
  /** Another row stands right above it. */
  follows: boolean;
  /** It exists on this phone alone, so there is nothing to do but to open it. */
  isUnsent: boolean;
  /** Something that was written in it waits to be sent. */
  isWaiting: boolean;
  /**
   * This row is the one drawn aside. The parent owns this, so a row is put back by calling
   * drawAside with null.
   */
  isAside: boolean;
  /** The row stands under its workspace, which needn't be named again. */
  isGrouped: boolean;
  /** How long ago it was active. */
  age: string;
  /** Its place among the rows that come in one by one; null for one that is there at once. */
  entrance: number | null;
  actions: RowActions;
}

/**
 * Thanks to memo a row is drawn again only when a prop changes. That is why the actions must stay
 * the same functions: new ones on each render of the list would redraw all its rows.
 */
export const ChatRow = memo(({ entrance, ...props }: ChatRowProps) => {
  // Keeps the entrance that the row was mounted with. If a row that came in as number 3 gets null
  // later, it stays inside Stagger; unwrapping it would mount it anew and lose its state.
  const [place] = useState(entrance);
  // These are two component types, so a row whose chat gets sent is mounted anew as one that can
  // be swiped.
  const Row = props.isUnsent ? PlainRow : SwipedRow;
  return place === null ? (
    <Row {...props} />
  ) : (
    <Stagger i={place}>
      <Row {...props} />
    </Stagger>
  );
});

type RowProps = Omit<ChatRowProps, 'entrance'>;

/**
 * Has no swipe, no long press and no button for more, as each of them leads to things that can't
 * be done to an unsent chat.
 */
const PlainRow = (props: RowProps) => (
  <View style={[styles.row, props.follows && styles.follows]}>
    <Face {...props} onPress={() => router.navigate(`/session/${props.row.id}`)} />
  </View>
);

const SWIPE = { width: ACTIONS_WIDTH, opensAt: 36, friction: 1.6 };

/**
 * The actions lie behind the face and are mounted only while useSwipe says they are shown. The
 * line between rows belongs to the outer view, so it stays in place while the face moves.
 */
function SwipedRow(props: RowProps) {
  const { row, follows, isAside, actions } = props;
  const { id } = row;
  const { gesture, motion, x, shown, isPress } = useSwipe(SWIPE, {
    isOpen: isAside,
    // Puts back whichever row is aside as soon as a new swipe starts. The end of the swipe then
    // reports this row's id, or null if it didn't stay open.
    onStart() {
      haptics.tap();
      actions.drawAside(null);
    },
    onSwipe: (open) => actions.drawAside(open ? id : null),
  });
  // Makes the handler for an action behind the row: the row goes back first, then the act gets the
  // chat as it was in this render.
  const putBackAnd = (act: (row: FoundSession) => void) => () => {
    actions.drawAside(null);
    act(row);
  };
  const name = chatTitle(row);
  return (
    <GestureDetector gesture={gesture} touchAction="pan-y">
      <View style={follows && styles.follows}>
        {shown ? (
          <SwipeActions
            name={name}
            x={x}
            onRename={putBackAnd(actions.rename)}
            onDelete={putBackAnd(actions.askToDelete)}
          />
        ) : null}
        <Animated.View style={[styles.row, shown && styles.face, motion]}>
          <Face
            {...props}
            onPress={() => {
              // A touch that useSwipe doesn't count as a press opens nothing; the long press asks
              // the same. On a row that is drawn aside, a press only puts it back, and it takes
              // another one to open the chat.
              if (!isPress()) return;
              if (isAside) actions.drawAside(null);
              else router.navigate(`/session/${id}`);
            }}
            onLongPress={() => isPress() && actions.options(row)}
          />
          <View style={styles.more}>
            <IconButton
              icon="ellipsis-horizontal"
              size={height.sm}
              label={verbatim(trf('More options for {name}', { name }))}
              onPress={() => actions.options(row)}
            />
          </View>
        </Animated.View>
      </View>
    </GestureDetector>
  );
}

/**
 * The long press is optional because a plain row has none.
 */
interface FaceProps extends Pick<RowProps, 'row' | 'isUnsent' | 'isWaiting' | 'isGrouped' | 'age'> {
  onPress: () => void;
  onLongPress?: () => void;
}

/** What a row says of its chat. */
function Face({ row, isUnsent, isWaiting, isGrouped, age, onPress, onLongPress }: FaceProps) {
  const isVoice = row.source === 'voice';
  // Null drops the workspace from both the drawn line and the spoken label.
  const workspace = isGrouped ? null : row.workspace;
  const name = chatTitle(row);
  const preview = isUnsent ? 'Not sent yet' : verbatim(chatPreview(row));
  // Asked for even when a snippet takes the preview's place, since a hook has to run on every
  // render.
  const lines = useMostLines(1);
  // The label speaks for the whole row, so whatever is drawn inside must be named in it too: the
  // icons for voice and waiting as words, and the badge through the same badgeView that draws it.
  // For a chat without a badge that part is an empty string. A snippet replaces the preview here
  // just as it does below.
  return (
    <Press
      role="link"
      scale={0.99}
      accessibilityLabel={speak(
        verbatim(name),
        isVoice && 'Voice chat',
        workspace && verbatim(workspace.name),
        isWaiting && 'Waiting to send',
        verbatim(agoSpoken(listTime(row))),
        row.snippet ? verbatim(snippetText(row.snippet)) : preview,
        verbatim(badgeView({ session: row })?.spoken ?? ''),
      )}
      onPress={onPress}
      onLongPress={onLongPress}
      style={styles.texts}
    >
      <View style={styles.head}>
        {isVoice ? (
          <InLine>
            <Icon name="mic-outline" size={14} color={colors.textDim} />
          </InLine>
        ) : null}
        {workspace ? (
          <InLine>
            <Text allowFontScaling={false} style={styles.emoji}>
              {verbatim(wsEmoji(workspace))}
            </Text>
          </InLine>
        ) : null}
        <BalancedTitle title={name} />
        {isWaiting ? (
          <InLine>
            <Icon name="time-outline" size={14} color={colors.warnText} />
          </InLine>
        ) : null}
        <InLine>
          <Text maxFontSizeMultiplier={CHROME_MAX_SCALE} style={type.caption}>
            {verbatim(age)}
          </Text>
        </InLine>
      </View>
      {row.snippet ? (
        <Snippet snippet={row.snippet} />
      ) : (
        <Text numberOfLines={lines} maxFontSizeMultiplier={ROW_MAX_SCALE} style={type.small}>
          {preview}
        </Text>
      )}
      <OriginBadge session={row} />
    </Press>
  );
}

/** Holds what stands beside a title in the middle of its first line. */
const InLine = ({ children }: PropsWithChildren) => (
  <View style={{ height: kit.rowTitle.lineHeight * useFontScale(ROW_MAX_SCALE), justifyContent: 'center' }}>
    {children}
  </View>
);

/**
 * The face gets its background only while the actions are shown. The negative start margin of the
 * texts equals their padding, so the two cancel out at that edge and the pressed area reaches
 * further out than the text.
 */
const styles = themed(() =>
  StyleSheet.create({
    row: { flexDirection: 'row', minHeight: 60 },
    follows: { borderTopWidth: StyleSheet.hairlineWidth, borderTopColor: colors.border },
    // Covers the actions behind it.
    face: { backgroundColor: colors.bg },
    texts: {
      flex: 1,
      justifyContent: 'center',
      gap: 2,
      paddingVertical: space(3),
      // Its text is in line with the page's title; what frames it needs room.
      paddingHorizontal: space(3),
      marginStart: -space(3),
      borderRadius: radius.md,
    },
    head: { flexDirection: 'row', gap: space(2) },
    emoji: { fontSize: size.ui, lineHeight: 20, color: colors.text },
    more: { paddingTop: space(2) },
  }),
);
