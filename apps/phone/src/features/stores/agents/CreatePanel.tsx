/*
 * Asks for a name and creates a connection of the given kind. The trimmed name goes to
 * `createAgent`, and its answer goes straight to `onCreated`, because this panel keeps nothing of
 * it. A failure stays here: `useDoing` holds the error, the panel remains open and the name can be
 * changed for another try.
 */
import { apiCode } from '@ruvo/client/stores/store-views';
import { MAX_ACTIVE_AGENTS } from '@ruvo/protocol/stores/coding-agents';
import { AGENT_LABELS, type AgentCreated, type AgentKind } from '@ruvo/protocol/stores/store-records';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { Field } from '#/design/fields/Field';
import { ErrorText } from '#/design/text/ErrorText';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { space, type } from '#/design/theme';
import { Card } from '#/design/work-kit/Card';
import { createAgent } from '#/features/stores/store-actions';
import { trf } from '#/i18n/lookup';
import { useDoing } from '#/state/useDoing';

interface CreatePanelProps {
  storeId: string;
  kind: AgentKind;
  onCancel: () => void;
  onCreated: (created: AgentCreated) => void;
}

/**
 * Counted by the field on the raw input, so spaces at either end use up room, though they are
 * trimmed off later.
 */
const LONGEST_NAME = 60;

export function CreatePanel({ storeId, kind, onCancel, onCreated }: CreatePanelProps) {
  // Begins with the tool's own label, so the form can be sent as it is. A later change of `kind`
  // would not replace it: the panel has to be mounted anew for that.
  const [name, setName] = useState(AGENT_LABELS[kind]);
  const { doing, error, run } = useDoing<'create'>();
  // A name of spaces alone becomes empty here, and the button then gives its reason instead of
  // creating.
  const label = name.trim();
  const create = () =>
    void run(
      'create',
      async (tell) => {
        // Awaited inside the `try`, so that a refusal by the server is caught here and can be put
        // into better words.
        try {
          onCreated(await createAgent(storeId, { kind, label }, tell));
        } catch (failure) {
          const { code, status } = apiCode(failure);
          // Either sign is enough to mean that the limit is reached: the code, or status 409 with
          // whatever code. Any other failure is passed on as it is, for `run` to handle with the
          // general sentence below.
          if (code !== 'agent_limit' && status !== 409) throw failure;
          throw new Error(
            trf('You have reached the limit of {n} active connections. Revoke one you no longer use.', {
              n: MAX_ACTIVE_AGENTS,
            }),
          );
        }
      },
      "Couldn't create the connection.",
    );
  return (
    <Card style={styles.card}>
      <Text role="heading" aria-level={3} style={type.heading}>
        {verbatim(trf('Connect {tool}', { tool: AGENT_LABELS[kind] }))}
      </Text>
      <Text style={type.small}>
        Name this connection so you can recognise it later, for example the computer it runs on.
      </Text>
      <Field
        aria-label="Connection name"
        autoCapitalize="sentences"
        maxLength={LONGEST_NAME}
        editable={doing === null}
        value={name}
        onChangeText={setName}
      />
      <ErrorText>{error}</ErrorText>
      <View style={styles.pair}>
        <Button
          kind="secondary"
          size="md"
          title="Cancel"
          disabled={doing !== null && !error}
          onPress={onCancel}
        />
        <Button
          size="md"
          title="Create connection"
          busy={doing !== null}
          lack={label ? null : 'Give it a name first.'}
          onPress={create}
          style={styles.wide}
        />
      </View>
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { gap: space(3) },
  pair: { flexDirection: 'row', gap: space(2) },
  wide: { flex: 1 },
});
