import { factForYou } from '@ruvo/protocol/memory/fact-for-you';
import type { MemoryFact } from '@ruvo/protocol/memory/memory-records';
import { router } from 'expo-router';
import { StyleSheet, View } from 'react-native';
import { IconButton } from '#/design/buttons/IconButton';
import { Press } from '#/design/buttons/Press';
import { speak } from '#/design/text/speak';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, height, space, type } from '#/design/theme';
import { FactMarks } from '#/features/memory/FactMarks';
import { chatOf, factOrigin } from '#/features/memory/fact-words';

export type FactAction = 'edit' | 'options' | 'move' | 'delete';

interface FactBlockProps {
  fact: MemoryFact;
  onAct: (action: FactAction, fact: MemoryFact) => void;
}

const BUTTONS = [
  { action: 'edit', icon: 'create-outline', label: 'Edit fact' },
  { action: 'options', icon: 'lock-closed-outline', label: 'Privacy and keeping' },
  { action: 'move', icon: 'arrow-redo-outline', label: 'Move to…' },
  { action: 'delete', icon: 'trash-outline', label: 'Delete fact' },
] as const;

/** A fact, where it comes from, and what can be done with it. */
export function FactBlock({ fact, onAct }: FactBlockProps) {
  const text = verbatim(factForYou(fact.text));
  const about = verbatim([fact.date, factOrigin(fact)].filter(Boolean).join(' · '));
  const chat = chatOf(fact);
  const caption = (
    <Text numberOfLines={1} style={type.caption}>
      {about}
    </Text>
  );
  return (
    <View style={styles.fact}>
      <Text selectable style={type.body}>
        {text}
      </Text>
      <View style={styles.line}>
        {chat ? (
          <Press
            role="link"
            accessibilityLabel={about}
            onPress={() => router.push(`/session/${encodeURIComponent(chat)}`)}
            style={styles.about}
          >
            {caption}
          </Press>
        ) : (
          <View style={styles.about}>{caption}</View>
        )}
        {BUTTONS.map(({ action, icon, label }) => (
          <IconButton
            key={action}
            size={32}
            icon={icon}
            label={speak(label, text)}
            color={action === 'delete' ? colors.dangerText : undefined}
            onPress={() => onAct(action, fact)}
          />
        ))}
      </View>
      <FactMarks fact={fact} />
    </View>
  );
}

const styles = StyleSheet.create({
  fact: { paddingVertical: space(3) },
  line: { flexDirection: 'row', alignItems: 'center', gap: space(1), minHeight: height.lg },
  about: { flex: 1, minHeight: height.lg, justifyContent: 'center' },
});
