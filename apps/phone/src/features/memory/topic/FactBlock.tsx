/*
 * Draws one remembered fact with its date and origin, its marks and four buttons. The block
 * changes nothing itself: each button hands its action and the fact to `onAct`, and the caller
 * does the work. While the caller deletes the fact, it sets `going`, which dims the text and
 * disables the buttons. If the fact has a chat, its origin becomes a link there.
 */
import { factForYou } from '@ruvo/protocol/memory/fact-for-you';
import type { MemoryFact } from '@ruvo/protocol/memory/memory-records';
import { router } from 'expo-router';
import { StyleSheet, View } from 'react-native';
import { IconButton } from '#/design/buttons/IconButton';
import { Press } from '#/design/buttons/Press';
import { ROW_MAX_SCALE } from '#/design/text/font-caps';
import { useFontScale } from '#/design/text/font-scale';
import { speak } from '#/design/text/speak';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, height, space, type } from '#/design/theme';
import { FactMarks } from '#/features/memory/FactMarks';
import { chatOf, factOrigin } from '#/features/memory/fact-words';
import { joined } from '#/i18n/joined';

type FactAction = 'edit' | 'options' | 'move' | 'delete';

interface FactBlockProps {
  fact: MemoryFact;
  /** It is being deleted. */
  going?: boolean;
  /**
   * Gets the whole fact, so one handler can serve a list of blocks.
   */
  onAct: (action: FactAction, fact: MemoryFact) => void;
}

/**
 * Stands in the order in which the buttons appear. `as const` keeps each `action` a literal, which
 * is what lets it pass as a FactAction.
 */
const BUTTONS = [
  { action: 'edit', icon: 'create-outline', label: 'Edit fact' },
  { action: 'options', icon: 'lock-closed-outline', label: 'Privacy and keeping' },
  { action: 'move', icon: 'arrow-redo-outline', label: 'Move to…' },
  { action: 'delete', icon: 'trash-outline', label: 'Delete fact' },
] as const;

/**
 * Width that the origin asks for at normal text size, before it shrinks or the buttons wrap.
 */
const ABOUT_WIDTH = 120;

/** A fact, where it comes from, and what can be done with it. */
export function FactBlock({ fact, going = false, onAct }: FactBlockProps) {
  const text = verbatim(factForYou(fact.text));
  const about = verbatim(joined(fact.date, factOrigin(fact)));
  // Without a chat the origin is plain text in the same box, so the layout doesn't differ.
  const chat = chatOf(fact);
  // Large text has the line to itself, and the buttons go below.
  const width = ABOUT_WIDTH * useFontScale(ROW_MAX_SCALE);
  // The basis decides when the line wraps. At a font scale of 1.5 the origin asks for 180, and if
  // the buttons don't fit beside that they go below. With no date or origin to show the basis is
  // 0, so that an empty caption never pushes them down.
  const aside = [styles.about, { flexBasis: about.verbatim ? width : 0 }];
  const caption = (
    <Text numberOfLines={2} style={type.caption}>
      {about}
    </Text>
  );
  // The id is encoded, as a slash in it would otherwise split the route. Each button's label is
  // joined with the fact's text, so that a screen reader can tell the same button on different
  // facts apart.
  return (
    <View aria-busy={going} style={styles.fact}>
      <Text selectable style={[type.body, going && styles.going]}>
        {text}
      </Text>
      <View style={styles.line}>
        {chat ? (
          <Press
            role="link"
            accessibilityLabel={about}
            onPress={() => router.navigate(`/session/${encodeURIComponent(chat)}`)}
            style={aside}
          >
            {caption}
          </Press>
        ) : (
          <View style={aside}>{caption}</View>
        )}
        <View style={styles.buttons}>
          {BUTTONS.map(({ action, icon, label }) => (
            <IconButton
              key={action}
              size={32}
              icon={icon}
              label={speak(label, text)}
              color={action === 'delete' ? colors.dangerText : undefined}
              disabled={going}
              onPress={() => onAct(action, fact)}
            />
          ))}
        </View>
      </View>
      <FactMarks fact={fact} />
    </View>
  );
}

/**
 * The origin and the buttons share a minimum height, so they stay level when they stand side by
 * side.
 */
const styles = StyleSheet.create({
  fact: { paddingVertical: space(3) },
  going: { opacity: 0.45 },
  line: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: space(1) },
  about: { flexGrow: 1, flexShrink: 1, minHeight: height.lg, justifyContent: 'center' },
  buttons: { flexDirection: 'row', alignItems: 'center', gap: space(1), minHeight: height.lg },
});
