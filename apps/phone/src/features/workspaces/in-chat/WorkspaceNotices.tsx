/*
 * Shows one notice bar at the top of a chat, for either of two things: the server has just placed
 * the chat, which can be undone, or it suggests a place, which can be accepted or dismissed. Both
 * come from the suggestions store and are matched to the chat's session id. A fresh placement wins
 * over a suggestion, and a chat that is in a workspace shows no suggestion.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { Icon } from '#/design/icons/Icon';
import { toast } from '#/design/overlays/toast';
import { NoticeBar } from '#/design/status/NoticeBar';
import { verbatim } from '#/design/text/verbatim';
import { colors, space } from '#/design/theme';
import type { OpenChat } from '#/features/chat/chat-slots';
import { doOrTell } from '#/features/shared/do-or-tell';
import { placeChat } from '#/features/workspaces/move-chat';
import {
  acceptSuggestion,
  dismissSuggestion,
  dropSuggestion,
  loadSuggestion,
  noteAutoAdded,
  useSuggestions,
} from '#/features/workspaces/state/suggestions';
import { wsTitle } from '#/features/workspaces/state/workspace-lists';
import { trf } from '#/i18n/lookup';
import { clock } from '#/platform/clock';
import { useStore } from '#/state/account/account-store';
import { findSession } from '#/state/chats/chat-list';
import { useSelected } from '#/state/useSelected';
import { suggestionText } from './suggestion-text';

/** How long the user is told that the server has put the chat somewhere. */
const TOLD_MS = 8000;

/** Says at the top of a chat that the server has put it into a workspace, or would. */
export function WorkspaceNotices({ chat }: { chat: OpenChat }) {
  const id = useSelected(chat.view, (state) => state.sessionId);
  // Passing time does not change the store, so this test alone would not take the notice away; the
  // timer below does that by writing null.
  const added = useSuggestions(({ autoAdded }) =>
    autoAdded?.sessionId === id && clock.elapsed() < autoAdded.at + TOLD_MS ? autoAdded : null,
  );
  const suggestion = useSuggestion(id);
  const [busy, setBusy] = useState(false);
  useEffect(() => {
    // Waits just for what is left of the time. With at = 20000 and 23000 elapsed, that is 20000 +
    // 8000 - 23000 = 5000 ms, so opening the chat late does not prolong the notice.
    if (added) return clock.after(added.at + TOLD_MS - clock.elapsed(), () => noteAutoAdded(null));
  }, [added]);

  // Busy spans the whole request, which blocks "Not now" while the suggestion is being accepted.
  // The toast takes its name from the workspace that acceptSuggestion returns, so it also fits one
  // that was newly created.
  async function accept(sessionId: string) {
    setBusy(true);
    await doOrTell("Couldn't add this chat", async () => {
      const { name } = await acceptSuggestion(sessionId);
      toast(verbatim(trf('Added to {name}', { name })));
    });
    setBusy(false);
  }

  if (!id) return null;
  // Stays undefined when there is neither a placement nor a suggestion. The bar is then still
  // rendered, with null as its text and without the vertical padding.
  const text = added
    ? trf('Added to {name}', { name: wsTitle(added.workspace) })
    : suggestion && suggestionText(suggestion);
  return (
    <View style={[styles.place, text !== undefined && styles.room]}>
      <NoticeBar
        tone="accent"
        mark={<Icon name="folder-outline" size={16} color={colors.accentStrong} />}
        text={text === undefined ? null : verbatim(text)}
        action={
          <View style={styles.links}>
            {added ? (
              <Button
                kind="ghost"
                size="sm"
                title="Undo"
                onPress={() => {
                  // The notice goes first, then the chat returns to where it came from; a null
                  // there takes it out of any workspace.
                  noteAutoAdded(null);
                  void placeChat(id, added.from);
                }}
              />
            ) : (
              <>
                <Button
                  kind="ghost"
                  size="sm"
                  title={suggestion?.workspace ? 'Add' : 'Create'}
                  busy={busy}
                  onPress={() => void accept(id)}
                />
                <Button
                  kind="ghost"
                  size="sm"
                  title="Not now"
                  disabled={busy}
                  onPress={() => dismissSuggestion(id)}
                />
              </>
            )}
          </View>
        }
      />
    </View>
  );
}

/** Where the server would put a chat that is in no workspace. */
function useSuggestion(id: string | null) {
  const isPlaced = useStore(({ sessions }) => Boolean(findSession(sessions, id ?? '')?.workspace));
  const suggestion = useSuggestions(({ suggestions }) => suggestions.get(id ?? ''));
  const gaps = useStore(({ resync }) => resync);
  // biome-ignore lint/correctness/useExhaustiveDependencies: another device may have answered it meanwhile
  useEffect(() => {
    // A chat that has been placed, here or elsewhere, makes its stored suggestion obsolete.
    // Otherwise it is loaded, and loaded again when the resync value changes.
    if (!id) return;
    if (isPlaced) dropSuggestion(id);
    else void loadSuggestion(id);
  }, [id, isPlaced, gaps]);
  // Effects run after drawing, so the stored suggestion can outlive the placement by a render;
  // this hides it at once.
  return isPlaced ? undefined : suggestion;
}

const styles = StyleSheet.create({
  place: { paddingHorizontal: space(4) },
  room: { paddingVertical: space(2) },
  // In line with the text above them.
  links: { flexDirection: 'row', flexWrap: 'wrap', marginStart: -space(3) },
});
