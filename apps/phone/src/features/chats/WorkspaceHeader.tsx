/*
 * Draws a workspace's heading in the grouped list as one link to `/w/` and its id. The line of
 * facts from `factsOf` is both shown and spoken, so the two can't drift apart.
 */
import type { Workspace } from '@ruvo/client/account/workspace-types';
import { router } from 'expo-router';
import { StyleSheet, View } from 'react-native';
import { Press } from '#/design/buttons/Press';
import { Chevron } from '#/design/icons/Chevron';
import { styles as kit } from '#/design/styles';
import { ROW_MAX_SCALE } from '#/design/text/font-caps';
import { speak } from '#/design/text/speak';
import { Text } from '#/design/text/Text';
import { useMostLines } from '#/design/text/useMostLines';
import { verbatim } from '#/design/text/verbatim';
import { height, radius, space, type, weight } from '#/design/theme';
import { EmojiTile } from '#/features/workspaces/EmojiTile';
import { wsEmoji } from '#/features/workspaces/state/workspace-lists';
import { tr, trn } from '#/i18n/lookup';

/** Stands over a workspace's chats, and leads to it. */
export function WorkspaceHeader({ workspace }: { workspace: Workspace }) {
  const { id, name, pinned } = workspace;
  const facts = verbatim(factsOf(workspace));
  // The pin goes before the visible name only; the spoken label has the bare name.
  return (
    <Press
      role="link"
      scale={0.99}
      accessibilityLabel={speak(verbatim(name), facts)}
      accessibilityHint="Opens the workspace"
      onPress={() => router.navigate(`/w/${id}`)}
      style={styles.header}
    >
      <EmojiTile emoji={wsEmoji(workspace)} />
      <View style={styles.texts}>
        <Text
          numberOfLines={useMostLines(1)}
          maxFontSizeMultiplier={ROW_MAX_SCALE}
          style={[kit.rowTitle, { fontWeight: weight.semibold }]}
        >
          {verbatim(pinned ? `📌 ${name}` : name)}
        </Text>
        <Text maxFontSizeMultiplier={ROW_MAX_SCALE} style={type.small}>
          {facts}
        </Text>
      </View>
      <Chevron />
    </Press>
  );
}

function factsOf({ sessionCount, openTodos, status }: Workspace): string {
  const facts = [trn(sessionCount, 'one:{n} chat|other:{n} chats')];
  if (openTodos > 0) facts.push(trn(openTodos, 'one:{n} next up|other:{n} next up'));
  if (status !== 'active') facts.push(tr(status === 'done' ? 'Done' : 'Paused'));
  return facts.join(' · ');
}

/**
 * The negative margin equals the padding, so the two cancel out for the content while the
 * pressable area reaches further on both sides.
 */
const styles = StyleSheet.create({
  texts: { flex: 1 },
  header: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space(3),
    minHeight: height.lg,
    marginTop: space(6),
    paddingVertical: space(1),
    // Its tile is in line with the page's title; what frames it needs room.
    paddingHorizontal: space(2),
    marginHorizontal: -space(2),
    borderRadius: radius.md,
  },
});
