/*
 * Fills a chat without messages: a hero with starters for a new chat, and one extra question while
 * a computer of the user's own is online. The store's computers decide the question, and pressing
 * it sends it at once through onSend. Starters run through useStarterRunner, which is given both
 * onSend and onDraft.
 */
import type { Computer } from '@ruvo/client/computers/computer';
import { ownComputers } from '@ruvo/client/computers/paired-computers';
import { StyleSheet } from 'react-native';
import Animated from 'react-native-reanimated';
import { fade } from '#/design/motion/entrances';
import { DURATION } from '#/design/motion/motion';
import { verbatim } from '#/design/text/verbatim';
import { tr } from '#/i18n/lookup';
import { useStore } from '#/state/account/account-store';
import { EmptyChatHero } from './EmptyChatHero';
import { StarterGrid } from './StarterGrid';
import { useStarterRunner } from './useStarterRunner';
import { useStarters } from './useStarters';

interface EmptyChatProps {
  /** It doesn't exist on the server yet. Only then there are starters. */
  isNew: boolean;
  onSend: (text: string) => void;
  /** Writes the text into the field, and may offer to attach something. */
  onDraft: (text: string, attach: boolean) => void;
}

export function EmptyChat({ isNew, onSend, onDraft }: EmptyChatProps) {
  const { run, connecting, version } = useStarterRunner({ send: onSend, draft: onDraft });
  const starters = useStarters(isNew, version);
  // Selects a string or null rather than the filtered list, which would be a new array at each
  // run.
  const question = useStore(({ computers }) => questionFor(ownComputers(computers)));
  // Doesn't depend on isNew: a chat that exists already gets no starters, but still this question.
  const extra = question
    ? [
        {
          key: 'disk-space',
          glyph: 'laptop' as const,
          label: verbatim(tr(question)),
          // Sends the translated question, the same words that the label shows.
          onPress: () => onSend(tr(question)),
        },
      ]
    : [];
  return (
    <Animated.View entering={fade(DURATION.slow)} style={styles.chat}>
      <EmptyChatHero>
        <StarterGrid
          starters={isNew ? starters : []}
          connecting={connecting}
          extra={extra}
          roomForMore={isNew}
          onStarter={run}
        />
      </EmptyChatHero>
    </Animated.View>
  );
}

/** Something that only the user's own computer can answer, while one is there. */
function questionFor(computers: Computer[]): string | null {
  // Computers that are offline don't count. With a Mac offline and another machine online, the
  // question says "my computer"; with both online, it says "my Mac".
  const online = computers.filter((computer) => computer.online);
  if (online.some(({ os }) => /mac|darwin/i.test(os))) return 'How much disk space is free on my Mac?';
  return online.length > 0 ? 'How much disk space is free on my computer?' : null;
}

const styles = StyleSheet.create({ chat: { flex: 1 } });
