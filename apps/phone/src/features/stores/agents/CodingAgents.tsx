/*
 * Lists a store's coding agents and the tasks handed to them, and leads through connecting a new
 * one. The lists are read from shared state, which one joint load fills. Connecting goes from a
 * kind's card to `CreatePanel` and on to `TokenReveal`; `creating` and `created` say which of
 * these steps is shown, so that they take each other's place. The connections and tasks stay
 * visible below throughout.
 */
import { agentKindSummary } from '@ruvo/client/stores/store-agents';
import { msOf } from '@ruvo/client/stores/store-approvals';
import type { AgentCreated, AgentKind } from '@ruvo/protocol/stores/store-records';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { useKeepScreens } from '#/design/keep-screens';
import { easeLayout } from '#/design/motion/ease-layout';
import { notice } from '#/design/overlays/dialog';
import { FailureBar } from '#/design/status/FailureBar';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { space, type } from '#/design/theme';
import { Card } from '#/design/work-kit/Card';
import { CardHead } from '#/design/work-kit/CardHead';
import { EmptyState } from '#/design/work-kit/EmptyState';
import { Section } from '#/design/work-kit/Section';
import { useIsHere } from '#/features/shared/useIsHere';
import { useRecord } from '#/features/shared/useRecord';
import { useServerNow } from '#/features/shared/useServerNow';
import { TOKEN_LOST } from '#/features/stores/store-actions';
import { loadAgents, loadTasks, useAgents, useTasks } from '#/features/stores/stores-state';
import { trf } from '#/i18n/lookup';
import { AgentRow } from './AgentRow';
import { CreatePanel } from './CreatePanel';
import { DotStatus } from './DotStatus';
import { TaskRow } from './TaskRow';
import { TokenReveal } from './TokenReveal';

/** The user's own coding tools that work on a store, and what was handed to them. */
export function CodingAgents({ storeId }: { storeId: string }) {
  // Belongs to shared state, so it is copied before sorting, which would otherwise reorder it in
  // place. Connections in use come first, then the newest: with A from Monday, B from Tuesday and
  // a revoked C from Wednesday, the order is B, A, C.
  const agents = useAgents(storeId);
  const tasks = useTasks(storeId);
  // One time for all rows, so that agents and tasks are measured against the same moment.
  const now = useServerNow(15_000);
  // Both loads count as one: if either fails, the error bar appears, and its retry runs both
  // again.
  const { data, error, reload } = useRecord(() => Promise.all([loadAgents(storeId), loadTasks(storeId)]), {
    failed: "Couldn't load your coding agents.",
  });
  // The loaded data itself isn't used, only the fact that it came. Until then an empty list means
  // "not known yet", so neither empty text is shown; rows already in shared state appear without
  // waiting.
  const isLoaded = data !== null;
  // The kind being connected, or null when no panel is open. It is set back before the token is
  // shown, so that closing the token leads to the cards and not to the panel.
  const [creating, setCreating] = useState<AgentKind | null>(null);
  /** Has the new agent's token, which is nowhere else. */
  const [created, setCreated] = useState<AgentCreated | null>(null);
  // Here or elsewhere: it opens nothing any more.
  if (agents.some(({ id, revokedAt }) => revokedAt && id === created?.agent.id)) setCreated(null);
  // Read through `current` when the answer comes, since the callback was made in an earlier render
  // and the user may have left in the meantime.
  const isHere = useIsHere();
  // A screen dropped now would take the typed name with it, or worse, the token, which can't be
  // shown a second time.
  useKeepScreens(creating !== null || created !== null);

  // Phones know no `toSorted`.
  const own = [...agents].sort(
    (a, b) =>
      Number(Boolean(a.revokedAt)) - Number(Boolean(b.revokedAt)) || msOf(b.createdAt) - msOf(a.createdAt),
  );
  // Opens the panel for a kind, or closes it with null.
  const turnTo = (kind: AgentKind | null) => {
    easeLayout();
    setCreating(kind);
  };

  return (
    <>
      <Text style={type.small}>
        Connect your own Claude Code or Codex so Ruvo can hand long coding work (theme code, apps, scripts) to
        it. Changes they make to the store use the same limits, approvals and history.
      </Text>
      {created ? <TokenReveal created={created} onClose={() => setCreated(null)} /> : null}
      {creating && !created ? (
        <CreatePanel
          storeId={storeId}
          kind={creating}
          onCancel={() => turnTo(null)}
          onCreated={(answer) => {
            // With the screen gone, there is no place left to show the token. The user is told so
            // instead, and the state stays untouched.
            if (!isHere.current) return void notice(TOKEN_LOST);
            turnTo(null);
            setCreated(answer);
          }}
        />
      ) : null}
      {creating || created
        ? null
        : agentKindSummary(agents, storeId).map((summary) => (
            <KindCard key={summary.kind} {...summary} onConnect={() => turnTo(summary.kind)} />
          ))}
      <FailureBar failure={error ?? undefined} onRetry={() => void reload()} />
      <Section title="Connections">
        <View style={styles.list}>
          {isLoaded || error || own.length > 0 ? null : <Text style={type.small}>Loading…</Text>}
          {own.map((agent) => (
            <AgentRow key={agent.id} agent={agent} now={now} />
          ))}
        </View>
        {isLoaded && own.length === 0 ? (
          <EmptyState
            icon="terminal-outline"
            title="No coding agents yet"
            body="Connect Claude Code or Codex above. You can revoke a connection any time."
          />
        ) : null}
      </Section>
      <Section title="Tasks handed to agents">
        <View style={styles.list}>
          {tasks.map((task) => (
            <TaskRow key={task.id} task={task} now={now} />
          ))}
          {isLoaded && tasks.length === 0 ? (
            <Text style={[type.small, { paddingHorizontal: space(4) }]}>
              Nothing delegated yet. When a long coding job comes up, Ruvo will hand it to a connected agent
              and it will show here.
            </Text>
          ) : null}
        </View>
      </Section>
    </>
  );
}

/**
 * All but `onConnect` are spread in from an entry of `agentKindSummary`, so these names have to
 * match its fields.
 */
interface KindCardProps {
  label: string;
  count: number;
  connected: boolean;
  onConnect: () => void;
}

/**
 * `count` and `connected` are separate: with a count of 2 and `connected` false, the card says
 * "Not running right now" and offers "Add another" as a secondary button. With a count of 0 and
 * not connected, it says "Not connected" and "Connect" is the primary one.
 */
function KindCard({ label, count, connected, onConnect }: KindCardProps) {
  const offline = count > 0 ? 'Not running right now' : 'Not connected';
  return (
    <Card style={styles.list}>
      <CardHead
        icon="terminal-outline"
        title={verbatim(label)}
        right={<DotStatus tone={connected ? 'ok' : 'dim'} text={connected ? 'Connected' : offline} />}
      />
      <Button
        kind={count > 0 ? 'secondary' : 'primary'}
        icon="add"
        title={verbatim(trf(count > 0 ? 'Add another {tool}' : 'Connect {tool}', { tool: label }))}
        onPress={onConnect}
      />
    </Card>
  );
}

const styles = StyleSheet.create({ list: { gap: space(3) } });
