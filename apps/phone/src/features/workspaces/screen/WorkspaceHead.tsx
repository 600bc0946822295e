/*
 * Draws the card at the top of a workspace, with its emoji, name, state pills and goal, and lets
 * the user go on in a new chat. Continue runs one chain: the written goal is saved, a chat is
 * created, the chat is placed in this workspace, and then it is opened. A single busy flag spans
 * the chain and is shown on the button.
 */
import type { Workspace } from '@ruvo/client/account/workspace-types';
import { router, useNavigation } from 'expo-router';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { PageTitle } from '#/design/headers/PageTitle';
import { Pill } from '#/design/status/Pill';
import { Card } from '#/design/surfaces/Card';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { doOrTell } from '#/features/shared/do-or-tell';
import { EmojiTile } from '#/features/workspaces/EmojiTile';
import { placeChat } from '#/features/workspaces/move-chat';
import { createChat } from '#/features/workspaces/state/new-in-workspaces';
import { wsEmoji } from '#/features/workspaces/state/workspace-lists';
import { saveWrittenGoal } from '#/features/workspaces/state/workspaces';

/**
 * A kind that isn't in this map is shown as it stands, so an unlisted 'travel' would read "travel"
 * and not leave an empty pill.
 */
const KINDS = new Map([
  ['general', 'General'],
  ['learning', 'Learning'],
  ['jobs', 'Job search'],
  ['coding', 'Coding'],
  ['research', 'Research¦kind'],
  ['personal', 'Personal'],
]);

/** What the workspace is, and the way on. */
export function WorkspaceHead({ workspace }: { workspace: Workspace }) {
  const { id, name, kind, status, archived, pinned, goal } = workspace;
  const navigation = useNavigation();
  const [busy, setBusy] = useState(false);
  async function begin() {
    // Once busy has been rendered, another press ends here, so one visit to the button doesn't
    // make two chats.
    if (busy) return;
    setBusy(true);
    // The order matters: a failure in one step skips the later ones, so no chat is made when the
    // goal can't be saved, and placeChat needs the id that createChat gives.
    await doOrTell("Couldn't start a chat", async () => {
      await saveWrittenGoal(workspace);
      const sessionId = await createChat();
      await placeChat(sessionId, id);
      // It is in the list for who has gone on meanwhile.
      if (navigation.isFocused()) router.navigate(`/session/${sessionId}`);
    });
    // Cleared after success too, because this card can still be mounted under the opened chat and
    // Continue has to work again.
    setBusy(false);
  }
  return (
    <Card style={styles.head}>
      <View style={styles.name}>
        <EmojiTile emoji={wsEmoji(workspace)} size={44} />
        <View style={styles.texts}>
          <PageTitle title={verbatim(name)} />
          <View style={styles.pills}>
            <Pill label={KINDS.get(kind) ?? verbatim(kind)} />
            {status === 'done' ? <Pill tone="ok" label="Done" /> : null}
            {status !== 'done' && status !== 'active' ? <Pill tone="warn" label="Paused" /> : null}
            {archived ? <Pill label="Archived" /> : null}
            {pinned ? <Pill icon="pin" label="Pinned" /> : null}
          </View>
        </View>
      </View>
      {goal ? (
        <Text selectable style={styles.goal}>
          {verbatim(goal)}
        </Text>
      ) : null}
      <Button
        icon="chatbubble-outline"
        title="Continue"
        hint="Starts a new chat in this workspace"
        busy={busy}
        onPress={() => void begin()}
      />
    </Card>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    head: { gap: space(4) },
    name: { flexDirection: 'row', gap: space(3), paddingTop: space(1) },
    // The title begins in the middle of the tile beside it.
    texts: { flex: 1, marginTop: -5 },
    pills: { flexDirection: 'row', flexWrap: 'wrap', gap: space(1) },
    goal: { ...type.body, color: colors.textDim },
  }),
);
