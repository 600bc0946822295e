/*
 * Builds a teammate's page from two sources: the agent comes live from the shared teammates store,
 * while its tasks and scorecard belong to a record loaded for this page. New tasks and answers are
 * first written into that record by editTasks, so that they show at once, and a reload then brings
 * what the server knows. The ids answered here are kept apart, because a reload would otherwise
 * take those proposals off the page.
 */
import { canManageAgent, pendingProposals } from '@ruvo/client/organization/teammate-rules';
import type { AgentTask } from '@ruvo/protocol/organization/work-records';
import { useEffect, useRef, useState } from 'react';
import { StyleSheet } from 'react-native';
import { useLeaveGone } from '#/design/headers/useLeaveGone';
import { FailureBar } from '#/design/status/FailureBar';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { space, type } from '#/design/theme';
import { Card } from '#/design/work-kit/Card';
import { Loading } from '#/design/work-kit/Loading';
import { Page } from '#/design/work-kit/Page';
import { Section } from '#/design/work-kit/Section';
import { useParams } from '#/features/shared/useParams';
import { useRecord } from '#/features/shared/useRecord';
import { membersOnly } from '#/features/work/members-only';
import { teammates, useWork, work } from '#/features/work/work-store';
import { trf } from '#/i18n/lookup';
import { clock } from '#/platform/clock';
import { useStore } from '#/state/account/account-store';
import { GiveTask } from './GiveTask';
import { Proposal } from './Proposal';
import { SpacesCard } from './SpacesCard';
import { StatusCard } from './StatusCard';
import { TeammateHead } from './TeammateHead';
import { Today } from './Today';
import { loadTasks, MOST_TASKS } from './teammate-actions';

/** By then a new task has usually begun. */
const LOOK_AGAIN_MS = 2200;

/**
 * The key makes React mount a new page for another id, so answered proposals and a waiting timer
 * never pass from one teammate to the next. Only task=1 in the route, as the list of teammates
 * sends it, asks for the task field to be focused.
 */
export const Teammate = membersOnly(function Teammate() {
  const { id, task } = useParams<{ id: string; task?: string }>();
  return <TeammatePage key={id} id={id} writesTask={task === '1'} />;
});

/** What an AI teammate does today, and what people want of it. */
function TeammatePage({ id, writesTask }: { id: string; writesTask: boolean }) {
  const org = useWork((state) => state.org);
  const userId = useStore((state) => state.user?.id);
  const agent = teammates.useRow(id);
  const { data, error, edit, reload } = useRecord(async () => {
    // Both requests start before the teammate itself is awaited, so they run side by side. A
    // scorecard that fails becomes null and doesn't fail the page.
    const [scorecard, loading] = [work.scorecard(id).catch(() => null), loadTasks(id)];
    // Tasks may fail while reloadOne is still awaited, or never be awaited when the teammate isn't
    // found. This handler keeps that from being an unhandled rejection; the await below still
    // throws.
    loading.catch(() => {});
    await teammates.reloadOne(id);
    const tasks = teammates.find(id) ? await loading : [];
    return { tasks, scorecard: await scorecard };
  });
  // When it is just known whose teammates these are, all of them are loaded anew.
  const areKnown = useWork(({ agents }) => agents !== null);
  // Absence counts only after this page's own load has given data. Before that, a teammate missing
  // from the store may just not have arrived.
  useLeaveGone(data !== null && areKnown && !agent, '/work/teammates');
  const tasks = data?.tasks ?? null;
  /** Answered here: they stay, with what came of them, even if somebody else was faster. */
  const [answered, setAnswered] = useState<ReadonlySet<string>>(new Set());
  // Holds the function that cancels the pending reload. It starts as one that does nothing, so it
  // can be called without a check.
  const lookAgain = useRef(() => {});
  // The ref is read at unmount, not at mount, so the timer set last is the one cancelled.
  useEffect(() => () => lookAgain.current(), []);

  // The change is applied to the latest record rather than to the tasks of this render, so edits
  // made in quick succession don't overwrite each other.
  const editTasks = (change: (tasks: AgentTask[]) => AgentTask[]) =>
    edit((latest) => ({ ...latest, tasks: change(latest.tasks) }));

  function added(task: AgentTask) {
    // A reload may already have brought the same task. Dropping its id first keeps it from
    // appearing twice.
    editTasks((all) => [task, ...all.filter(({ id }) => id !== task.id)]);
    // Only the last timer counts: tasks added at 0 and 1000 ms lead to one reload at 3200 ms.
    lookAgain.current();
    lookAgain.current = clock.after(LOOK_AGAIN_MS, () => void reload());
  }

  // After a failed answer there is no new task to put in, so the row stays as it was until the
  // reload.
  function wasAnswered(id: string, now?: AgentTask) {
    // A new Set is needed, since React skips an update that gives it the same object.
    setAnswered((before) => new Set(before).add(id));
    if (now) editTasks((all) => all.map((known) => (known.id === id ? now : known)));
    void reload();
  }

  if (!agent) {
    return (
      <Page title="Teammate" largeTitle={false} onRefresh={reload}>
        <FailureBar failure={error ?? undefined} onRetry={() => void reload()} />
        {error ? null : <Loading n={4} />}
      </Page>
    );
  }
  const waiting = pendingProposals(tasks ?? []);
  // Keeps the order of the tasks. If a and b wait and a is answered, the title counts 1 but both
  // stay listed. The includes check compares objects, so it relies on pendingProposals returning
  // the very tasks it was given.
  const proposals = (tasks ?? []).filter((task) => waiting.includes(task) || answered.has(task.id));
  /** One may stand behind those that were read. */
  const mayBeMore = tasks !== null && tasks.length >= MOST_TASKS;
  // With 100 tasks loaded and no proposal among them, the section is left out, because saying that
  // none wait could be untrue. With fewer, the card says so.
  return (
    <Page title={verbatim(agent.name)} onRefresh={reload}>
      <TeammateHead agent={agent} />
      <StatusCard agent={agent} scorecard={data?.scorecard ?? null} loadError={error} />
      <GiveTask agent={agent} tasks={tasks} autoFocus={writesTask} onAdded={added} />
      {canManageAgent(org, agent, userId) ? (
        <Section title="Spaces it can read">
          <SpacesCard agent={agent} myId={userId} />
        </Section>
      ) : null}
      <Today tasks={tasks} />
      {mayBeMore && proposals.length === 0 ? null : (
        <Section
          title={waiting.length > 0 ? verbatim(trf('Proposals · {n}', { n: waiting.length })) : 'Proposals'}
          style={styles.list}
        >
          {proposals.map((task) => (
            <Proposal
              key={task.id}
              agentId={id}
              task={task}
              onDecided={(now) => wasAnswered(task.id, now)}
              onFailed={() => wasAnswered(task.id)}
            />
          ))}
          {tasks && proposals.length === 0 ? (
            <Card>
              <Text style={type.small}>
                {agent.stage === 'shadow'
                  ? 'No proposals waiting. In shadow mode it suggests what it would do, and you decide.'
                  : 'Nothing to review.'}
              </Text>
            </Card>
          ) : null}
        </Section>
      )}
    </Page>
  );
}

const styles = StyleSheet.create({
  list: { gap: space(3) },
});
