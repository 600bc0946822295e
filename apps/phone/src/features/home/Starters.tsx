import { useEffect, useState } from 'react';
import { View } from 'react-native';
import { StarterGrid } from '#/features/chat/empty/StarterGrid';
import { useStarterRunner } from '#/features/chat/empty/useStarterRunner';
import { useStarters } from '#/features/chat/empty/useStarters';
import { useStore } from '#/state/account/account-store';
import { refreshSessions } from '#/state/lifecycle/account-loads';

interface StartersProps {
  onSend: (text: string) => void;
  /** Writes the text into the field, and may offer to attach something. */
  onDraft: (text: string, attach: boolean) => void;
}

/** What somebody who has no chats yet could begin with. */
export function Starters({ onSend, onDraft }: StartersProps) {
  const { run, connecting, version } = useStarterRunner({ send: onSend, draft: onDraft });
  const starters = useStarters(true, version);
  // Somebody's chats may be on their way.
  const [isAsked, setAsked] = useState(false);
  useEffect(() => {
    void refreshSessions().then(() => setAsked(true));
  }, []);
  const isFailed = useStore(({ failures }) => failures.sessions !== undefined);
  if (!isAsked || isFailed) return null;
  return (
    <View style={{ alignItems: 'center' }}>
      <StarterGrid starters={starters} connecting={connecting} onStarter={run} />
    </View>
  );
}
