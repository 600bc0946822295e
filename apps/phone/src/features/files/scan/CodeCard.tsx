/*
 * Shows one classified code as a card: what it is, a warning for plain http, and chips for what
 * can be done with it. A suggestion goes back to the owner through a callback, while opening a
 * link, a mail or a call is handed to the phone directly. The card announces itself when it
 * mounts, and the owner takes it away.
 */
import { useEffect, useEffectEvent } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { FilterChip } from '#/design/buttons/FilterChip';
import { ScrollView } from '#/design/surfaces/scrolling';
import { announce } from '#/design/text/announce';
import { SiteName } from '#/design/text/SiteName';
import { speak } from '#/design/text/speak';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, depth, radius, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import type { ScanSuggestion } from '#/state/scan-draft';
import { OWN_DETAILS, type ScannedCode } from './classify-code';
import { codeSuggestions } from './code-suggestions';
import { openCode } from './open-code';

interface CodeCardProps {
  code: ScannedCode;
  onSuggestion: (suggestion: ScanSuggestion) => void;
  onDismiss: () => void;
}

/** Says what a code holds, and offers what could be done with it. */
export function CodeCard({ code, onSuggestion, onDismiss }: CodeCardProps) {
  // raw is the whole payload and is shown for links and plain text only: there, detail is just the
  // host or the first 80 characters. For a network raw is empty, and the other kinds say enough in
  // detail.
  const { kind, title, raw, openUrl, insecure } = code;
  // Words of the app, such as "Contact card", pass as they are; words from the code, such as
  // "Robin Berg", are marked verbatim, so they aren't taken for the app's own text.
  const detail = OWN_DETAILS.has(code.detail) ? code.detail : verbatim(code.detail);
  const say = useEffectEvent(() => announce(speak(title, detail)));
  // Runs on mount, not on each render, so the card isn't read out again. A new code in a card that
  // stays mounted would go unannounced; Scan stops reading while a card is up.
  useEffect(() => {
    say();
  }, []);
  return (
    <View style={styles.card}>
      <ScrollView style={{ flexGrow: 0 }} contentContainerStyle={{ gap: space(2) }}>
        <Text role="heading" aria-level={2} style={type.heading}>
          {title}
        </Text>
        {kind === 'url' ? (
          <SiteName style={type.body}>{code.detail}</SiteName>
        ) : (
          <Text numberOfLines={2} style={type.body}>
            {detail}
          </Text>
        )}
        {insecure ? <Text style={styles.warning}>This link isn't secure (http).</Text> : null}
        {kind === 'url' || kind === 'text' ? (
          <Text numberOfLines={2} style={type.small}>
            {verbatim(raw)}
          </Text>
        ) : null}
        <Text style={type.caption}>Nothing is sent until you send your message.</Text>
        <View style={styles.chips}>
          {codeSuggestions(code).map((suggestion) => (
            <FilterChip
              key={suggestion.id}
              label={suggestion.label}
              onPress={() => onSuggestion(suggestion)}
            />
          ))}
          {openUrl ? (
            <FilterChip label={OPENINGS[kind] ?? 'Call'} icon="open-outline" onPress={() => openCode(code)} />
          ) : null}
        </View>
      </ScrollView>
      <Button kind="secondary" title="Keep scanning" onPress={onDismiss} />
    </View>
  );
}

/**
 * Phone numbers take the fallback, "Call". They are the one other kind that classifyCode gives an
 * openUrl, so a new kind with one needs an entry here.
 */
const OPENINGS: Partial<Record<ScannedCode['kind'], string>> = { url: 'Open link', email: 'Write email' };

const styles = themed(() =>
  StyleSheet.create({
    card: {
      alignSelf: 'center',
      width: '100%',
      maxWidth: 480,
      maxHeight: '100%',
      gap: space(4),
      padding: space(5),
      borderRadius: radius.xl,
      backgroundColor: colors.float,
      ...depth.e3,
    },
    warning: { ...type.small, color: colors.warnText },
    chips: { flexDirection: 'row', flexWrap: 'wrap', gap: space(3), paddingVertical: space(2) },
  }),
);
