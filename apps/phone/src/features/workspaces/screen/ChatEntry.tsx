/*
 * Draws one chat of a workspace as a link to its session: title and age on the first line, then
 * the summary, then the next steps. The whole row speaks through a single label made of the same
 * parts, with a spoken form of the age. The line limits apply to what is drawn, while the label
 * gets the full summary and steps. The index goes to the entrance animation.
 */
import { router } from 'expo-router';
import { StyleSheet, View } from 'react-native';
import { Press } from '#/design/buttons/Press';
import { Stagger } from '#/design/motion/Stagger';
import { styles as kit } from '#/design/styles';
import { ROW_MAX_SCALE } from '#/design/text/font-caps';
import { speak } from '#/design/text/speak';
import { Text } from '#/design/text/Text';
import { useMostLines } from '#/design/text/useMostLines';
import { verbatim } from '#/design/text/verbatim';
import { height, radius, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { agoSpoken, relTime } from '#/i18n/ages';
import { chatTitle } from '#/i18n/chat-name';
import { inOnePiece } from '#/i18n/in-one-piece';
import { trf } from '#/i18n/lookup';
import type { WorkspaceChat } from './workspace-chats';

/** A chat of the workspace, and what it has come to. */
export function ChatEntry({ chat, index }: { chat: WorkspaceChat; index: number }) {
  const { id, summary, next, time } = chat;
  const name = verbatim(chatTitle(chat));
  // Two steps, "Call the bank" and "Book a flight", give "Next: Call the bank; Book a flight".
  // Without steps this is undefined, which leaves out the line.
  const steps =
    next.length > 0 ? verbatim(trf('Next: {items}', { items: next.map(inOnePiece).join('; ') })) : undefined;
  // Both are hooks, so they are called on each render, even when the chat has no summary or steps
  // to limit.
  const [oneLine, threeLines] = [useMostLines(1), useMostLines(3)];
  return (
    <Stagger i={index}>
      <Press
        role="link"
        scale={0.99}
        accessibilityLabel={speak(name, verbatim(agoSpoken(time)), verbatim(summary), steps)}
        onPress={() => router.navigate(`/session/${id}`)}
        style={styles.chat}
      >
        <View style={styles.head}>
          <Text
            numberOfLines={oneLine}
            maxFontSizeMultiplier={ROW_MAX_SCALE}
            style={[kit.rowTitle, { flex: 1 }]}
          >
            {name}
          </Text>
          <Text style={type.caption}>{verbatim(relTime(time))}</Text>
        </View>
        {summary ? (
          <Text numberOfLines={threeLines} maxFontSizeMultiplier={ROW_MAX_SCALE} style={type.small}>
            {verbatim(summary)}
          </Text>
        ) : null}
        {steps ? (
          <Text numberOfLines={oneLine} maxFontSizeMultiplier={ROW_MAX_SCALE} style={type.caption}>
            {steps}
          </Text>
        ) : null}
      </Press>
    </Stagger>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    chat: {
      gap: 2,
      minHeight: height.row,
      justifyContent: 'center',
      paddingVertical: space(3),
      // Its text is in line with that of the cards above.
      paddingHorizontal: space(4),
      borderRadius: radius.md,
    },
    head: { flexDirection: 'row', alignItems: 'baseline', gap: space(3) },
  }),
);
