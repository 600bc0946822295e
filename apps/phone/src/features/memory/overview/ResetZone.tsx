/*
 * Lets the user choose what to wipe, type a confirmation word and start the reset. Scope, typed
 * text and the busy flag live here, while the reset itself is the owner's, which answers true or
 * false through `onReset`. Scope and field are locked during the wait, so what is on show stays
 * what was asked for.
 */
import type { ResetScope } from '@ruvo/protocol/memory/memory-records';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { Field } from '#/design/fields/Field';
import { SheetOption } from '#/design/overlays/SheetOption';
import { Card } from '#/design/surfaces/Card';
import { CardTitle } from '#/design/surfaces/CardTitle';
import { SectionTitle } from '#/design/surfaces/SectionTitle';
import { Text } from '#/design/text/Text';
import { space, type } from '#/design/theme';
import { tr } from '#/i18n/lookup';

/**
 * Only outer spaces are forgiven, not small letters: against this word " RESET " passes and
 * "reset" doesn't.
 */
const RESET_WORD = 'RESET';

/** Whoever writes in another script need not change the keyboard. */
const isResetWord = (typed: string) => [RESET_WORD, tr(RESET_WORD)].includes(typed.trim());

const SCOPES: { scope: ResetScope; label: string }[] = [
  { scope: 'memory', label: 'Memory only (keep learned skills)' },
  { scope: 'memory+skills', label: 'Memory and learned skills' },
];

interface ResetZoneProps {
  /** Answers whether it worked. */
  onReset: (scope: ResetScope) => Promise<boolean>;
}

export function ResetZone({ onReset }: ResetZoneProps) {
  // Starts with the narrower scope, so wiping the learned skills takes a choice of its own.
  const [scope, setScope] = useState<ResetScope>('memory');
  const [typed, setTyped] = useState('');
  const [busy, setBusy] = useState(false);

  async function reset() {
    setBusy(true);
    // Clearing the word after a success locks the button again, so another reset needs it typed
    // anew. After a failure the word stays, and one press tries again.
    if (await onReset(scope)) setTyped('');
    setBusy(false);
  }

  return (
    <>
      <SectionTitle>Start fresh</SectionTitle>
      <Card style={styles.card}>
        <CardTitle>Reset memory</CardTitle>
        <Text style={type.small}>
          Wipe everything Ruvo remembers so your next chat starts fresh. Your chats, files and connections
          stay. You can undo it once, for 7 days.
        </Text>
        <View style={styles.scopes}>
          {SCOPES.map((option) => (
            <SheetOption
              key={option.scope}
              label={option.label}
              selected={option.scope === scope}
              disabled={busy}
              onPress={() => setScope(option.scope)}
            />
          ))}
        </View>
        <Field
          label="Type RESET to confirm"
          aria-label="Type RESET to confirm"
          placeholder={RESET_WORD}
          autoCapitalize="characters"
          editable={!busy}
          value={typed}
          onChangeText={setTyped}
        />
        <Button
          kind="danger"
          title="Reset"
          disabled={!isResetWord(typed)}
          busy={busy}
          onPress={() => void reset()}
        />
      </Card>
    </>
  );
}

const styles = StyleSheet.create({
  card: { gap: space(2) },
  scopes: { marginBottom: space(2) },
});
