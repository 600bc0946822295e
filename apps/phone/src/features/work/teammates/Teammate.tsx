import { canManageAgent, pendingProposals } from '@ruvo/client/organization/teammate-rules';
import type { AgentScorecard, AgentTask, WorkAgent } from '@ruvo/protocol/organization/work-records';
import { useLocalSearchParams } from 'expo-router';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { StyleSheet } from 'react-native';
import { FailureBar } from '#/design/status/FailureBar';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { space, type } from '#/design/theme';
import { Card } from '#/design/work-kit/Card';
import { Loading } from '#/design/work-kit/Loading';
import { Page } from '#/design/work-kit/Page';
import { Section } from '#/design/work-kit/Section';
import { getWork, refreshAgents, useWork, work } from '#/features/work/work-store';
import { trf } from '#/i18n/lookup';
import { clock } from '#/platform/clock';
import { useStore } from '#/state/account/account-store';
import { answered } from '#/state/connection/answered';
import { failureText } from '#/state/connection/friendly';
import { MOST_TASKS } from './find-task';
import { GiveTask } from './GiveTask';
import { Proposal } from './Proposal';
import { SpacesCard } from './SpacesCard';
import { StatusCard } from './StatusCard';
import { TeammateHead } from './TeammateHead';
import { Today } from './Today';

/** By then a new task has usually begun. */
const LOOK_AGAIN_MS = 2200;

export function Teammate() {
  const { id, task } = useLocalSearchParams<{ id: string; task?: string }>();
  return <TeammatePage key={id} id={id} writesTask={task === '1'} />;
}

interface Shown {
  agent: WorkAgent | undefined;
  tasks: AgentTask[] | null;
  scorecard: AgentScorecard | null;
}

/** What an AI teammate does today, and what people want of it. */
function TeammatePage({ id, writesTask }: { id: string; writesTask: boolean }) {
  const org = useWork((state) => state.org);
  const userId = useStore((state) => state.user?.id);
  const [{ agent, tasks, scorecard }, setShown] = useState<Shown>(() => ({
    agent: getWork().agents?.find((known) => known.id === id),
    tasks: null,
    scorecard: null,
  }));
  const [error, setError] = useState<string | null>(null);
  /** Decided here: they stay, with what came of them. */
  const [decided, setDecided] = useState<ReadonlySet<string>>(new Set());
  const latest = useRef({});

  const show = (change: Partial<Shown>) => setShown((shown) => ({ ...shown, ...change }));
  async function load() {
    const own = {};
    latest.current = own;
    try {
      const [agent, tasks, scorecard] = await answered(() =>
        Promise.all([
          work.agent(id),
          work.tasks(id, { limit: MOST_TASKS }),
          work.scorecard(id).catch(() => null),
        ]),
      );
      if (latest.current !== own) return;
      show({ agent, tasks, scorecard });
      setError(null);
    } catch (failure) {
      if (latest.current === own) setError(failureText(failure));
    }
  }
  const opened = useEffectEvent(load);
  const lookAgain = useRef(() => {});
  useEffect(() => {
    void opened();
    return () => lookAgain.current();
  }, []);

  // What a change was answered with is newer than a load that began before it, so each change begins another.

  function take(changed: WorkAgent) {
    show({ agent: changed });
    void load();
    void refreshAgents();
  }

  function added(task: AgentTask) {
    setShown((shown) => ({ ...shown, tasks: [task, ...(shown.tasks ?? [])] }));
    void load();
    lookAgain.current();
    lookAgain.current = clock.after(LOOK_AGAIN_MS, () => void load());
  }

  function wasDecided(task: AgentTask) {
    setDecided((before) => new Set(before).add(task.id));
    setShown((shown) => ({
      ...shown,
      tasks: shown.tasks?.map((known) => (known.id === task.id ? task : known)) ?? null,
    }));
    void load();
  }

  if (!agent) {
    return (
      <Page title="Teammate" largeTitle={false} onRefresh={load}>
        <FailureBar failure={error ?? undefined} onRetry={() => void load()} />
        {error ? null : <Loading n={4} />}
      </Page>
    );
  }
  const waiting = pendingProposals(tasks ?? []);
  const proposals = (tasks ?? []).filter((task) => waiting.includes(task) || decided.has(task.id));
  return (
    <Page title={verbatim(agent.name)} onRefresh={load}>
      <TeammateHead agent={agent} />
      <StatusCard agent={agent} scorecard={scorecard} loadError={error} onChanged={take} />
      <GiveTask agent={agent} tasks={tasks} autoFocus={writesTask} onAdded={added} />
      {canManageAgent(org, agent, userId) ? (
        <Section title="Spaces it can read">
          <SpacesCard key={agent.spaceIds.join()} agent={agent} myId={userId} onSaved={take} />
        </Section>
      ) : null}
      <Today tasks={tasks} />
      <Section
        title={waiting.length > 0 ? verbatim(trf('Proposals · {n}', { n: waiting.length })) : 'Proposals'}
        style={styles.list}
      >
        {proposals.map((task) => (
          <Proposal key={task.id} agentId={id} task={task} onDecided={wasDecided} />
        ))}
        {proposals.length === 0 ? (
          <Card>
            <Text style={type.small}>
              {agent.stage === 'shadow'
                ? 'No proposals waiting. In shadow mode it suggests what it would do, and you decide.'
                : 'Nothing to review.'}
            </Text>
          </Card>
        ) : null}
      </Section>
    </Page>
  );
}

const styles = StyleSheet.create({
  list: { gap: space(3) },
});
