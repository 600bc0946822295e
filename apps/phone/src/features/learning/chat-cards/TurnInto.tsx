/*
 * Offers buttons that ask for notes, flashcards, a quiz or a study plan from a set. A press tells
 * the chat session which set is meant and then prefills that session's composer with the request,
 * worded with the set's title. Outside a chat session nothing is drawn, since there is no composer
 * to fill.
 */
import { use } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { space } from '#/design/theme';
import { trf } from '#/i18n/lookup';
import { ChatSessionContext } from '#/state/chats/chat-session';
import { setPrefill } from '#/state/outbox/prefill';

/**
 * The title is filled in at the press. An open entry gets a space at its end, so that typing goes
 * straight on: for “Biology” the text ends with “My exam is on ” and waits for a date.
 */
const WAYS: readonly { title: string; ask: string; isOpen?: true }[] = [
  { title: 'Notes', ask: 'Make study notes from my “{title}” materials, with citations.' },
  { title: 'Flashcards', ask: 'Make flashcards from my “{title}” materials.' },
  { title: 'Quiz', ask: 'Quiz me on “{title}”: 10 questions, mixed types.' },
  // Its writer ends the sentence.
  { title: 'Study plan', ask: 'Make me a study plan for “{title}”. My exam is on', isOpen: true },
];

/** Puts a request about a study set into the chat's composer. */
export function TurnInto({ setId, title }: { setId: string; title: string }) {
  const chat = use(ChatSessionContext);
  if (!chat) return null;
  return (
    <View style={styles.ways}>
      {WAYS.map((way) => (
        <Button
          key={way.title}
          kind="secondary"
          size="sm"
          title={way.title}
          onPress={() => {
            // Not every session has to offer aboutSet. Without it the press still prefills the
            // text.
            chat.aboutSet?.(setId);
            setPrefill(chat.sessionId, {
              text: trf(way.ask, { title }) + (way.isOpen ? ' ' : ''),
              files: [],
              suggestion: true,
            });
          }}
        />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({ ways: { flexDirection: 'row', flexWrap: 'wrap', gap: space(2) } });
