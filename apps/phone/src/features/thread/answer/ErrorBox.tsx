/*
 * Shows the reason for a failed answer beside an icon, with at most one button below it. turnError
 * turns the turn into a text and a way out, and the button for that way appears only if the caller
 * also gave its handler. A fresh failure gets the alert role; one that was already there when the
 * chat was opened doesn't.
 */
import type { Turn } from '@ruvo/client/transcript/turns';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { Icon } from '#/design/icons/Icon';
import { Live } from '#/design/text/Live';
import { Text } from '#/design/text/Text';
import { textOf, verbatim } from '#/design/text/verbatim';
import { colors, height, radius, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { CONTEXT_COPY } from '#/features/thread/status/context-copy';
import { FirstLine } from '#/features/thread/steps/FirstLine';
import { nt } from '#/i18n/notice-texts';
import { turnError } from './turn-error';

/**
 * AssistantTurn spreads its own props into this, so a handler renamed on one side alone would no
 * longer arrive, and its button would be gone.
 */
interface ErrorBoxProps {
  t: Turn;
  /** It has just happened. */
  isNews: boolean;
  onRetry?: () => void;
  onContinue?: () => void;
  /**
   * Gets t.id, even where the turn also has a storedId.
   */
  onContinueNew?: (turnId: string) => void;
}

/** Why an answer failed, and the way on from there. */
export function ErrorBox({ t, isNews, onRetry, onContinue, onContinueNew }: ErrorBoxProps) {
  // wayOut holds one value or none, so the three conditions below exclude each other. With
  // 'continue' but no onContinue, for example, the text stands alone and no other button takes its
  // place.
  const { text, wayOut } = turnError(t);
  return (
    <View style={styles.box}>
      <FirstLine height={styles.text.lineHeight}>
        <View accessible role="img" aria-label={textOf('Error')}>
          <Icon name="alert-circle" size={18} color={colors.danger} />
        </View>
      </FirstLine>
      <View style={styles.content}>
        <Live role={isNews ? 'alert' : undefined}>
          <Text style={styles.text}>{text}</Text>
        </Live>
        {wayOut === 'new chat' && onContinueNew ? (
          <Button
            size="sm"
            kind="secondary"
            title={CONTEXT_COPY.continueNew}
            onPress={() => onContinueNew(t.id)}
          />
        ) : null}
        {wayOut === 'continue' && onContinue ? (
          <Button size="sm" kind="secondary" title={verbatim(nt('continue'))} onPress={onContinue} />
        ) : null}
        {wayOut === 'retry' && onRetry ? (
          <Button
            size="sm"
            kind="secondary"
            title="Retry"
            hint="Sends your last message again"
            onPress={onRetry}
          />
        ) : null}
      </View>
    </View>
  );
}

/**
 * The line height of 22 is also handed to FirstLine, which holds the icon, so the icon keeps to
 * the first line when the text wraps.
 */
const styles = themed(() =>
  StyleSheet.create({
    box: {
      flexDirection: 'row',
      gap: space(2),
      minHeight: height.lg + space(1),
      paddingVertical: space(3),
      paddingHorizontal: space(3),
      borderRadius: radius.md,
      backgroundColor: colors.dangerSoft,
    },
    content: { flex: 1, alignItems: 'flex-start', gap: space(2) },
    text: { ...type.ui, lineHeight: 22, color: colors.text },
  }),
);
