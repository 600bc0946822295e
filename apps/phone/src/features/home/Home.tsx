import { router, useLocalSearchParams } from 'expo-router';
import { useEffect, useRef } from 'react';
import { cleanAsk } from '#/features/chat/ask-links';
import { Sessions } from '#/features/chats/Sessions';
import { setPrefill } from '#/state/outbox/prefill';

/** Shows the chats until it has something of its own. */
export function Home() {
  useAsked();
  return <Sessions />;
}

/** A link may bring a question. It waits in a new chat until the person sends it. */
function useAsked() {
  const question = cleanAsk(useLocalSearchParams().ask);
  const taken = useRef(false);
  useEffect(() => {
    if (question) {
      setPrefill(null, { text: question, files: [] });
      router.replace('/');
    } else if (taken.current) {
      // Only now: the way back must not ask again.
      router.push('/session/new');
    }
    taken.current = question !== null;
  }, [question]);
}
